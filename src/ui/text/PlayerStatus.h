#pragma once

#include "engine/sprite/Sprite.h"

namespace vuro {

// One of fifteen status words, centred on the node, whose letters hop one after another.
// 1: walking to a task target, 2: patrolling, 4: seeking a match, 7: watching a fight, 8: loudspeaker.
class PlayerStatus : public Sprite {
public:
    void createImg(int kind);  // an unknown kind builds nothing
    void resetImg(int kind);

private:
    void hop(int letter, int letters, float height);
};

}  // namespace vuro
