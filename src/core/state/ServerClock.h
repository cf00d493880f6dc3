#pragma once

#include <cstdint>

#include "base/Clock.h"

namespace vuro {

struct ServerClock {
    int64_t g_SER_SUB_TIME = 0;  // server minus client, in seconds

    double now() const { return Clock::wall() + static_cast<double>(g_SER_SUB_TIME); }
};

inline ServerClock& serverClock() {
    static ServerClock state;
    return state;
}

}  // namespace vuro
