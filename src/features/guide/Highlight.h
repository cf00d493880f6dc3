#pragma once

#include <optional>
#include <string_view>

#include "config/guide/GuidestepConf.h"
#include "engine/scene/Node.h"

// The one highlight of the tutorial. Guide.h has RemoveEffect.
namespace vuro::Guide {

inline constexpr Node::Tag kHighlightTag = 9999998;

struct Highlight {
    std::optional<Size> size;  // the target's own
    Node* twin = nullptr;      // another button for the same, which may be tapped as well
    // Free: the mark is a child of the target. Otherwise it stands above all windows, and touches are held to it.
    int constraint = GuidestepRow::kFree;
    int side = GuidestepRow::kLeft;  // of the finger
    std::string_view message;
    std::optional<Vec2> position;  // of a free mark's middle, in the target
    SmallList<int, 5> resetSize;   // as in a step's row
    Vec2 messageOffset;
    bool frame = false;  // in place of sparks
    bool onTop = false;
};

void AddEffect(Node& target, const Highlight& highlight);
Node* GetOldGuideByIdStep();  // the free mark, or null
bool isHighlighted(const Node* target);

}  // namespace vuro::Guide
