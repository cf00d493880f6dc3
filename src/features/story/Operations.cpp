#include "features/story/Operations.h"

#include "base/Find.h"
#include "base/Log.h"
#include "core/audio/AudioMananger.h"
#include "network/NetSend.h"
#include "world/object/BaseObject.h"

namespace vuro::stage {

namespace {

Wait nothing(StageSet&, Node&, const StoryStep&) { return {}; }
Wait delay(StageSet&, Node&, const StoryStep& step) { return step.delay; }

Wait resetpos(StageSet&, Node&, const StoryStep& step) {
    if (step.mapid && step.xy) askForPlace(*step.mapid, *step.xy);
    cclog("resetpos" + std::string(39, '='));
    return step.delay;
}

Wait addActor(StageSet& set, Node&, const StoryStep& step) {
    StoryActor actor = step;
    actor.showTime.reset();
    set.addActor(step.name, actor);
    return step.delay;
}

template <bool Up>
Wait fly(StageSet& set, Node&, const StoryStep& step) {
    set.setFlying(Up);
    return step.delay;
}

Wait music(StageSet&, Node&, const StoryStep& step) {
    if (step.path.empty()) return {};
    AudioMananger::getInstance().playMusic(step.path);
    return step.delay;
}

Wait sound(StageSet&, Node&, const StoryStep& step) {
    if (step.path.empty()) return {};
    AudioMananger::getInstance().playEffect(step.path);
    return step.delay;
}

Wait aside(StageSet&, Node&, const StoryStep& step) {
    playPath(step);
    return step.delay;
}

Wait playVideo(StageSet& set, Node&, const StoryStep& step) {
    if (!step.path.empty()) set.playVideo(step);
    return {};
}

constexpr Operation<Node> kOperations[] = {
    {"start", nothing},     {"light", nothing},     {"camera", nothing},  {"delay", delay},
    {"resetpos", resetpos}, {"addActor", addActor}, {"flyup", fly<true>}, {"flydown", fly<false>},
    {"music", music},       {"sound", sound},       {"aside", aside},     {"playVideo", playVideo},
};

template <class Target>
const Operation<Target>* named(std::span<const Operation<Target>> operations, std::string_view name) {
    return findEntry(operations, name, &Operation<Target>::name);
}

}  // namespace

void askForPlace(int mapId, Vec2 cell) {
    NetSendScript("L_C2S_M_1007", Value::table({{"mapindex", mapId}, {"x", int(cell.x)}, {"y", int(cell.y)}}));
}

void playPath(const StoryStep& step) {
    if (step.path.empty()) return;
    AudioMananger::getInstance().playMusic(step.path);
    AudioMananger::getInstance().playEffect(step.path);
}

Wait runAction(StageSet& set, const StoryStep& step) {
    Node* const node = set.find(step.actor);
    const auto* onActor = named(actorOperations(), step.action);
    if (!node || (onActor && !BaseObject::of(node))) {
        cclogf("stage.runAction actor(%s) is nil", step.actor.c_str());
        return {};
    }
    if (onActor) return onActor->run(set, *BaseObject::of(node), step);
    if (const auto* operation = named(pictureOperations(), step.action)) return operation->run(set, *node, step);
    if (const auto* operation = named<Node>(kOperations, step.action)) return operation->run(set, *node, step);
    cclogf("===========stage.runAction action( %s ) is nil============", step.action.c_str());
    return {};
}

}  // namespace vuro::stage
