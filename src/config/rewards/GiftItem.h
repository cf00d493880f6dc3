#pragma once

#include "config/SmallList.h"
#include "core/constants/Player.h"

namespace vuro {

// An item of a gift pack.
struct GiftItem {
    int id = 0, count = 1;
    int job = g_ITEM_TONG_YONG;  // the job class that receives it
    int frame = 0;               // the quality at which its frame is drawn

    constexpr bool isFor(int jobClass) const { return job == g_ITEM_TONG_YONG || job == jobClass; }
};

using GiftItems = SmallList<GiftItem, 16>;

// Each class's own piece of equipment among the slots given, between two lists of items for all.
constexpr GiftItems withClassGear(GiftItems first, std::initializer_list<int> pieces, int frame,
                                  const GiftItems& last) {
    for (int jobClass : {1, 2, 3, 4, 5, 7}) {
        for (int piece : pieces) first.push_back({100000 + 1000 * jobClass + piece, 1, jobClass, frame});
    }
    for (const GiftItem& item : last) first.push_back(item);
    return first;
}

}  // namespace vuro
