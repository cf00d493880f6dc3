/*
 * Draws whole and real numbers from one shared 64-bit Mersenne Twister, whose sequence seed
 * restarts.
 */
#include "base/Random.h"

#include <algorithm>
#include <random>

namespace vuro::Random {

namespace {

std::mt19937_64& generator() {
    static std::mt19937_64 instance{std::random_device{}()};
    return instance;
}

}  // namespace

void seed(uint64_t value) { generator().seed(value); }

int between(int least, int most) {
    // The distribution requires ordered bounds, so between(6, 1) also draws from 1 to 6.
    return std::uniform_int_distribution(std::min(least, most), std::max(least, most))(generator());
}

float real(float least, float most) {
    return least + (most - least) * std::uniform_real_distribution<float>()(generator());
}

}  // namespace vuro::Random
