/*
 * Plays actions on 3D, 2D and skeleton bodies and compares the events they send, hits and finished
 * loops, with the clip times. noteLoopsAndHits writes those events into heard, and takeHeard
 * returns the notes and empties them, so the next part starts afresh. Changes made from inside an
 * event, loads that finish late and turns spread over frames are covered too.
 */
#include "support/AnimationFiles.h"
#include "world/object/Figures.h"
#include "world/object/ObjectSpine.h"
#include "world/object/ObjectSurroundings.h"

namespace vuro {
namespace {

using namespace ObjectEvent;
using testing::ElementsAre;
using testing::IsEmpty;

using BodyActions = Figures;

TEST_F(BodyActions, FallBackOnTheirKin) {
    const struct {
        int body;
        ActionKey action;
        std::string_view prefix, file;
    } cases[] = {
        {kHero, EAction_MAGIC, "", "magic"},
        {kHero, EAction_ATTACK, "ride_horse_", "ride_horse_attack"},
        {kHero, EAction_RUN, "ride_none_", "idle"},
        {kBoar, EAction_action3, "", "idle"},
        {kBoar, "action3", "", "action3"},
        {kBoar, EAction_PARRY, "", "idle"},
        {kDeer, EAction_RUSH, "", "run"},
        {kDeer, EAction_MOUNTRUN, "ride_none_", "ride_horse_run"},
        {kHero, 91, "", "idle"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(BodyClips::actionOrIdle(*Object3DBodyConf::getConfig(one.body), one.action, one.prefix).path,
                  valueToString("res/res3d/body/", one.body, "/", one.file, ".c3b"));
    }
}

TEST_F(BodyActions, HitAndEndWhenTheirTimesSay) {
    noteLoopsAndHits();
    const auto object = dressed();
    const auto times = BodyClips::getActionAttackInfo(kHero, EAction_ATTACK, 0.5);
    EXPECT_DOUBLE_EQ(*times.firstHit, times.length * 16 / 30);
    // The times above are for half speed, where a clip lasts twice as long. The object still plays
    // at full speed here, so its milliseconds are length * 1000 / 2.
    EXPECT_NEAR(object->GetObjectAnimationInfo(2, EAction_ATTACK), times.length * 500, 0.01);

    object->m_animationSpeed = 0.5;
    object->StartAnimation(1);
    object->setActionId(EAction_ATTACK);
    game.wait(*times.firstHit - 0.05);
    EXPECT_THAT(heard, IsEmpty());
    game.frames(3);
    EXPECT_THAT(heard, ElementsAre("hit"));
    // Three lengths leave room for further loops; hearing just one shows that StartAnimation(1)
    // ends after a single pass.
    game.wait(3 * times.length);
    EXPECT_THAT(takeHeard(), ElementsAre("hit", "loop1"));

    object->m_iMaxLoopCount = 2;
    object->m_bPlayEndToRelease = true;
    object->setActionId(EAction_ATTACK);
    // The handle keeps the object's memory, so it can still be asked after the second loop has
    // released it from the world.
    EXPECT_TRUE(game.waitUntil([&] { return object->isDestroyed(); }));
    EXPECT_THAT(heard, ElementsAre("hit", "loop1", "hit", "loop2"));
}

TEST_F(BodyActions, TheirEventsMayChangeOrEndTheBody) {
    // Each deed runs inside the attack event, while the body is still in the middle of its own
    // update. The action must not go on to hit again afterwards.
    const std::function<void(KMBaseObject&)> deeds[] = {
        [](auto& object) { object.destroy(); },
        [](auto& object) { object.setBodyId(0); },
        [](auto& object) { object.setBodyId(9000); },
        [](auto& object) { object.setActionId(EAction_DEAD); },
        [](auto& object) { object.SetBodyInfo(kBoar, EAction_IDLE, 3); },
    };
    for (const auto& deed : deeds) {
        // Held weakly, since the first deed destroys the object.
        const Weak object = KMObject::create(kHero);
        int hits = 0;
        on<Attack>([&](KMBaseObject& self, auto&) { ++hits, deed(self); });
        object->setActionId(EAction_ATTACK);
        game.wait(3);
        EXPECT_EQ(hits, 1);
        SceneManager::ClearMapObjectByType(-1);
    }
}

TEST_F(BodyActions, AStoppedFigureStaysStillThroughLoadsUntilItIsStarted) {
    noteLoopsAndHits();
    const auto object = dressed(1, ELoadAni_Async);
    object->setActionId(EAction_ATTACK);
    // Stopped while the model may still be loading: neither the arrival of the model nor that of
    // the wings may start the action.
    object->StopAnimation();
    game.wait(2);
    object->SetBodyPartId(OBJECTBODY_WING1, kWings);
    game.wait(2);
    EXPECT_EQ(look(object), "1(weapon:3000 hair:5000 wing2:700)");
    EXPECT_THAT(heard, IsEmpty());

    object->StartAnimation(0);
    game.wait(3);
    // A count of 0 sets no end, so a second loop is heard, unlike with 1.
    EXPECT_THAT(heard, testing::Contains("loop2"));
}

TEST_F(BodyActions, AFigureTurnsTheShortWayInFiveSteps) {
    const auto object = dressed();
    // The first angle is on the model at once, without a turn.
    object->setFaceAngle(350);
    const PartSprite& model = *object->body3D()->mSprite3D();
    EXPECT_EQ(model.getRotationY(), 350);
    game.frames();
    object->setFaceAngle(10);
    EXPECT_FLOAT_EQ(model.getRotationY(), 354);
    // From 350 to 10 the short way is 20 degrees, so each of five steps adds 4: 354 came with the
    // call, then 358 up to 370. The angle stays at 370 and is not brought back to 10.
    for (const float angle : {358.f, 362.f, 366.f, 370.f, 370.f}) {
        game.frames();
        EXPECT_FLOAT_EQ(model.getRotationY(), angle);
    }
    object->setFaceDir(1);
    game.frames(6);
    EXPECT_FLOAT_EQ(model.getRotationY(), -45);
}

TEST_F(BodyActions, AWalkerTakesThePointLightWhereItStands) {
    objectSurroundings().getActivePointLightMask = [](Vec2 place) { return place.x > centerOfCell(104) ? 32u : 0u; };
    const auto object = dressed(1, ELoadAni_Async);
    object->mLightCanEffect = true;
    game.frames(5);
    const PartSprite& weapon = *object->body3D()->partSprite(OBJECTBODY_WEAPON);
    EXPECT_EQ(weapon.getLightMask(), 15u);
    object->GotoPos(110, 100);
    game.wait(1);
    // The light's bit joins those already there: 15 + 32 = 47. It is read from the weapon to show
    // that parts get the mask as well as the body.
    EXPECT_EQ(weapon.getLightMask(), 47u);
}

TEST_F(BodyActions, ASkeletonCountsItsLoopsAndHits) {
    // The atlas names s.png but the picture is provided as s.a16, so the loader has to look under
    // that ending too.
    provideFile("t/s.a16", Image(4, 4, kWhite).toPng());
    provideFile("t/s.atlas", R"({"image": "s.png", "regions": {"dot": [0, 0, 4, 4]}})");
    provideFile("t/s.json", R"({"bones": [{"name": "a", "image": "dot"}], "animations": {
        "action5": {"duration": 0.5, "events": [[0.1, "step"], [0.2, "attack"]]}, "wave": {"duration": 0.4}}})");
    noteLoopsAndHits();
    const auto object = BaseObject::createObject("ObjectSpine");
    ObjectSpine& body = *object->bodySpine();
    EXPECT_EQ(ObjectSpine::getActionName(90), "action40");
    EXPECT_EQ(ObjectSpine::getActionName(91), "animation");
    const auto* skeleton = body.createBoneSprite("t/s.json", "t/s.atlas", 1);
    EXPECT_TRUE(skeleton && object->mShadowSprite());
    // The same files give back the same skeleton, and only the shadow follows the last argument.
    EXPECT_EQ(body.createBoneSprite("t/s.json", "t/s.atlas", 0), skeleton);
    EXPECT_FALSE(object->mShadowSprite());

    object->m_iMaxLoopCount = 3;
    object->setActionId(EAction_action5);
    game.wait(3);
    // Only the "attack" event counts as a hit; "step" is passed over. Three loops of 0.5 seconds
    // end well within the wait.
    EXPECT_THAT(takeHeard(), ElementsAre("hit", "loop1", "hit", "loop2", "hit", "loop3"));

    object->m_iMaxLoopCount = 0;
    object->setCustomAction("wave");
    on<AnimationLoop>([&](auto&, const AnimationLoop& loop) {
        // Removes the skeleton from inside its own loop event. Without a limit, 3 seconds would
        // hold seven loops of 0.4, but none may follow the second.
        if (loop.loopCount == 2) body.createBoneSprite("t/neither.txt", "t/s.atlas");
    });
    game.wait(3);
    EXPECT_THAT(heard, ElementsAre("loop1", "loop2"));
    EXPECT_EQ(object->bodyNode().childCount(), 0u);
}

}  // namespace
}  // namespace vuro
