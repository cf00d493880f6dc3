#pragma once

#include <cstdint>

#include "base/Signal.h"

namespace vuro::server {

class Player;
struct Goods;
struct Role;

// A price for goods: bound gold when the role has as much, and else gold.
Goods eitherGold(const Role& role, int64_t amount);

// For the events that count gold: server.service<GoldFlow>().
struct GoldFlow {
    Signal<Player&, int64_t> recharged;  // by whoever has credited a paid order, without its bonus
    Signal<Player&, int64_t> spent;      // by trade(), as its last step
};

}  // namespace vuro::server
