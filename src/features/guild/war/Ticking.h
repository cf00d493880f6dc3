#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// Calls `step` now and once a second, until it answers false or the node is given another.
inline void tickEverySecond(Node& node, std::function<bool()> step) {
    node.stopAllActions();
    if (step()) node.after(1, [&node, step] { tickEverySecond(node, step); });
}

}  // namespace vuro
