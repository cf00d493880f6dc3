#include "world/anim/ApgData.h"

#include <algorithm>

#include "base/Log.h"

namespace vuro {
namespace {

std::optional<std::vector<ApgFrame>> loadFrames(AnimationRequest request) {
    const std::string path = apgFileOf(request);
    if (auto frames = path.empty() ? std::nullopt : KMResourceManager::getApgFrames(path)) return frames;
    if (!isFigureType(request.type) || request.type == g_OBJECT_NPC) {
        cclogex("no res, id=", request.id, " type=", request.type, " status=", request.status, " will be return ");
        return std::nullopt;
    }
    request.id = 1;
    return KMResourceManager::getApgFrames(apgFileOf(request));
}

}  // namespace

std::string_view getApgPath(int type) { return getPg2Path(type); }

std::string apgFileOf(const AnimationRequest& request) {
    const std::string_view root = getApgPath(request.type);
    if (root.empty()) return {};
    if (!isFigureType(request.type)) return valueToString(root, "/", request.id, ".apg");
    const int status = request.type == g_OBJECT_NPC ? g_OBJECTSTATUS_ATTACKIDLE * 10 : request.status;
    return valueToString(root, "/", request.id, "/", status, "/", request.fileDirection(), ".apg");
}

AnimationResult ApgCreate(const AnimationRequest& request, ApgMode mode, const AnimationCallbacks& callbacks) {
    const auto frames = loadFrames(request);
    if (!frames) return {};
    const int count = int(frames->size());
    const int attack = int(std::ranges::find(*frames, true, &ApgFrame::attack) - frames->begin());
    const int first = mode == ApgMode::FromAttack ? std::max(attack - 1, 0) : 0;
    const int end = mode == ApgMode::BeforeAttack ? attack : count;

    AnimationResult result{.totalUnits = count};
    std::vector<Action> steps;
    const auto addCall = [&](const std::function<void()>& callback) {
        if (callback) steps.push_back(act::call(callback));
    };
    if (mode != ApgMode::FromAttack) addCall(callbacks.onStart);
    for (int index = first; index < end; ++index) {
        const ApgFrame& frame = (*frames)[index];
        steps.push_back(act::animate({frame.picture}, frame.seconds));
        result.totalTime += frame.seconds;
        if (attack > 0 && index <= attack && mode == ApgMode::Whole) result.attackTime += frame.seconds;
        if (attack > 0 && index == attack) addCall(callbacks.onAttack);
    }
    addCall(callbacks.onEnd);
    result.action = act::sequence(std::move(steps));
    return result;
}

}  // namespace vuro
