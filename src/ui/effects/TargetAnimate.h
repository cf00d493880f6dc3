#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/Node.h"

// A frame animation that marks any node, such as the highlight on a button. A node has one at most.
namespace vuro {

inline constexpr Node::Tag kTargetAnimateTag = 10996003;

struct TargetAnimateOptions {
    float x = 0, y = 0;
    int locZOrder = 0;
    float xScale = 1, yScale = 1;
    double delay1 = 0, delay2 = 0;      // seconds before and after each play
    std::function<void()> pfnCallback;  // after the single play
};

// Loads in the background; the last call wins. Asked for the animation that it has already, a node only moves it.
// A null node and a missing file are ignored.
void asyncSetTargetAnimate(Node* node, std::string_view path, bool remove = false,
                           const TargetAnimateOptions& options = {});
void asyncSetTargetAnimateOnce(Node* node, std::string_view path, bool remove = false,
                               const TargetAnimateOptions& options = {});

}  // namespace vuro
