/*
 * Turns raw touches into a single press and, when touchesType_ asks for it, into events listing
 * several fingers. touchBegan admits a finger into fingers_, and touchGoesOn handles only admitted
 * ones. The first finger also opens press_, which goes to the object under it, then to the
 * TouchScreen listeners, or, when nobody listens, may end as a walk to the tapped cell. A second
 * finger cancels that press, and a new one cannot start until fingers_ is empty again.
 */
#include "base/Clock.h"
#include "engine/Tap.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"

namespace vuro {

namespace {

constexpr size_t kMaxFingers = 3;
constexpr double kLongTouchSeconds = 0.5;
constexpr float kTapRadius = 20;
constexpr int kSeveralFingers = 2;

}  // namespace

void SceneManager::onEnterScene() {
    listener_ = addTouchListener({
        .began = [this](Touch& touch) { return touchBegan(touch); },
        .moved = [this](Touch& touch) { touchGoesOn(TouchPhase::Moved, touch); },
        .ended = [this](Touch& touch) { touchGoesOn(TouchPhase::Ended, touch); },
        .cancelled = [this](Touch& touch) { touchGoesOn(TouchPhase::Cancelled, touch); },
    });
}

void SceneManager::onLeaveScene() {
    removeTouchListener(listener_);
    dropTouches();
}

void SceneManager::dropTouches() {
    tellPress(TouchPhase::Cancelled);
    // Told before the clear, so that the cancel event still carries the last positions.
    if (!fingers_.empty()) tellFingers(TouchPhase::Cancelled);
    fingers_.clear();
}

bool SceneManager::touchBegan(const Touch& touch) {
    if (IsInFight() || fingers_.size() >= (touchesType_ == kSeveralFingers ? kMaxFingers : 1)) return false;
    // A refused finger never enters fingers_, so touchGoesOn ignores its later moves and its end
    // too.
    if (lastTap && lastTap->isRepeatedBy(Tap::now(touch.location))) return false;
    fingers_[touch.finger] = touch.location;
    if (fingers_.size() == 1) {
        touchPos_ = touch.location;
        KMBaseObject* object = DRObjectManager::getInstance().touchableAt(ConvertTouchToMap(touchPos_));
        // onObject keeps what was hit at the start; moving off the object later does not turn the
        // press into a tap on the ground.
        press_ = {touch.finger, Clock::monotonic(), touch.location, object, object != nullptr};
        tellPress(TouchPhase::Began);
    } else {
        tellPress(TouchPhase::Cancelled);
    }
    tellFingers(TouchPhase::Began);
    return true;
}

void SceneManager::touchGoesOn(TouchPhase phase, const Touch& touch) {
    if (!fingers_.contains(touch.finger)) return;
    fingers_[touch.finger] = touch.location;
    if (press_ && press_->finger == touch.finger) {
        touchPos_ = touch.location;
        tellPress(phase);
    }
    tellFingers(phase);
    // Erased only after tellFingers, so the final event still lists the lifted finger.
    if (phase != TouchPhase::Moved) fingers_.erase(touch.finger);
}

void SceneManager::tellPress(TouchPhase phase) {
    if (!press_) return;
    const Press press = *press_;
    // Reset before anyone is told: a handler that calls dropTouches finds no press left and cannot
    // cause a second ending.
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) press_.reset();
    if (phase == TouchPhase::Ended) lastMapTap = Tap::now(touchPos_), lastTapCountsOnce = false;
    const Vec2 point = ConvertTouchToMap(touchPos_);
    if (press.object) tellObject(*press.object, press, phase);

    if (const auto& listeners = handlers<SceneEvent::TouchScreen>(); !listeners.empty()) {
        listeners.raise({phase, point, press.onObject});
    } else if (phase == TouchPhase::Ended && !press.onObject && m_bTouchMoveObject && m_ulNotControlMove != 1) {
        if (KMBaseObject* walker = GetControlObject()) walker->GotoPos(cellOfPixel(point.x), cellOfPixel(point.y));
    }
}

void SceneManager::tellObject(KMBaseObject& object, const Press& press, TouchPhase phase) const {
    const Vec2 point = ConvertTouchToMap(touchPos_);
    if (phase == TouchPhase::Began) return object.sendObjectEvent(ObjectEvent::TouchBegan{});
    if (phase == TouchPhase::Moved) {
        // Checked only when a move arrives. A press begun at 10.0 is long for a move at 10.5, and
        // a finger that never moves reports nothing.
        const bool isLong = Clock::monotonic() - press.began >= kLongTouchSeconds;
        return object.sendObjectEvent(ObjectEvent::TouchMoved{point.x, point.y, isLong});
    }
    // An object that has walked out from under a resting finger was still meant.
    const bool stayed = (touchPos_ - press.start).length() <= kTapRadius || object.IsPointOnObject(point);
    if (phase == TouchPhase::Ended && stayed) return object.sendObjectEvent(ObjectEvent::TouchObject{});
    object.sendObjectEvent(ObjectEvent::TouchCancelled{});
}

void SceneManager::tellFingers(TouchPhase phase) const {
    if (touchesType_ != kSeveralFingers) return;
    SceneEvent::TouchesScreen event{phase};
    for (const auto& [finger, point] : fingers_) event.touches.push_back(point);
    handlers<SceneEvent::TouchesScreen>().raise(event);
}

}  // namespace vuro
