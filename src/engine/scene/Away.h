#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// Hides what is to go on where it was: the actions and updates of its subtree stand still meanwhile.
inline void setAway(Node& node, bool away) {
    node.setVisible(!away);
    node.setTimeScale(away ? 0 : 1);
}

}  // namespace vuro
