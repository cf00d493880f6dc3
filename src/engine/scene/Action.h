#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/Color.h"
#include "base/Geometry.h"

namespace vuro {

class Node;

// Maps the share of the time gone by, 0 to 1, to the share of the way.
using Ease = std::function<float(float)>;

// A description of what a node does over time. It is a value: every Node::runAction plays a run of its own.
//
//   node->runAction(act::sequence({act::delay(1), act::fadeOut(0.3), act::removeSelf()}));
class Action {
public:
    class Step;
    class Recipe;

    Action();  // does nothing, and ends at its first step
    explicit Action(std::shared_ptr<const Recipe> recipe);

    double duration() const;  // of one cycle where it never ends
    // Applies to every timed action inside.
    Action eased(Ease ease) const;

    std::unique_ptr<Step> begin(const Ease& outerEase = {}) const;

private:
    std::shared_ptr<const Recipe> recipe_;
    Ease ease_;
};

namespace ease {

Ease in(float rate);   // t^rate
Ease out(float rate);  // t^(1 / rate)
float sineOut(float t);
float sineInOut(float t);
float backOut(float t);  // overshoots

}  // namespace ease

namespace act {

Action delay(double seconds);
Action call(std::function<void()> function);
Action callWithNode(std::function<void(Node&)> function);

// Instant actions run on in the same frame. Stopping the node's actions inside a call skips the rest.
Action sequence(std::vector<Action> actions);
Action parallel(std::vector<Action> actions);
Action repeat(Action action, int times);
Action forever(Action action);  // at most one cycle a frame

// The way to any other timed action: `start` sees the node when the action begins and answers the function that is
// then given the share of the way, last of all exactly 1.
using Apply = std::function<void(float share)>;
Action tween(double seconds, std::function<Apply(Node&)> start);

// Moves add up: several at once, or a setPosition in between, all count.
Action moveTo(double seconds, Vec2 position);
Action moveBy(double seconds, Vec2 offset);
Action depthTo(double seconds, float depth);
Action bezierBy(double seconds, Vec2 firstControl, Vec2 secondControl, Vec2 end);
Action scaleTo(double seconds, float scale);
Action scaleTo(double seconds, float scaleX, float scaleY);
Action rotateTo(double seconds, float degrees);  // the short way round
Action rotateBy(double seconds, float degrees);
Action fadeTo(double seconds, int opacity);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action blink(double seconds, int times);  // leaves the node as visible as it was

Action show();
Action hide();
Action place(Vec2 position);
Action removeSelf();

}  // namespace act

}  // namespace vuro
