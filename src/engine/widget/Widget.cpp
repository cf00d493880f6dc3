#include "engine/widget/Widget.h"

#include <utility>

#include "engine/Tap.h"

namespace vuro {

Widget::Widget() { setPassesColorDown(true); }

Widget::Widget(const Widget& other)
    : Node(other), switches_(other.switches_), touchHandler_(other.touchHandler_), clickHandler_(other.clickHandler_) {}

Ref<Node> Widget::cloneSelf() const { return make<Widget>(*this); }

void Widget::onTouch(TouchHandler handler) {
    touchHandler_ = std::move(handler);
    setTouchEnabled(true);
}

void Widget::onClick(std::function<void()> handler) {
    clickHandler_ = std::move(handler);
    setTouchEnabled(true);
}

// The handlers run as copies, since they may replace themselves.
void Widget::fire(TouchPhase phase) {
    const auto click = phase == TouchPhase::Ended ? clickHandler_ : nullptr;
    if (const auto handler = touchHandler_) handler(*this, phase);
    if (click) click();
}

void Widget::setEnabled(bool on) {
    switches_.enabled = on;
    refreshLook();
}

void Widget::setBright(bool on) {
    switches_.bright = on;
    refreshLook();
}

void Widget::setHighlighted(bool on) {
    if (highlighted_ == on) return;
    highlighted_ = on;
    refreshLook();
}

void Widget::setTouchEnabled(bool on) {
    switches_.touch = on;
    if (!on && !isPressed()) removeTouchListener(std::exchange(listener_, 0));
    listen();
}

void Widget::setSwallowTouches(bool on) {
    switches_.swallow = on;
    setListenerSwallows(listener_, on);
}

void Widget::onEnterScene() { listen(); }

void Widget::onLeaveScene() {
    if (!isPressed()) return;
    finger_.reset();
    widgetPress.reset();
    setHighlighted(false);
}

void Widget::onRemoved() { listener_ = 0; }

void Widget::listen() {
    if (listener_ != 0 || !switches_.touch || !isInScene()) return;
    listener_ = addTouchListener({.began = [this](Touch& touch) { return press(touch); },
                                  .moved = [this](Touch& touch) { drag(touch); },
                                  .ended =
                                      [this](Touch& touch) {
                                          const bool inside = takesTouchAt(touch.location);
                                          release(touch, inside ? TouchPhase::Ended : TouchPhase::Cancelled);
                                      },
                                  .cancelled = [this](Touch& touch) { release(touch, TouchPhase::Cancelled); },
                                  .swallow = switches_.swallow,
                                  .hearsChildren = hearsChildren()});
}

bool Widget::takesTouchAt(Vec2 point) const {
    return switches_.touch && switches_.enabled && contains(point, switches_.touchMargin);
}

// A second finger is claimed, so that it doesn't fall through, but not followed.
bool Widget::press(Touch& touch) {
    if (!takesTouchAt(touch.location)) return false;
    if (isPressed() && finger_ != touch.finger) return true;
    finger_ = touch.finger;
    widgetPress = Tap::now(touch.location);
    began_ = moved_ = touch.location;
    setHighlighted(true);
    handleTouch(TouchPhase::Began, touch);
    guarded("a touch", [this] { fire(TouchPhase::Began); });
    return true;
}

void Widget::drag(Touch& touch) {
    if (finger_ != touch.finger) return;
    moved_ = touch.location;
    setHighlighted(takesTouchAt(touch.location));
    handleTouch(TouchPhase::Moved, touch);
    fire(TouchPhase::Moved);
}

void Widget::release(Touch& touch, TouchPhase phase) {
    if (finger_ != touch.finger) return;
    finger_.reset();
    const bool putsAway = widgetPress && widgetPress->putsAway;
    widgetPress.reset();
    ended_ = touch.location;
    setHighlighted(false);
    if (phase == TouchPhase::Ended && !takeTap(touch.location, putsAway)) phase = TouchPhase::Cancelled;
    handleTouch(phase, touch);
    if (isInScene()) fire(phase);
}

}  // namespace vuro
