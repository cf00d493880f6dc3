#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Generals.h"
#include "server/features/Pets.h"

// The nine-slot line-ups, one of each type.
namespace vuro::server {
namespace {

using Slots = std::array<int64_t, 9>;

constexpr int kMostFighters = 6;

struct LineUps {
    std::map<int, Slots> byType;
    SAVED_AS("lineUps", byType)
};

// The random-match arena's line-up names pets by their kind.
bool commands(const Role& role, int type, int64_t fighter) {
    if (fighter == role.oid() || findPet(role, fighter)) return true;
    if (type == g_PETCHANGE_HUOLI_PK && std::ranges::count(petsOf(role), fighter, &Pet::id) > 0) return true;
    return std::ranges::count(generalsOf(role), fighter, &General::oid) > 0;
}

std::optional<int> typeOf(const Value& request) {
    const int type = request["type"].toInt();
    return type >= g_PETCHANGE_NORMAL && type <= g_PETCHANGE_HUOLI_PK ? std::optional(type) : std::nullopt;
}

// Without those who have left since it was set.
void sendLineUp(Player& player, const Value& request) {
    const auto type = typeOf(request);
    if (!type) return;
    Role& role = player.role;
    Slots& slots = role.state<LineUps>().byType.try_emplace(*type, Slots{role.oid()}).first->second;
    std::ranges::replace_if(
        slots, [&](int64_t fighter) { return !commands(role, *type, fighter); }, 0);
    player.send(S2C_PET_LINEUP, Value::table({{"type", *type}, {"value", toSaved(slots)}}));
}

bool isSound(const Role& role, int type, const Slots& slots) {
    std::set<int64_t> placed;
    for (int64_t fighter : slots) {
        if (fighter != 0 && (!commands(role, type, fighter) || !placed.insert(fighter).second)) return false;
    }
    return placed.contains(role.oid()) && placed.size() <= kMostFighters;
}

void setLineUp(Player& player, const Value& request) {
    const auto type = typeOf(request);
    const auto slots = loaded<Slots>(request["value"]);
    if (type && request["value"].length() <= slots.size() && isSound(player.role, *type, slots)) {
        player.role.state<LineUps>().byType[*type] = slots;
    } else {
        player.notice("不能这样布阵");
    }
    sendLineUp(player, request);
}

}  // namespace

void registerLineUps(Server& server) {
    server.onQuery(C2S_GET_NORMAL_LINEUP, sendLineUp);
    server.onFrame(C2S_SET_ALL_LINEUP, setLineUp);
}

}  // namespace vuro::server
