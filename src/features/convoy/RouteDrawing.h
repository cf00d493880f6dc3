#pragma once

#include "engine/scene/Node.h"

// For laying routes out on the convoy map: named places, and lines between them. Nothing in the client uses it.
namespace vuro::RouteDrawing {

Node* createPlace(Node& posLayer, int x, int y);
Node* getPathPos(const Node& posLayer, int x, int y);
float createLine(Node& lineLayer, Vec2 from, Vec2 to);  // answers its length
void setLine(const Node& posLayer, Node& lineLayer, int x1, int y1, int x2, int y2);

}  // namespace vuro::RouteDrawing
