#include "world/walk/TwoFingerGesture.h"

#include <cmath>

namespace vuro {

namespace {

constexpr float iProcLen = 200;  // points that each finger must travel along one axis

}  // namespace

TwoFingerGesture::Result TwoFingerGesture::feed(const SceneEvent::TouchesScreen& event) {
    Result result = Result::None;
    if (event.phase == TouchPhase::Began) {
        state_ = State::Down;
    } else if (event.phase != TouchPhase::Moved) {
        if (state_ == State::Moving) result = evaluate();
        state_ = State::Idle;
    } else if (state_ == State::Down) {
        begpos = event.touches;
        state_ = State::Moving;
    }
    lastpos = event.touches;
    return result;
}

TwoFingerGesture::Result TwoFingerGesture::evaluate() const {
    if (begpos.size() != 2 || lastpos.size() != 2) return Result::None;
    for (const auto axis : {&Vec2::x, &Vec2::y}) {
        const float first = lastpos[0].*axis - begpos[0].*axis, second = lastpos[1].*axis - begpos[1].*axis;
        const float gap = lastpos[0].*axis - lastpos[1].*axis;
        if (std::abs(first) <= iProcLen || std::abs(second) <= iProcLen || first * second > 0 || gap == 0) continue;
        return first * gap > 0 ? Result::Spread : Result::Pinch;
    }
    return Result::None;
}

}  // namespace vuro
