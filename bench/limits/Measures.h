#pragma once

#include <gtest/gtest.h>

#include <cstdio>

#include "Instructions.h"

namespace vuro {

inline void expectBelow(double limit, double measured, const std::string& what) {
    std::printf("%s: %.2f of %g\n", what.c_str(), measured, limit);
    EXPECT_LT(measured, limit) << what;
}

double megabytesInUse();  // what is allocated and not freed, by all threads

}  // namespace vuro
