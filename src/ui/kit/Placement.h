#pragma once

#include "core/constants/Screen.h"
#include "engine/scene/Node.h"

namespace vuro {

// Sets the margins of safeArea() from the kind of screen.
void setSafeAreaByUIType();

// Where a g_UIPOSTYPE_ stands in the room that is left: (0, 0) is the lower left, (1, 1) the upper right.
Vec2 alignmentOf(int posType);
// The scale at which the design area just fits.
float fitScale(Size room);

// These place the node's lower left corner, whatever its anchor.
namespace Func {

void setWinUiPosition(Node& node, int posType, bool fit);  // a layout of the design size
void setWindowPosBySafeArea(Node* widget, int posType, bool fit);

// From the design area to the window.
Vec2 change_p(Vec2 point);
inline Vec2 new_pos(const Node& node) { return change_p(node.position()); }

void widthToFullScreen(Node& widget);
// True when the point lies inside the widget's box, counted from its anchor point.
bool checkPosOutUI(Vec2 point, const Node& widget, float scale = 1);
bool isClickSprite(const Node* sprite, Vec2 point);

}  // namespace Func

void placeCorner(Node& node, Vec2 lowerLeft);

}  // namespace vuro
