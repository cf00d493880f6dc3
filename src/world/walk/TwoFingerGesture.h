#pragma once

#include <vector>

#include "engine/world/SceneManager.h"

namespace vuro {

// Tells when two fingers have been spread or pinched, at the moment when the first of them is lifted.
class TwoFingerGesture {
public:
    enum class Result { None, Spread, Pinch };

    Result feed(const SceneEvent::TouchesScreen& event);

private:
    enum class State { Idle, Down, Moving };

    Result evaluate() const;

    State state_ = State::Idle;
    std::vector<Vec2> begpos, lastpos;
};

}  // namespace vuro
