/*
 * Puts a frame animation on a node as a child under one fixed tag, looping or played once. Both
 * public functions go through `setTargetAnimate`, which removes, adjusts or loads; `show` builds
 * the mark when the load arrives. `awaitedLoads` ties a node to its newest request, so an
 * overtaken load is ignored.
 */
#include "ui/effects/TargetAnimate.h"

#include <map>

#include "engine/anim/KMAnimation.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

class Mark final : public Sprite {
public:
    std::string mAnimationPath;
};

// The one load that counts for each node, by creation id.
std::map<int64_t, int64_t> awaitedLoads;

void place(Node& mark, const TargetAnimateOptions& options) {
    mark.setOrder(options.locZOrder);
    mark.setPosition(options.x, options.y);
    mark.setScale(options.xScale, options.yScale);
}

void show(Node& node, const std::string& path, const Action& play, const TargetAnimateOptions& options, bool once) {
    std::vector<Action> steps{act::delay(std::max(options.delay1, 0.)), play, act::delay(std::max(options.delay2, 0.))};
    // The looping form doesn't call `pfnCallback`.
    if (once && options.pfnCallback) steps.push_back(act::call(options.pfnCallback));
    const Action cycle = act::sequence(std::move(steps));

    node.removeChild(kTargetAnimateTag);
    Mark& mark = *node.add(make<Mark>(), options.locZOrder, kTargetAnimateTag);
    mark.mAnimationPath = path;
    place(mark, options);
    mark.runAction(once ? cycle : act::forever(cycle));
}

void setTargetAnimate(Node* node, std::string_view path, bool remove, const TargetAnimateOptions& options, bool once) {
    // A removal needs no path. An ignored call leaves a pending load in force.
    if (!node || (!remove && (path.empty() || !Files::exists(path)))) return;
    const int64_t nodeId = node->geti64CreateId();
    // Cancels a load still under way. Without this, its arrival would undo a removal or replace a
    // mark that was only adjusted.
    awaitedLoads.erase(nodeId);
    if (remove) return node->removeChild(kTargetAnimateTag);

    const std::string file = Files::normalized(path);
    if (Mark* mark = node->child<Mark>(kTargetAnimateTag); mark && mark->mAnimationPath == file) {
        return place(*mark, options);
    }
    // If request 41 is followed by 42 for the same node, the result of 41 no longer matches and is
    // dropped.
    const int64_t load = awaitedLoads[nodeId] = DRNodeManager::getNumberKey();
    KMResourceManager::loadPG2Animation(file, [=, target = Weak(node)](const std::optional<KMAnimation>& animation) {
        const auto awaited = awaitedLoads.find(nodeId);
        if (awaited == awaitedLoads.end() || awaited->second != load) return;
        // Erased before the node is checked, so a node that has gone leaves no entry once its load
        // reports.
        awaitedLoads.erase(awaited);
        if (target && animation) show(*target, file, animation->createAnimateAction(), options, once);
    });
}

}  // namespace

void asyncSetTargetAnimate(Node* node, std::string_view path, bool remove, const TargetAnimateOptions& options) {
    setTargetAnimate(node, path, remove, options, false);
}

void asyncSetTargetAnimateOnce(Node* node, std::string_view path, bool remove, const TargetAnimateOptions& options) {
    setTargetAnimate(node, path, remove, options, true);
}

}  // namespace vuro
