// The steps that act on a member of the cast.

#include "engine/world/SceneManager.h"
#include "features/story/Operations.h"
#include "features/story/Speech.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"

namespace vuro::stage {

namespace {

constexpr double kBubbleLife = 4;
constexpr Color kNameColor{255, 236, 150};
constexpr int kFacingLeft = 0, kFacingRight = 4, kFacingWhenDead = 7;
constexpr int kLooping = 0, kOnce = 1, kLengthInMs = 2;
constexpr Node::Tag kBackToIdleTag = 1501;

bool standsOnMap(const BaseObject& figure) { return figure.m_ulDrawSceneType == kDrawInCutScene; }

void place(BaseObject& figure, Vec2 point) {
    standsOnMap(figure) ? figure.SetPos(int(point.x), int(point.y)) : figure.setPosition(overPicture(point));
}

void follow(const BaseObject& figure) {
    if (standsOnMap(figure)) SceneManager::getInstance().SetBindViewObject(figure.GetOid());
}

void setBody(BaseObject& figure, int body) {
    figure.mRealBodyId = body;  // or mounting and flying would bring the former one back
    figure.setBodyId(body);
}

// Getting on or off dresses the figure anew, from what it is known to own.
void wear(BaseObject& figure, const StoryActor::Shape& shape) {
    if (shape.hair && figure.mRealBodyId < ObjectRiding::kFirstCreatureBody)  // all others have their own
        figure.SetBodyPartId(OBJECTBODY_HAIR, figure.mHair = *shape.hair);
    if (shape.clothes) figure.SetBodyPartId(OBJECTBODY_CLOTHES, figure.mDress = *shape.clothes);
    if (shape.weapon) figure.SetBodyPartId(OBJECTBODY_WEAPON, figure.weaponbody = *shape.weapon);
    if (shape.weaponEff) figure.SetBodyPartId(OBJECTBODY_WEAPONEFF, *shape.weaponEff);
    if (shape.mount) figure.riding().SetMount(*shape.mount);
    if (shape.body && *shape.body != figure.mRealBodyId) setBody(figure, *shape.body);
    if (shape.dir) figure.setFaceDir(*shape.dir);
    if (shape.cl) figure.switchObjectColor(*shape.cl);
}

void play(BaseObject& figure, int action) {
    const bool falls = action == EAction_DEAD;
    if (falls) figure.riding().SetMount(0);
    figure.stopActionsByTag(kBackToIdleTag);
    figure.StartAnimation(falls ? kOnce : kLooping);
    figure.setActionId(action);
    if (falls) figure.setFaceDir(kFacingWhenDead);
}

void idleAfter(BaseObject& figure, double seconds) {
    figure.after(
        seconds, [&figure] { figure.setActionId(EAction_IDLE); }, kBackToIdleTag);
}

void walk(BaseObject& figure, Vec2 cell, bool append) {
    figure.stopActionsByTag(kBackToIdleTag);
    figure.StartAnimation(kLooping);
    figure.GotoPos(int(cell.x), int(cell.y), 0, append);
}

void runAcross(BaseObject& figure, Vec2 place, double seconds) {
    const Vec2 point = overPicture(place);
    figure.setFaceDir(point.x > figure.position().x ? kFacingRight : kFacingLeft);
    play(figure, EAction_RUN);
    figure.runAction(act::moveTo(seconds, point));
    idleAfter(figure, seconds);
}

Wait shape(StageSet&, BaseObject& figure, const StoryStep& step) {
    applyShape(figure, step);
    return step.delay;
}

Wait asynGoto(StageSet&, BaseObject& figure, const StoryStep& step) {
    if (step.xy) standsOnMap(figure) ? walk(figure, *step.xy, false) : runAcross(figure, *step.xy, step.t.value_or(0));
    return {};
}

Wait gopos(StageSet& set, BaseObject& figure, const StoryStep& step) {
    if (standsOnMap(figure) && !step.morexy.empty()) {
        for (const Vec2 cell : step.morexy) walk(figure, cell, true);
    } else {
        asynGoto(set, figure, step);
    }
    // Over a picture the story waits for the run, and as long again.
    return step.t.value_or(0) * (standsOnMap(figure) ? 1 : 2) + step.delay.value_or(0);
}

Wait say(StageSet& set, BaseObject& figure, const StoryStep& step) {
    figure.decorations().showChat(step.words, step.t.value_or(kBubbleLife));
    placeSpeech(figure, set);
    playPath(step);
    return step.delay;
}

Wait bindview(StageSet&, BaseObject& figure, const StoryStep& step) {
    follow(figure);
    return step.delay;
}

Wait remove(StageSet& set, BaseObject& figure, const StoryStep& step) {
    ObjectMng::destroyObject(&figure);
    set.forget(step.actor);
    return step.delay;
}

Wait pos(StageSet&, BaseObject& figure, const StoryStep& step) {
    if (step.xy) place(figure, *step.xy);
    return {};
}

Wait effect(StageSet&, BaseObject& figure, const StoryStep& step) {
    if (step.effId) figure.effects().addObjectEffect(*step.effId, true, step.loop);
    if (step.effIdB) figure.effects().addObjectEffect(*step.effIdB, false, step.loop);
    return step.delay;
}

// Answers how long the story waits for it.
double perform(BaseObject& figure, int action) {
    play(figure, action);
    if (action == EAction_DEAD || action == EAction_IDLE || action == EAction_RUN || action == EAction_COMBATIDLE)
        return 0;
    const double seconds = figure.GetObjectAnimationInfo(kLengthInMs) / 1000;
    idleAfter(figure, seconds);
    return seconds;
}

Wait doAction(StageSet&, BaseObject& figure, const StoryStep& step) {
    if (step.aniSpeed) figure.m_animationSpeed = *step.aniSpeed;
    if (step.dir) figure.setFaceDir(*step.dir);
    return (step.actId ? perform(figure, *step.actId) : 0) + step.delay.value_or(0);
}

constexpr Operation<BaseObject> kOperations[] = {
    {"shape", shape},   {"gopos", gopos}, {"asynGoto", asynGoto}, {"say", say},           {"bindview", bindview},
    {"remove", remove}, {"pos", pos},     {"effect", effect},     {"doAction", doAction},
};

}  // namespace

void applyShape(BaseObject& figure, const StoryActor& look) {
    wear(figure, look.shape);
    if (look.aniSpeed) figure.m_animationSpeed = *look.aniSpeed;
    if (look.body) setBody(figure, *look.body);
    if (look.dir) figure.setFaceDir(*look.dir);
    if (look.cname) figure.decorations().setObjName(*look.cname, kNameColor);
    if (look.scale) figure.setObjectScale(*look.scale);
    if (look.actId) play(figure, *look.actId);
    if (look.xy) place(figure, *look.xy);
    if (const BaseObject* me = ObjectMng::getSelfObject(); me && look.mepos && standsOnMap(figure))
        figure.SetPos(me->GetPosX(), me->GetPosY());
    if (look.bindview) follow(figure);
    if (look.cl) figure.switchObjectColor(*look.cl);
    if (look.mount) figure.riding().SetMount(*look.mount);
}

std::span<const Operation<BaseObject>> actorOperations() { return kOperations; }

}  // namespace vuro::stage
