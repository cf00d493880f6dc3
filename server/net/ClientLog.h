#pragma once

#include "base/Log.h"
#include "base/Utf8.h"
#include "server/Pace.h"

namespace vuro::server {

// Logs what a client has said or done. Anyone may send anything as often as he likes, so the line is cut short, and a
// flood leaves most of its lines out.
inline void logOfClient(std::string_view line) {
    constexpr size_t kLongestLine = 500;
    static Pace pace{.secondsEach = 10, .atOnce = 100};
    if (pace.isExceeded()) return;
    pace.count();
    cclogex("server: ", utf8::firstBytes(Log::masked(line), kLongestLine));  // half a secret would pass the mask
}

}  // namespace vuro::server
