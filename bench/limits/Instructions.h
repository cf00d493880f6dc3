#pragma once

#include <valgrind/valgrind.h>

#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <string>

namespace vuro {

// In millions, by the main thread since the program began. Unlike time, they stay the same on a busy machine. Few
// processors show their own count, so the program has to run under Callgrind, as tools/scripts/check-limits has it.
inline double instructions() {
    static const char* const path = std::getenv("VURO_CALLGRIND_LOG");
    if (!RUNNING_ON_VALGRIND || !path) throw std::runtime_error("nothing counts instructions");
    static std::ifstream log(path);
    VALGRIND_MONITOR_COMMAND("status internal");  // the answer goes to the log
    log.clear();
    constexpr std::string_view kMainThread = "events-1: ";
    double count = 0;
    for (std::string line; std::getline(log, line);) {
        if (line.starts_with(kMainThread)) count = std::stod(line.substr(kMainThread.size()));
    }
    return count / 1e6;
}

template <class Work>
double instructionsOf(Work work) {
    const double start = instructions();
    work();
    return instructions() - start;
}

}  // namespace vuro
