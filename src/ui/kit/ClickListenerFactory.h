#pragma once

#include "engine/widget/Widget.h"

// Ready-made handlers for Widget::onTouch. One handler has one state, however many widgets share it.
namespace vuro::ClickListenerFactory {

enum class TouchType { BEGAN = 1, ENDED = 2 };
using Listener = Widget::TouchHandler;

Listener wrapListenerForScaleWidget(Listener listener, float factor);
// Passes on a tap, and a finger that has rested for 0.4 s; nothing of one that moves before.
Listener wrapListenerForAvoidTriggerWhenRoll(Listener listener);
Listener newListener(std::function<void(Widget&)> onRelease);
// A long press is 0.6 s.
Listener newTimeSensitiveListener(std::function<void(Widget&)> onClick,
                                  std::function<void(Widget&, TouchType)> onLongPress);

// Doesn't swallow, tells of moves beyond 8 units only, and ends wherever the finger is.
void setListenerForWidget(Widget& widget, Listener listener);

}  // namespace vuro::ClickListenerFactory
