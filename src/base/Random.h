#pragma once

#include <cstdint>

// Chance for the game, not for secrets. Seeded once from the system; tests set a seed of their own.
namespace vuro::Random {

void seed(uint64_t value);
int between(int least, int most);  // both included
float real(float least = 0, float most = 1);

}  // namespace vuro::Random
