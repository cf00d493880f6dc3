/*
 * Builds touch handlers by wrapping callbacks in closures, and connects a finished handler to a
 * widget's raw touches. The two handlers that tell a rest from a tap keep a Press: Began resets it
 * and starts a timer on the widget, and the end of the touch stops that timer and reads what it
 * left. They hold it by shared_ptr, because setListenerForWidget copies the handler into three
 * callbacks that must see the same press.
 */
#include "ui/kit/ClickListenerFactory.h"

#include "ui/kit/TouchHelpers.h"

namespace vuro::ClickListenerFactory {

namespace {

constexpr double kRestSeconds = 0.4, kLongPressSeconds = 0.6;
constexpr float kMoveThreshold = 8;

struct Press {
    bool held = false, moved = false;
    Node::ActionId pending = 0;
};

void startHolding(const std::shared_ptr<Press>& press, Widget& widget, double seconds, std::function<void()> onHeld) {
    *press = {};
    press->pending = widget.after(seconds, [press, onHeld = std::move(onHeld)] {
        press->held = true;
        onHeld();
    });
}

}  // namespace

Listener wrapListenerForScaleWidget(Listener listener, float factor) {
    return [listener = std::move(listener), factor](Widget& widget, TouchPhase phase) {
        if (phase != TouchPhase::Moved) {
            const float change = phase == TouchPhase::Began ? factor : 1 / factor;
            // The end undoes the start by division, so the widget's own scale needn't be stored:
            // with factor 0.5, 0.8 goes to 0.4 and back. The factor must not be 0.
            widget.setScale(widget.scale().x * change, widget.scale().y * change);
        }
        listener(widget, phase);
    };
}

Listener wrapListenerForAvoidTriggerWhenRoll(Listener listener) {
    return [listener = std::move(listener), press = std::make_shared<Press>()](Widget& widget, TouchPhase phase) {
        if (phase == TouchPhase::Began) {
            return startHolding(press, widget, kRestSeconds,
                                [listener, &widget] { listener(widget, TouchPhase::Began); });
        }
        widget.stopAction(press->pending);
        if (phase == TouchPhase::Moved) {
            press->moved = true;
        } else if (press->held) {
            // Asked before `moved`, so a finger that rested first and then dragged still gets its
            // end passed on.
            listener(widget, phase);
        } else if (!press->moved && phase == TouchPhase::Ended) {  // a list that takes the drag cancels without a move
            // The finger left before the timer fired, so the listener has heard nothing yet and
            // gets both phases at once.
            listener(widget, TouchPhase::Began);
            listener(widget, TouchPhase::Ended);
        }
    };
}

Listener newListener(std::function<void(Widget&)> onRelease) {
    return [onRelease = std::move(onRelease)](Widget& widget, TouchPhase phase) {
        if (phase == TouchPhase::Ended) onRelease(widget);
    };
}

Listener newTimeSensitiveListener(std::function<void(Widget&)> onClick,
                                  std::function<void(Widget&, TouchType)> onLongPress) {
    return [=, press = std::make_shared<Press>()](Widget& widget, TouchPhase phase) {
        if (phase == TouchPhase::Began) {
            startHolding(press, widget, kLongPressSeconds,
                         [onLongPress, &widget] { onLongPress(widget, TouchType::BEGAN); });
        } else if (phase != TouchPhase::Moved) {
            // Moves don't stop this timer, so a sliding finger can still become a long press.
            widget.stopAction(press->pending);
            press->held ? onLongPress(widget, TouchType::ENDED) : onClick(widget);
        }
    };
}

void setListenerForWidget(Widget& widget, Listener listener) {
    const auto began = [&widget, listener](Touch& touch) {
        if (!widget.contains(touch.location)) return false;
        listener(widget, TouchPhase::Began);
        return true;
    };
    const auto moved = [&widget, listener](Touch& touch) {
        // Measured from where the touch began, not from the last move: (6, 8) away is 10 and
        // counts, exactly 8 does not.
        const bool far = (touch.location - touch.start).length() > kMoveThreshold;
        if (far && widget.contains(touch.location)) listener(widget, TouchPhase::Moved);
    };
    AddAllTouchEvent(
        widget, began, moved, [&widget, listener](Touch&) { listener(widget, TouchPhase::Ended); }, false);
}

}  // namespace vuro::ClickListenerFactory
