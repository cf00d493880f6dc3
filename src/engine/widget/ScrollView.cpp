#include "engine/widget/ScrollView.h"

#include <utility>

#include "engine/Input.h"
#include "engine/widget/ImageView.h"

namespace vuro {

namespace {

constexpr std::string_view kContentName = "scrollContent";
constexpr float kWheelStep = 80;
constexpr float kMaxSpeed = 5000, kRestSpeed = 20, kCatchSpeed = 150;  // units a second
constexpr float kFriction = 3, kEdgeFriction = 30, kSpring = 14;       // rates of decay a second
constexpr float kPullShare = 0.5f;                                     // of the finger's way, beyond an end
constexpr float kLongestStep = 0.05f;
constexpr float kBarWidth = 6, kBarInset = 2, kShortestBar = 28;

bool anyWidgetInside(const Node& node, bool (*test)(const Widget&)) {
    return std::ranges::any_of(node.children(), [&](const Node* child) {
        const auto* widget = dynamic_cast<const Widget*>(child);
        return (widget && test(*widget)) || anyWidgetInside(*child, test);
    });
}

const ScrollView* listAround(const Node& node) {
    for (const Node* above = node.parent(); above; above = above->parent()) {
        if (const auto* list = dynamic_cast<const ScrollView*>(above)) return list;
    }
    return nullptr;
}

float approach(float from, float to, float seconds) {
    const float rest = (from - to) * std::exp(-kSpring * seconds);
    return std::abs(rest) < 0.5f ? to : to + rest;
}

}  // namespace

bool isInsideList(const Node& node) { return listAround(node) != nullptr; }

ScrollView::ScrollView(Size view, ScrollDirection direction) : Panel(view), direction_(direction), innerSize_(view) {
    setClipping(true);
    setTouchEnabled(true);
}

ScrollView::ScrollView(const ScrollView& other)
    : Panel(other),
      direction_(other.direction_),
      innerSize_(other.innerSize_),
      place_(other.place_),
      offset_(other.offset_),
      bounces_(other.bounces_),
      scrollHandler_(other.scrollHandler_),
      moveHandler_(other.moveHandler_) {
    if (other.bar_) bar_ = addInner(other.bar_->cloneAs<ImageView>(), 1);
}

Ref<Node> ScrollView::cloneSelf() const { return make<ScrollView>(*this); }

// The content is an ordinary child, so that what it holds is found and cloned. A clone finds its own by name.
Node& ScrollView::content() const {
    if (!content_ || content_->parent() != this) content_ = child(kContentName);
    if (!content_) {
        content_ = const_cast<ScrollView*>(this)->add(make<Node>(innerSize_), 0, std::string(kContentName));
        content_->setPassesColorDown(true);
        content_->setPosition(getContentOffset());
    }
    return *content_;
}

void ScrollView::setInnerSize(Size size) {
    innerSize_ = size;
    showAt(chosenOffset());
}

void ScrollView::setSize(Size view) {
    Panel::setSize(view);
    showAt(chosenOffset());
}

void ScrollView::setDirection(ScrollDirection direction) {
    direction_ = direction;
    jumpToTop();
}

void ScrollView::setBarImage(std::string_view path) {
    if (bar_) std::exchange(bar_, nullptr)->remove();
    if (path.empty()) return;
    bar_ = addInner(make<ImageView>(path), 1);
    bar_->setSliced(true);
    bar_->setAnchor({});
    placeBar();
}

void ScrollView::setContentOffset(Vec2 offset, bool animated) {
    if (!std::isfinite(along(offset))) return;
    stop();
    if (!animated) return moveTo(along(offset));
    place_ = distanceAt(along(offset));
    glides_ = true;
    setUpdating(true);
}

void ScrollView::jumpToTop() { setContentOffset(isVertical() ? minOffset() : maxOffset()); }

void ScrollView::jumpToBottom() { setContentOffset(isVertical() ? maxOffset() : minOffset()); }

float ScrollView::lowest() const {
    const float spare = along(size()) - along(innerSize_);
    return isVertical() ? spare : std::min(spare, 0.f);
}

float ScrollView::highest() const { return std::max(lowest(), 0.f); }

float ScrollView::clamped(float offset) const { return std::clamp(offset, lowest(), highest()); }

void ScrollView::moveTo(float offset) {
    place_ = distanceAt(offset);
    showAt(offset);
}

void ScrollView::showAt(float offset) {
    const bool changed = std::exchange(offset_, offset) != offset;
    content().setSize(innerSize_);
    content().setPosition(getContentOffset());
    placeBar();
    scrolled();
    if (const auto handler = changed ? scrollHandler_ : nullptr) handler();
}

void ScrollView::stop() {
    velocity_ = draggedThisFrame_ = 0;
    glides_ = false;
    setUpdating(isPressed());
}

void ScrollView::placeBar() {
    if (!bar_) return;
    const float range = highest() - lowest(), room = along(size()) - 2 * kBarInset;
    bar_->setVisible(range >= 1 && room > kShortestBar);
    if (!bar_->isVisible()) return;
    const float length = std::max(kShortestBar, room * along(size()) / along(innerSize_));
    const float place = kBarInset + (room - length) * (highest() - clamped(offset_)) / range;
    bar_->setSize(isVertical() ? Size(kBarWidth, length) : Size(length, kBarWidth));
    bar_->setPosition(isVertical() ? Vec2(width() - kBarWidth - kBarInset, place) : Vec2(place, kBarInset));
}

void ScrollView::handleTouch(TouchPhase phase, Touch& touch) {
    if (phase == TouchPhase::Began) return beginGesture(touch);
    if (phase == TouchPhase::Moved) {
        if (gesture_ == Gesture::Drag) {
            follow(along(toLocal(touch.location) - toLocal(touch.previous)));
            tellMoved(along(toLocal(touch.location) - toLocal(touch.start)), 0);
        } else if (gesture_ != Gesture::Foreign && (touch.location - touch.start).length() > kDragThreshold) {
            decideGesture(touch);
        }
        return;
    }
    justReleased_ = true;
    setUpdating(true);
    const Gesture gesture = std::exchange(gesture_, Gesture::Foreign);
    if (gesture == Gesture::Drag)
        return tellMoved(along(toLocal(touch.location) - toLocal(touch.start)), offset_ - clamped(offset_));
    const bool tap = gesture == Gesture::Tap && phase == TouchPhase::Ended;
    if (tap && (touch.location - touch.start).length() <= kDragThreshold) tapped(toLocal(touch.location));
}

// A finger that catches a moving list only stops it.
void ScrollView::beginGesture(Touch& touch) {
    if (std::abs(velocity_) > kCatchSpeed) {
        gesture_ = Gesture::Drag;
        touch.takeOver();
    } else {
        const auto swallows = [](const Widget& widget) { return widget.isPressed() && widget.swallowsTouches(); };
        gesture_ = anyWidgetInside(*this, swallows) ? Gesture::Press : Gesture::Tap;
    }
    stop();
}

// Inner lists hear a move first. One leaves a drag across its direction to a list around it that runs that way.
void ScrollView::decideGesture(Touch& touch) {
    const Vec2 way = toLocal(touch.location) - toLocal(touch.start);
    const bool upright = std::abs(way.y) >= std::abs(way.x);
    const ScrollView* outer = listAround(*this);
    if ((upright != isVertical() && outer && outer->isVertical() == upright) ||
        anyWidgetInside(*this, [](const Widget& widget) { return widget.keepsDrag(); })) {
        gesture_ = Gesture::Foreign;
        return;
    }
    gesture_ = Gesture::Drag;
    touch.takeOver();
    follow(along(way));
    tellMoved(along(way), 0);
}

void ScrollView::follow(float step) {
    draggedThisFrame_ += step;
    const float pulled = clamped(offset_) + (offset_ - clamped(offset_)) / kPullShare + step;
    moveTo(clamped(pulled) + (bounces_ ? (pulled - clamped(pulled)) * kPullShare : 0));
}

bool ScrollView::onInput(const InputEvent& event) {
    if (event.kind != InputEvent::Kind::Wheel || !isEnabled() || !isTouchEnabled()) return false;
    if (lowest() == highest()) return !isInsideList(*this);
    const float step = event.wheel * kWheelStep * (isVertical() ? -1 : 1);
    const float wanted = (glides_ ? chosenOffset() : offset_) + step;
    setContentOffset(alongAxis(clamped(wanted)), true);
    tellMoved(step, wanted - clamped(wanted));
    return true;
}

// Both along the axis. The content of a vertical view moves up, that of a horizontal one left, away from the start.
void ScrollView::tellMoved(float way, float beyond) {
    const float sign = isVertical() ? 1 : -1;
    if (const auto handler = moveHandler_) handler(way * sign, -beyond * sign);
}

void ScrollView::update(double delta) {
    const auto seconds = static_cast<float>(delta);
    if (seconds <= 0) return;
    const float speed = std::clamp(std::exchange(draggedThisFrame_, 0.f) / seconds, -kMaxSpeed, kMaxSpeed);
    if (isPressed() || speed != 0) velocity_ = std::lerp(velocity_, speed, 0.6f);
    if (std::exchange(justReleased_, false) || isPressed()) return;
    if (!glides_) return coast(std::min(seconds, kLongestStep));
    const float next = approach(offset_, chosenOffset(), seconds);
    if (next == chosenOffset()) stop();
    showAt(next);
}

void ScrollView::coast(float seconds) {
    if (std::abs(velocity_) < kRestSpeed) velocity_ = 0;
    float next = offset_ + velocity_ * seconds;
    const bool beyond = next != clamped(next);
    velocity_ *= std::exp(-(beyond ? kEdgeFriction : kFriction) * seconds);
    if (beyond) next = bounces_ ? approach(next, clamped(next), seconds) : clamped(next);
    if (velocity_ == 0 && next == clamped(next)) stop();
    moveTo(next);
}

}  // namespace vuro
