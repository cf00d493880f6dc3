#include "server/features/world/Inhabitants.h"

#include <set>

#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

struct Beaten {
    std::map<std::pair<int64_t, Lister>, std::set<int64_t>> byPlayer;
};

}  // namespace

Value Inhabitant::objectRecord(Cell cell) const {
    const int64_t towardsViewer = 1 + oid % 3;
    return Value::table({{g_OBJ_OID, oid},
                         {g_OBJ_TYPE, type},
                         {g_OBJ_ID, id},
                         {g_OBJ_NAME, name},
                         {g_OBJ_BODY, body},
                         {g_OBJ_X, cell.x},
                         {g_OBJ_Y, cell.y},
                         {g_OBJ_DIR, towardsViewer},
                         {g_OBJ_NTP, type == OBJECT_NPC ? g_OBJECT_NPC_TYPE_PUTONG : g_OBJECT_NPC_TYPE_MINGLEI}});
}

int64_t npcOid(int npcId) { return (int64_t{1} << 40) + npcId; }

bool hasBeaten(const Player& player, int64_t oid, Lister list) {
    return player.server.service<Beaten>().byPlayer[{player.role.charid, list}].contains(oid);
}

void removeBeaten(Player& player, int64_t oid, Lister list) {
    player.server.service<Beaten>().byPlayer[{player.role.charid, list}].insert(oid);
    player.send(S2C_DELOBJECT, Value::table({{"1", oid}}));
    Value left = Value::list();
    list(player, left);
    if (left.empty()) callBack(player, list);
}

void callBack(Player& player, Lister list) {
    player.server.service<Beaten>().byPlayer.erase({player.role.charid, list});
    Value foes = Value::list();
    list(player, foes);
    if (!foes.empty()) player.send(S2C_ADDOBJECT_ALL, foes);
}

void say(Player& player, const Inhabitant& npc, std::string_view text, Value services) {
    player.talksTo = npc.oid;
    player.script("clear_btn", Value::table({{"npc_oid", npc.oid}}));
    player.server.service<NpcMenus>().opening(player, npc.id);
    if (!services.empty()) {
        services.append(Value::list({"告辞", "close"}));
        player.send(S2C_NPC_FUNC, Value::table({{"id", npc.id}, {"func", services}}));
    }
    player.send(S2C_NPC_FUNC_END,
                Value::table({{"id", npc.id}, {"text", text}, {"bid", npc.body}, {"name", npc.name}}));
}

}  // namespace vuro::server
