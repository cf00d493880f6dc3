/*
 * Runs the actions and updates of nodes. Starting an action or switching updates on puts a node
 * that is in the scene on one shared list. Once a frame that list is walked: a node steps its
 * actions, then its update, and drops off when neither is left. beginFrame() has to raise the
 * frame number before advanceNodes(), or actions started since the last raise don't step.
 */
#include <algorithm>
#include <utility>

#include "engine/scene/NodeParts.h"
#include "engine/scene/Stage.h"

namespace vuro {

namespace {

uint64_t currentFrame = 0;
Node::ActionId lastActionId = 0;

// The nodes in the scene that have something to do each frame.
std::vector<Weak<Node>>& busyNodes() {
    static auto* const nodes = new std::vector<Weak<Node>>;
    return *nodes;
}

// Their captures are released only once the list is in order again.
template <class Actions, class Test>
void stopWhere(Actions& actions, Test test) {
    Actions ended;
    for (const auto& running : actions) {
        if (!test(*running)) continue;
        // The mark also tells advance(), which walks a copy of the list, to skip this action.
        running->stopped = true;
        ended.push_back(running);
    }
    std::erase_if(actions, [](const auto& running) { return running->stopped; });
}

}  // namespace

void Stage::beginFrame() { ++currentFrame; }

uint64_t Stage::frame() { return currentFrame; }

void Stage::advanceNodes(double delta) {
    auto& nodes = busyNodes();
    // The count is fixed first: nodes enlisted during the walk are appended and wait for the next
    // frame.
    for (size_t i = 0, count = nodes.size(); i < count; ++i) {
        Node* node = nodes[i];
        if (!node || node->advance(delta)) continue;
        node->enlisted_ = false;
        nodes[i] = nullptr;
    }
    std::erase(nodes, nullptr);
}

void Node::enlist() {
    // Outside the scene the flag stays untouched; inside, it keeps a node from being listed twice.
    if (inScene_ && !std::exchange(enlisted_, true)) busyNodes().emplace_back(this);
}

bool Node::advance(double delta) {
    for (const Node* above = this; above; above = above->parent_) delta *= above->look_.timeScale;
    // A copy, since a step may start or stop actions. One started in this frame waits, as its
    // startFrame isn't below currentFrame.
    for (const auto& running : std::vector(actions_)) {
        if (inScene_ && !running->stopped && running->startFrame < currentFrame) advanceAction(*running, delta);
    }
    if (inScene_ && updating_) guarded("a node's update", [&] { update(delta); });
    return inScene_ && (updating_ || !actions_.empty());
}

void Node::advanceAction(Running& running, double delta) {
    // Stays false when the step finishes or is cut short, so either way the action is stopped.
    bool goesOn = false;
    guarded("an action", [&] { goesOn = !running.step->advance({*this, running.stopped}, delta); });
    if (!goesOn) stopAction(running.id);
}

void Node::setUpdating(bool on) {
    updating_ = on;
    if (on) enlist();
}

Node::ActionId Node::runAction(const Action& action, Tag tag) {
    actions_.push_back(std::make_shared<Running>(Running{++lastActionId, tag, currentFrame, action.begin()}));
    enlist();
    return lastActionId;
}

Node::ActionId Node::runActionNow(const Action& action, Tag tag) {
    runAction(action, tag);
    // Held here because the step may end the action and take it off the list.
    const auto running = actions_.back();
    advanceAction(*running, 0);
    return running->id;
}

Node::ActionId Node::after(double seconds, std::function<void()> call, Tag tag) {
    return runAction(act::sequence({act::delay(seconds), act::call(std::move(call))}), tag);
}

void Node::stopAction(ActionId id) {
    stopWhere(actions_, [id](const Running& running) { return running.id == id; });
}

void Node::stopActionsByTag(Tag tag) {
    stopWhere(actions_, [tag](const Running& running) { return running.tag == tag; });
}

void Node::stopAllActions() {
    stopWhere(actions_, [](const Running&) { return true; });
}

bool Node::hasActionWithTag(Tag tag) const { return std::ranges::count(actions_, tag, &Running::tag) > 0; }

bool Node::hasActions() const { return !actions_.empty(); }

}  // namespace vuro
