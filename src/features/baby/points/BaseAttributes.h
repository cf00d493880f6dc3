#pragma once

#include <algorithm>

#include "config/combat/baby/BabyRules.h"

// The five attributes on which the baby's potential points are spent.
namespace vuro::BaseAttributes {

enum Index { LI, TI, MIN, NAI, XIN };
inline constexpr std::array<std::string_view, 5> kKeys{"LI", "TI", "MIN", "NAI", "XIN"};

// Four shares for the best aptitude and one for the next; of equal ones the later in `order` wins.
inline BabyPoints recommendedShares(const BabyPoints& aptitudes, std::array<Index, 5> order) {
    std::ranges::stable_sort(order, {}, [&](Index index) { return aptitudes[index]; });
    BabyPoints shares{};
    shares[order[4]] = 4;
    shares[order[3]] = 1;
    return shares;
}

}  // namespace vuro::BaseAttributes
