/*
 * Reads the system clocks until driveByHand is called, and from then on two stored numbers that
 * only advance and setWall move.
 */
#include "base/Clock.h"

#include <algorithm>
#include <atomic>

namespace vuro::Clock {

namespace {

std::atomic<bool> byHand = false;
std::atomic<double> handMonotonic = 100'000;  // the same uptime on every machine
std::atomic<double> handWall = 0;

double read(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

}  // namespace

double monotonic() { return byHand ? handMonotonic.load() : read(CLOCK_BOOTTIME); }

int64_t monotonicMs() { return static_cast<int64_t>(monotonic() * 1000); }

double wall() { return byHand ? handWall.load() : read(CLOCK_REALTIME); }

std::tm localTime(double wallSeconds) {
    constexpr double lastYear9999 = 253402300799;
    // Keeps huge values within what the cast and a four-digit year can hold.
    const auto seconds = static_cast<time_t>(std::clamp(wallSeconds, -lastYear9999, lastYear9999));
    std::tm local{};
    localtime_r(&seconds, &local);
    return local;
}

std::string formatLocalTime(const char* format, double wallSeconds) {
    const std::tm local = localTime(wallSeconds);
    char text[128];
    // strftime returns 0 when the result does not fit into the 128 bytes, which makes the string
    // empty.
    return {text, std::strftime(text, sizeof text, format, &local)};
}

void driveByHand() {
    // Must come before the switch, while wall() still reads the system: the date carries on from
    // now, whereas the monotonic clock jumps to 100'000.
    handWall = wall();
    byHand = true;
}

void advance(double seconds) {
    handMonotonic += seconds;
    handWall += seconds;
}

// Shows only after driveByHand, which overwrites any value set earlier.
void setWall(double wallSeconds) { handWall = wallSeconds; }

}  // namespace vuro::Clock
