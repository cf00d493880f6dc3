#pragma once

#include <string_view>

#include "engine/scene/Node.h"

// What highlights are made of. `side` is a GuidestepRow::Side; with any other the finger rests in the middle.
namespace vuro::Guide {

// Both stand in the middle of a box of that size in the parent, with a finger beside them.
Node& GetEffect(Node& parent, Size size, int side, std::string_view message = {}, Vec2 messageOffset = {});
Node& GetParticleEffect(Node& parent, Size size, int side, std::string_view message = {}, Vec2 messageOffset = {});

// The box near the middle of the screen, in place of an earlier one. Null for an empty message.
Node* AddGuideMsg(std::string_view message, Vec2 offset = {});
Node* messageBox();
// Moves it, as little as it takes, to where it covers neither its target, the finger nor the gain in power.
void keepMessageClearOf(Rect target, int fingerSide);

Ref<Node> GetFingerEffect();  // taps its origin

// A tip bubble on any node; one at a time.
void AddTips(Node& node, std::string_view text, Vec2 position = {20, 100});
void CloseTips();

}  // namespace vuro::Guide
