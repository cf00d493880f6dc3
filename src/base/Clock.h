#pragma once

#include <cstdint>
#include <ctime>
#include <string>

// The one source of time. Intervals, throttles and idle spans use the monotonic clock, which also runs while the
// machine sleeps; the wall clock is for dates alone.
namespace vuro::Clock {

double monotonic();  // seconds
int64_t monotonicMs();
double wall();  // seconds since 1970, with fraction

std::tm localTime(double wallSeconds);
std::string formatLocalTime(const char* format, double wallSeconds);  // as strftime

// From here on both clocks stand still and move only by advance().
void driveByHand();
void advance(double seconds);
void setWall(double wallSeconds);

}  // namespace vuro::Clock
