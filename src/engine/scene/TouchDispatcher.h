/*
 * Routes input events to listeners through dispatch(). Between events its state is the map of
 * fingers, each with its latest touch and its claims, from the beginning of the touch until its
 * end or cancellation.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/Input.h"
#include "engine/scene/Node.h"

namespace vuro {

// Hands touches and wheel turns to the nodes of a scene, in the drawn order backwards.
class TouchDispatcher {
public:
    void dispatch(Node& scene, const InputEvent& event);
    void cancelAll();

private:
    // The node is held weakly, so a touch doesn't keep it alive; the listener is shared, so its
    // functions outlast their removal during a call.
    struct Claim {
        Weak<Node> node;
        std::shared_ptr<Node::Listener> listener;

        bool stands() const;
    };
    struct Finger {
        Touch touch;
        std::vector<Claim> claims;
    };
    using Phase = std::function<void(Touch&)> TouchListener::*;

    static void collect(Node& node, Vec2 point, std::vector<Node*>& reached);
    static std::vector<Node*> topmostFirst(Node& scene, Vec2 point);
    static void turnWheel(Node& scene, const InputEvent& event);
    static void tell(const Claim& claim, Phase phase, Touch& touch);
    static void tellAll(Finger& finger, Phase phase);
    static void cancelInside(Finger& finger, const Node& taker);

    void begin(Node& scene, const InputEvent& event);
    void finish(int finger, Phase phase);

    std::map<int, std::shared_ptr<Finger>> fingers_;
};

}  // namespace vuro
