/*
 * A seeded source of random numbers for the battle rules, in which each throw advances one 64-bit
 * state, so the order of throws decides the results.
 */
#pragma once

#include <cstdint>

namespace vuro::server::battle {

// The same seed gives the same throws with every compiler.
class Dice {
public:
    explicit Dice(uint64_t seed) : state_(seed) {}

    int between(int least, int most) {
        return least + static_cast<int>(next() % static_cast<uint64_t>(most - least + 1));
    }
    // Works in tenths of a per cent: 37.5 wins on 375 of 1000 values. At zero or less no throw is
    // used up.
    bool chance(double percent) { return percent > 0 && between(0, 999) < percent * 10; }
    auto pick(const auto& choices) { return choices[between(0, static_cast<int>(choices.size()) - 1)]; }

private:
    uint64_t next() {
        uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }

    uint64_t state_;
};

}  // namespace vuro::server::battle
