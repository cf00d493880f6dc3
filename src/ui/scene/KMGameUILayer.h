#pragma once

#include "core/constants/DrawOrder.h"
#include "engine/scene/Node.h"

// Where the battle's panels go when they are given no parent.
namespace vuro::KMGameUILayer {

Node* Layer();
void setLayer(Node* layer);
Ref<Node> Init();  // a new, empty layer takes its place

void addChildToLayer(const Ref<Node>& node, int order = KMZ_SPECIALUI_ZORDER, float depth = KMZ_SPECIALUI_ZORDER);

enum class TouchPhase { Began = 1, Moved = 2, Ended = 3 };
using TouchCallback = void (*)(const Value& tag, TouchPhase phase, Vec2 point);

void AddCB(TouchCallback callback, Value tag);
void DelCB(TouchCallback callback);
// Tells every callback; the end of a touch also closes the tips.
TouchPhase onTouchUILayer(TouchPhase phase, Vec2 point);

}  // namespace vuro::KMGameUILayer
