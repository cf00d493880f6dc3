#pragma once

#include <cstdint>
#include <cstdlib>
#include <map>
#include <string>

#include "base/Value.h"
#include "core/constants/Player.h"
#include "engine/map/BlockGrid.h"
#include "server/Pace.h"
#include "server/States.h"

namespace vuro::server {

using vuro::Cell;

inline void savedFields(Fields& field, Cell& cell) { field("x", cell.x), field("y", cell.y); }

struct Place {
    int mapId = 0;
    Cell cell;
    SAVED_FIELDS(mapId, cell)
};

// Within so many cells to each side.
inline bool areNear(Cell one, Cell other, int reach) {
    return std::abs(one.x - other.x) <= reach && std::abs(one.y - other.y) <= reach;
}

inline constexpr Place kStartPlace{1001, {131, 68}};
inline constexpr int kTopLevel = 100;

// All that is kept of a character.
struct Role {
    int64_t charid = 0;
    std::string username;
    int serverid = 0;  // of the host, for a merged server
    std::string name;
    int job = 1, sex = 0, head = 1;
    int64_t createTime = 0;

    Place place = kStartPlace;
    int dir = 2;

    int level = 1;
    int64_t exp = 0;
    int energy = g_MAX_VITALITY;
    int vip = 0;
    std::map<int, int64_t> coins{{g_COINS_COIN, 100}, {g_COINS_MONEY, 10'000}, {g_COINS_GMONEY, 500}};

    // What a feature keeps for the role: see States.h.
    template <class T>
    T& state() {
        return states.get<T>();
    }
    template <class T>
    const T& state() const {
        return states.get<T>();
    }
    mutable States states;

    // His deeds of this run that others have heard of. Clients take up a limited number of messages a second, so one
    // player's deeds may not fill their line. Nobody walks, talks and fights faster than this for long.
    Pace deeds;

    int64_t coinsOf(int kind) const { return coins.contains(kind) ? coins.at(kind) : 0; }

    // Too large for a double, so that a client that rounds ids is found out at once.
    static int64_t oidOf(int64_t charid) { return (int64_t{1} << 54) + charid; }
    int64_t oid() const { return oidOf(charid); }
    int body() const { return 1'000'000 + job; }

    Value saved() const;
    static Role restored(const Value& saved);
};
void savedFields(Fields& field, Role& role);

}  // namespace vuro::server
