#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// Invisible, above everything. It notes what the player does; when he has done nothing for a minute it starts a task,
// and drives that one and those after it until he takes over. What the story tells waits for him. Its state is
// `autoTask()`.
class MaskLayer final : public Node {
public:
    MaskLayer();
};

}  // namespace vuro
