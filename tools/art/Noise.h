#pragma once

#include <cmath>
#include <cstdint>

// Chance that is the same in every run. All results lie in 0..1.
namespace vuro::art {

inline float randomAt(int x, int y, int seed) {
    uint32_t bits = uint32_t(x) * 0x9E3779B1u + uint32_t(y) * 0x85EBCA77u + uint32_t(seed) * 0xC2B2AE3Du + 0x27D4EB2Fu;
    bits = (bits ^ bits >> 16) * 0x7FEB352Du;
    bits = (bits ^ bits >> 15) * 0x846CA68Bu;
    return float((bits ^ bits >> 16) >> 8) / (1 << 24);
}

// Changes smoothly, about once a unit.
inline float smoothNoise(float x, float y, int seed) {
    const int column = int(std::floor(x)), row = int(std::floor(y));
    const auto eased = [](float part) { return part * part * (3 - 2 * part); };
    const auto mix = [](float from, float to, float part) { return from + (to - from) * part; };
    const float across = eased(x - float(column));
    return mix(mix(randomAt(column, row, seed), randomAt(column + 1, row, seed), across),
               mix(randomAt(column, row + 1, seed), randomAt(column + 1, row + 1, seed), across),
               eased(y - float(row)));
}

// Smooth noise with ever finer detail on top.
inline float cloudNoise(float x, float y, int seed, int octaves = 4) {
    float sum = 0, total = 0, weight = 1;
    for (int octave = 0; octave < octaves; ++octave, x *= 2.03f, y *= 2.03f, weight /= 2) {
        sum += weight * smoothNoise(x, y, seed + octave * 31);
        total += weight;
    }
    return sum / total;
}

}  // namespace vuro::art
