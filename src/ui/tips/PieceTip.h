#pragma once

#include <cstdint>
#include <optional>

#include "base/Geometry.h"

namespace vuro {

// Tells of a piece that somebody holds, with buttons for what can be done with it.
struct PieceTip {
    int64_t oid = 0;
    int itemType = 0;           // g_ITEM_TYPE_…
    int tipsType = 0;           // g_ITEM_TIPS_…: which buttons; 0 for the bag's
    std::optional<Vec2> place;  // of its upper left corner, in design units
    std::optional<float> x;     // in the middle of the screen's height

    void show() const;
};

}  // namespace vuro
