#pragma once

#include <optional>

#include "base/Geometry.h"

namespace vuro {

// Tells of an item that one needn't hold: what it is, and where it comes from.
struct SourceTip {
    int itemId = 0;
    int tipsType = 0;  // g_ITEM_TIPS_…; without one the places to get it stand there at once
    std::optional<int> bind, quality;
    std::optional<Vec2> place;  // of its upper left corner, in design units
    std::optional<float> offsetX;
    bool withSources = false;

    void show() const;
};

}  // namespace vuro
