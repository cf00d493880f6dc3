#pragma once

#include "features/battle/peerless/PeerlessChoice.h"

// The round icons of fighters, in the hexagon and in the column.
namespace vuro::Nodouble {

inline constexpr Node::Tag kIconTags = 1000, kCopyTags = 2000;  // plus the key
inline constexpr float kCopyScale = 0.7f;
inline constexpr Color kGreyed{128, 138, 135};

std::optional<Vec2> shapepos(int shape);

// Null for a shape that doesn't exist; an empty shape without a fighter.
Ref<Widget> addPetIcon(int shape, int key, Node::Tag tagBase, bool small, const TFighter* fighter,
                       Widget::TouchHandler handler = {});
Widget* iconOf(int key);  // in the open hexagon

void showIconByWs();  // who is chosen, in which order, and what the energy still allows
void setChildColor(Node& node, Color color);

}  // namespace vuro::Nodouble
