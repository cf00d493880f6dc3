#pragma once

#include <string_view>

#include "base/Signal.h"
#include "server/Player.h"

namespace vuro::server {

// Someone on a map who is no player.
struct Inhabitant {
    int64_t oid = 0;
    int type = 0;  // OBJECT_NPC or OBJECT_MONSTER
    int id = 0;    // in his table
    std::string_view name;
    int body = 0;

    Value objectRecord(Cell cell) const;
};

int64_t npcOid(int npcId);

// A foe that stands there for each player by himself goes when he has beaten it. Those that `list` adds come back when
// he has beaten all of them, or by callBack().
using Lister = void (*)(const Player&, Value& objects);
bool hasBeaten(const Player& player, int64_t oid, Lister list);
void removeBeaten(Player& player, int64_t oid, Lister list);
void callBack(Player& player, Lister list);

// A service of the server.
struct NpcMenus {
    Signal<const Player&, int> opening;  // by the NPC's id; features send the entries that they add
};

// Opens the NPC's talk window; `services` are pairs of label and request.
void say(Player& player, const Inhabitant& npc, std::string_view text, Value services = Value::list());

}  // namespace vuro::server
