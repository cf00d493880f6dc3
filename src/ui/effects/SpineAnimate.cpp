/*
 * Wraps a skeletal animation in an action of three steps: put the skeleton on the target and start
 * it, wait, put it to rest. `createAnimateWithId` fills the parameters from a table row and
 * `createAnimate` builds the action. A stopped action doesn't reach its last step, so each
 * skeleton is also listed in `mAnimateActions`, and a timer removes those whose action is gone.
 */
#include "ui/effects/SpineAnimate.h"

#include "config/world/effects/SpineAnimateConf.h"
#include "core/KMTimer.h"

namespace vuro::SpineAnimate {
namespace {

constexpr double kCheckPeriod = 0.1, kEndless = 1e9;

// `act` expires with the last owner of the action's shared handle; `spine` keeps the skeleton
// alive until the timer has taken it off its parent.
struct Watched {
    std::weak_ptr<const void> act;
    Ref<KMAnimationSpine> spine;
};

std::vector<Watched>& mAnimateActions() {
    // Allocated once and never destroyed, so the list doesn't release its skeletons while statics
    // are torn down at exit.
    static auto& entries = *new std::vector<Watched>;
    return entries;
}

int64_t mAnimateIncKey = 1;

template <class Number>
Number factor(Number given) {
    return given > 0 ? given : 1;
}

double lengthOf(const Parameters& parameters) {
    if (parameters.totalDuration > 0) return parameters.totalDuration;
    // With a duration of 2 and speed 2 a play takes 1 second, so three plays last 3. Endless play
    // gets `kEndless` seconds on top, as the delay step takes a number.
    const double once = parameters.duration / factor(parameters.aniSpeed);
    return parameters.loopNum <= 0 ? once + kEndless : once * parameters.loopNum;
}

// This is also the state between runs: once detached, the skeleton can be added to a target again
// by the next run.
void rest(KMAnimationSpine& skeleton) {
    skeleton.setVisible(false);
    skeleton.pause();
    if (skeleton.parent()) skeleton.detach();
}

}  // namespace

std::optional<Animate> createAnimateWithId(int64_t id, const Variation& variation) {
    const SpineRow* row = SpineAnimateConf::getInfo(id, variation.faceDir);
    if (!row) return std::nullopt;
    // The outer `factor` covers a row speed of 0 as well. Row speed 1.5 and variation 2 give 3, so
    // an attack time of 0.9 becomes 0.3 below.
    const double speed = factor(row->speed * factor(variation.speed));
    const auto action = createAnimate({.jsonPath = std::string(row->jsonPath),
                                       .atlasPath = std::string(row->atlasPath),
                                       .actionName = std::string(row->actionName),
                                       .duration = row->duration,
                                       .rotation = row->rotation,
                                       .pos = row->offset,
                                       .aniSpeed = speed,
                                       .aniScale = row->scale * factor(variation.scale),
                                       .loopNum = variation.loops});
    if (!action) return std::nullopt;
    Animate animate{*action, row->duration / speed};
    for (const double time : row->attackTime) animate.attackTimes.push_back(time / speed);
    return animate;
}

std::optional<Action> createAnimate(const Parameters& parameters) {
    if (parameters.actionName.empty() || parameters.duration <= 0) return std::nullopt;
    const Ref<KMAnimationSpine> skeleton = createSpine(parameters.jsonPath, parameters.atlasPath);
    if (!skeleton) return std::nullopt;

    const int64_t id = mAnimateIncKey++;
    skeleton->setName(parameters.name.empty() ? valueToString("SpineSpriteAnimate", id) : parameters.name);
    skeleton->setScale(factor(parameters.aniScale));
    skeleton->setPosition(parameters.pos * factor(parameters.aniScale));
    skeleton->setRotation(parameters.rotation);
    setSpineSpriteSpeed(*skeleton, parameters.aniSpeed);
    rest(*skeleton);

    // Only the action's steps hold this, so it ends with the last copy and the last run of the action.
    const auto held = std::make_shared<const Ref<KMAnimationSpine>>(skeleton);
    // The list gets only a weak reference to `held`. The step lambdas below take copies, which own
    // it once this function has returned.
    addCheckAction(held, skeleton);
    // `rest` has paused and hidden the skeleton, so each run has to set the plays again, resume it
    // and show it.
    const auto appear = [held, name = parameters.actionName, plays = parameters.loopNum](Node& target) {
        KMAnimationSpine& shown = *target.add(*held);
        setSpineSpriteActionInfo(shown, name, plays);
        shown.resume();
        shown.setVisible(true);
    };
    return act::sequence(
        {act::callWithNode(appear), act::delay(lengthOf(parameters)), act::call([held] { rest(**held); })});
}

Ref<KMAnimationSpine> createSpine(std::string_view path, std::string_view atlasPath) {
    // The extension may stand anywhere in the path. A path with neither gives null, and
    // `createAnimate` then returns nothing.
    if (path.find(".json") != path.npos) return KMAnimationSpine::createWithJsonFile(path, atlasPath);
    if (path.find(".skel") != path.npos) return KMAnimationSpine::createWithBinaryFile(path, atlasPath);
    return nullptr;
}

void setSpineSpriteActionInfo(KMAnimationSpine& skeleton, std::string_view name, int plays) {
    if (name.empty() || !skeleton.setAnimation(name, plays <= 0)) return;
    // Setting the animation counts as the first play, so 3 plays queue 2 more. For endless play
    // the loop flag does the work and nothing is queued.
    for (int play = 1; play < plays; ++play) skeleton.addAnimation(name, false);
}

void setSpineSpriteSpeed(KMAnimationSpine& skeleton, double speed) { skeleton.setSpeed(factor(speed)); }

void addCheckAction(std::weak_ptr<const void> action, Ref<KMAnimationSpine> skeleton) {
    if (!skeleton) return;
    mAnimateActions().push_back({std::move(action), std::move(skeleton)});
    // Started with each entry, because `onTimerCheckActions` kills the timer once the list is
    // empty.
    KMTimer::startTimer(mCheckTimerKey, kCheckPeriod, onTimerCheckActions);
}

void onTimerCheckActions() {
    std::erase_if(mAnimateActions(), [](const Watched& entry) {
        // Any surviving copy of the action keeps the entry, and the skeleton stays where it is
        // until that copy goes.
        if (!entry.act.expired()) return false;
        entry.spine->remove();
        return true;
    });
    if (mAnimateActions().empty()) KMTimer::killTimer(mCheckTimerKey);
}

}  // namespace vuro::SpineAnimate
