/*
 * Turns input events into calls on touch listeners. A new touch gathers the visible nodes from the
 * top down, asks their listeners in turn and remembers under the finger's number those that claim
 * it. Later events of that finger reach only these claimants. Callbacks may remove nodes or
 * listeners or end touches, so claims are walked as copies and checked again before a call.
 */
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>
#include <utility>

#include "engine/Tap.h"
#include "engine/scene/NodeParts.h"
#include "engine/scene/Stage.h"

namespace vuro {

bool TouchDispatcher::Claim::stands() const { return node && node->isInScene() && !listener->removed; }

void TouchDispatcher::dispatch(Node& scene, const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (event.kind == Kind::TouchBegan) return begin(scene, event);
    if (event.kind == Kind::Wheel) return turnWheel(scene, event);
    const auto found = fingers_.find(event.finger);
    if (found == fingers_.end()) return;
    // Shared, so the finger's data outlives a callback that ends this very touch.
    const auto finger = found->second;
    finger->touch.previous = std::exchange(finger->touch.location, event.point);
    if (event.kind == Kind::TouchMoved) return tellAll(*finger, &TouchListener::moved);
    finish(event.finger, event.kind == Kind::TouchEnded ? &TouchListener::ended : &TouchListener::cancelled);
}

void TouchDispatcher::cancelAll() {
    while (!fingers_.empty()) finish(fingers_.begin()->first, &TouchListener::cancelled);
}

void TouchDispatcher::collect(Node& node, Vec2 point, std::vector<Node*>& reached) {
    // Leaves out the whole subtree. Without clipping the point isn't tested, so nodes far from it
    // are gathered too.
    if (!node.isVisible() || (node.isClipping() && !node.worldBox().contains(point))) return;
    node.inDrawingOrder([&] { reached.push_back(&node); }, [&](Node& child, bool) { collect(child, point, reached); });
}

std::vector<Node*> TouchDispatcher::topmostFirst(Node& scene, Vec2 point) {
    std::vector<Node*> reached;
    collect(scene, point, reached);
    std::ranges::reverse(reached);
    return reached;
}

// What would swallow a touch there, such as a dialog's mask, keeps the wheel from all but its own ancestors.
void TouchDispatcher::turnWheel(Node& scene, const InputEvent& event) {
    const Node* cover = nullptr;
    for (Node* node : topmostFirst(scene, event.point)) {
        if (cover && !cover->isInside(*node)) continue;
        const bool inside = node->contains(event.point);
        if (inside && Stage::offerInput(*node, event)) return;
        for (const auto& listener : node->listeners_) {
            // A listener without began claims touches anywhere, so it covers even where its box
            // doesn't reach.
            if (listener->calls.swallow && (inside || !listener->calls.began)) cover = node;
        }
    }
}

void TouchDispatcher::begin(Node& scene, const InputEvent& event) {
    // A finger that begins again without having ended first cancels its old claimants.
    finish(event.finger, &TouchListener::cancelled);
    const auto finger = fingers_[event.finger] = std::make_shared<Finger>();
    finger->touch = {event.finger, event.point, event.point, event.point};

    std::vector<Claim> candidates;
    for (Node* node : topmostFirst(scene, event.point)) {
        for (auto next = node->listeners_.rbegin(); next != node->listeners_.rend(); ++next) {
            candidates.push_back({node, *next});
        }
    }
    // Stable, so equal priorities keep the drawn order backwards: 0, -1, 0 become -1 and then the
    // two zeros as they stood.
    std::ranges::stable_sort(candidates, {}, [](const Claim& claim) { return claim.listener->calls.priority; });

    const Node* swallower = nullptr;
    for (const Claim& candidate : candidates) {
        // A listener asked earlier may have removed or hidden this node.
        if (!candidate.stands() || !candidate.node->isOnScreen()) continue;
        const Node* node = candidate.node;
        const TouchListener& calls = candidate.listener->calls;
        // Once swallowed, the touch goes on only to listeners with hearsChildren on nodes around
        // the swallower.
        if (swallower && !(calls.hearsChildren && swallower->isInside(*node))) continue;

        Touch touch = finger->touch;
        bool claimed = !calls.began;
        if (calls.began) guarded("a touch", [&] { claimed = calls.began(touch); });
        if (claimed) finger->claims.push_back(candidate);
        if (claimed && calls.swallow) swallower = node;
        if (touch.takenOver) cancelInside(*finger, *node);
        if (touch.stopped) break;
    }
}

void TouchDispatcher::finish(int finger, Phase phase) {
    // Taken out of the map before anyone is told, so a callback that calls cancelAll() doesn't end
    // the same touch twice.
    const auto ended = fingers_.extract(finger);
    if (!ended) return;
    ++touchesEnded;
    tellAll(*ended.mapped(), phase);
}

void TouchDispatcher::tell(const Claim& claim, Phase phase, Touch& touch) {
    const auto& call = claim.listener->calls.*phase;
    if (call && claim.stands()) guarded("a touch", [&] { call(touch); });
}

void TouchDispatcher::tellAll(Finger& finger, Phase phase) {
    for (const Claim& claim : std::vector(finger.claims)) {
        const Node* node = claim.node;
        // cancelInside() may have withdrawn this claim since the copy was made; having been
        // cancelled, it must not hear this phase too.
        if (!node || std::ranges::count(finger.claims, claim.listener, &Claim::listener) == 0) continue;
        Touch touch = finger.touch;
        tell(claim, phase, touch);
        if (touch.takenOver) cancelInside(finger, *node);
        if (touch.stopped) break;
    }
}

void TouchDispatcher::cancelInside(Finger& finger, const Node& taker) {
    // Emptied first, then refilled in the old order with the claims that stay. A claim whose node
    // is gone stays as well, but is no longer called.
    for (const Claim& claim : std::exchange(finger.claims, {})) {
        if (claim.node && claim.node->isInside(taker)) {
            Touch touch = finger.touch;
            tell(claim, &TouchListener::cancelled, touch);
        } else {
            finger.claims.push_back(claim);
        }
    }
}

}  // namespace vuro
