#pragma once

#include <gtest/gtest.h>

#include <cstdio>
#include <ctime>
#include <functional>

namespace vuro {

// The main thread's own, so that a busy machine doesn't count.
inline double millisecondsOf(const std::function<void()>& work) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

inline void expectBelow(double limit, double measured, const char* what) {
    std::printf("%s: %.2f of %g\n", what, measured, limit);
    EXPECT_LT(measured, limit) << what;
}

double megabytesInUse();  // what is allocated and not freed, by all threads

}  // namespace vuro
