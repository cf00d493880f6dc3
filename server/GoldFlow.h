#pragma once

#include <cstdint>

#include "base/Signal.h"

namespace vuro::server {

class Player;
class Server;

// For the events that count gold: server.service<GoldFlow>().
struct GoldFlow {
    explicit GoldFlow(Server&) {}

    Signal<Player&, int64_t> recharged;  // by whoever has credited a paid order, without its bonus
    Signal<Player&, int64_t> spent;      // by trade(), as its last step
};

}  // namespace vuro::server
