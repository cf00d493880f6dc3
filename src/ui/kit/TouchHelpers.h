#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// A raw listener in place of a widget's own touch handling. Without `began` it takes every touch on the screen.
Node::ListenerId AddAllTouchEvent(Node& node, std::function<bool(Touch&)> began, std::function<void(Touch&)> moved,
                                  std::function<void(Touch&)> ended, bool swallow = true);
Node::ListenerId AddClickEvent(Node& node, std::function<void(Touch&)> ended, bool swallow = true);

bool checkNodeVisible(const Node* node);  // it and all its ancestors

// Invisible, and takes every touch before anything else does.
Ref<Node> CreateModleLayer();

}  // namespace vuro
