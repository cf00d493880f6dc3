#pragma once

#include <vector>

#include "engine/scene/Node.h"

// Endless repetitions. Whatever stops one stops all actions of its node, so give each a node of its own.
namespace vuro::Tween {

// The driver lets the nodes pulse. With the driver alone: stops it.
void fadeTo(Node& driver, std::vector<Weak<Node>> nodes);
void scaleTo(Node& driver, std::vector<Weak<Node>> nodes);
inline void fadeTo(Node& driver) { driver.stopAllActions(); }
inline void scaleTo(Node& driver) { driver.stopAllActions(); }

void setInterval(Node& node, std::function<void()> call, double seconds);
void onEnterFrame(Node* node, std::function<void()> call);
inline void stopInterval(Node& node) { node.stopAllActions(); }

}  // namespace vuro::Tween
