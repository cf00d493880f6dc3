#pragma once

#include "model/items/BackpackData.h"

namespace vuro {

class PageParts;

// The bonus for six pieces of gear that all have a number of stars.
struct StarSuit {
    int job = 0;                // class
    int current = 0, next = 0;  // suit levels; 0 for none
    int equipLevel = 0;         // of the lowest piece; the bonuses grow with it

    static StarSuit of(const ItemTable& worn, int jobClass);
    bool operator==(const StarSuit&) const = default;
};

// The paper doll's row of stars, and the tips that a tap on it opens.
void drawStarSuit(const PageParts& doll, const StarSuit& suit);

}  // namespace vuro
