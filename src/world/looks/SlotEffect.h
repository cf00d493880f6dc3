#pragma once

#include <array>
#include <map>

#include "engine/anim/KMAnimation.h"
#include "world/looks/ObjectEffects.h"

namespace vuro {

struct Animation2DRow;

// An animation in front of a body and, if its row names one, another behind it. They turn together and loop together.
class SlotEffect {
public:
    // Null when neither can be loaded.
    static std::shared_ptr<SlotEffect> create(int id, Node::Tag tag, Node& frontLayer, Node& backLayer);
    ~SlotEffect();

    void setPlace(EffectPlace place);
    // An endless effect that stays endless plays on; any other starts anew when it is next faced.
    void setLoops(int loops, std::function<void()> playedOut);
    void face(int dir);

private:
    using Animations = std::map<int, KMAnimation>;  // by facing

    struct Side {
        Animations animations;
        Weak<Sprite> sprite;
    };
    struct View {
        int dir = -1;
        bool mirrored = false;

        bool operator==(const View&) const = default;
    };

    static Animations load2DAnimation(const Animation2DRow* row);
    View viewFor(int dir) const;
    void play();
    void onSideDone();

    std::array<Side, 2> sides_;  // front, back
    View shown_;
    int loopMax = 0, loopNumber = 0, playing_ = 0;
    std::function<void()> playedOut_;
};

}  // namespace vuro
