#pragma once

#include "engine/sprite/ParticleSystem.h"

// Small effects that draw the player's eye or finger.
namespace vuro {

// An arrow that fills in twenty frames while a finger is held, then goes and calls `done`.
void AddTouchProc(Node& node, Vec2 position, std::function<void()> done = nullptr);
void DelTouchProc(Node* node);  // for a press that ends early

// A frame that shrinks from the whole window onto the target and stays there. A tag replaces an older frame.
void ClickMe(Node& node, Vec2 focus, Size target, Node::Tag tag = Node::kNoTag,
             std::function<void()> reached = nullptr);
void RemoveClickMe(Node& node, Node::Tag tag);

// Stars that run round a track: up round its left end, along the top, down round the right end and back.
ParticleSystem& CreateEmitter(Node& parent);
Action CreatePath(float halfWidth, float height, float length, double durationFactor = 1);
ParticleSystem* AddRoundEffect(Node* parent, float halfWidth, float height, float length, double durationFactor = 1);

// The one kind is "snow", which falls for 15 s; on the root scene unless a parent is given.
void ShowEffect(std::string_view kind, Node* parent = nullptr);

}  // namespace vuro
