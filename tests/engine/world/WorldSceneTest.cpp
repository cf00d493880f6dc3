/*
 * Checks the scene around the map objects: lookup and drawing order, who hears of a touch, where
 * the view stands, what a new map replaces, and how animated bodies and bound effects behave.
 * Tests place boxes by map pixel and convert each touch with scene.toWorld, so a touch meets its
 * object wherever the view is and at whatever scale. Listeners write words into heard, and
 * takeHeard empties it between steps, so each comparison covers one step and shows the order
 * between object and scene.
 */
#include "support/AnimationFiles.h"
#include "support/MapScene.h"

namespace vuro {
namespace {

using namespace ObjectEvent;
using testing::ElementsAre;
using testing::IsEmpty;
using Kind = InputEvent::Kind;

// The fixture provides files for the first two ids only, so creating kMissing has to fail.
constexpr int kBox = 777001, kSwing = 777002, kMissing = 777003;
constexpr int kAllTouches = EMessageObjectTouchObject | EMessageObjectTouchBeganObject |
                            EMessageObjectTouchMovedObject | EMessageObjectTouchCancelledObject;
constexpr Vec2 kMiddle = centerOf({100, 100});

class WorldScene : public MapScene {
protected:
    // A box is a single frame of 40 by 60 pixels. The swing has three frames of 0.1 seconds, with
    // its hit on the middle one.
    WorldScene() {
        provideFile("resdata/effect/box.png", Image(40, 60, kWhite).toPng());
        provideFile("resdata/effect/777001.pg2",
                    R"({"image": "box.png", "size": [40, 60], "delay": 0.1, "frames": [{"rect": [0, 0, 40, 60]}]})");
        provideAnimation("resdata/effect/777002.pg2", ".!.");
    }

    static Ref<KMBaseObject> box(Vec2 place, int notices = kAllTouches) {
        const auto object = KMObject::create(kBox);
        object->SetPixelPos(place);
        object->AddNotifyObjMsg(notices);
        return object;
    }
    void finger(Kind phase, Vec2 mapPixel) {
        // The frame after each phase lets it be handled before the next one comes. Without it,
        // phases would share a frame.
        Hands::finger(phase, scene.toWorld(mapPixel));
        game.frames();
    }
    void noteTouches() {
        note<TouchBegan>("began"), note<TouchObject>("tap"), note<TouchCancelled>("cancelled");
        on<TouchMoved>([this](auto&, auto& move) { heard.push_back(move.longTouch ? "long" : "moved"); });
        // The number behind the word is the phase: 0 began, 1 moved, 2 ended, 3 cancelled.
        SceneManager::registerSceneNotify<SceneEvent::TouchScreen>("test", [this](auto& touch) {
            heard.push_back(valueToString(touch.onObject ? "object" : "ground", static_cast<int>(touch.phase)));
        });
    }
};

TEST_F(WorldScene, FindsTheLatestLivingObjectOfAnId) {
    const auto older = KMBaseObject::create(), newer = KMBaseObject::createUIObject();
    EXPECT_NE(older->GetOid(), newer->GetOid());
    // Two living objects may share an id. The later one answers, and once it is destroyed the
    // older one is found again.
    older->SetOid(5), newer->SetOid(5);
    EXPECT_EQ(KMBaseObject::getObject(5), newer.get());
    newer->destroy();
    EXPECT_EQ(KMBaseObject::getObject(5), older.get());
    // The reference still keeps the destroyed object's memory, so its key can be read, but the
    // lookup no longer knows it.
    EXPECT_FALSE(KMBaseObject::getObjectByKey(newer->GetCreateOrderId()));
    // 0 means no id, so nothing is found under it even when an object has it.
    older->SetOid(0);
    EXPECT_FALSE(KMBaseObject::getObject(0) || KMBaseObject::getObject(5));

    EXPECT_FALSE(KMObject::create(kMissing));
    EXPECT_THAT(DRObjectManager::getInstance().getAllBaseObjectList(), ElementsAre(older.get()));
}

TEST_F(WorldScene, DrawsLowerThenRighterObjectsLaterWithinTheirBand) {
    // y grows upwards, so high stands behind the others and is drawn before them. At equal y the
    // one further right comes later. sky and mark are placed so that y alone would put them at the
    // opposite ends.
    const auto sky = box({100, 3000}), right = box({108, 100}), left = box({100, 100}), high = box({100, 110});
    const auto mark = box({3000, 0});
    sky->SetBaseDeep(KMZ_SKY_ZORDER);
    mark->SetBaseDeep(KMZ_SHADOW_DEFZORDER);
    const auto drawn = [] { return DRObjectManager::getInstance().getAllBaseObjectList(); };
    EXPECT_THAT(drawn(), ElementsAre(mark.get(), high.get(), left.get(), right.get(), sky.get()));

    // Cell (6, 1) has its centre at pixel (104, 24), below the two others, so the walker must move
    // to the front of them.
    high->GotoPos(6, 1);
    game.wait(1);
    // With this off, a new place doesn't change the drawing order: at y 0 left would otherwise
    // come after high.
    left->m_position2DZ = false;
    left->SetPixelPos(100, 0);
    EXPECT_THAT(drawn(), ElementsAre(mark.get(), left.get(), right.get(), high.get(), sky.get()));
}

TEST_F(WorldScene, TellsTheObjectOfATouchBeforeTheScene) {
    noteTouches();
    const auto object = box(kMiddle);
    game.touch(scene.toWorld(kMiddle));
    EXPECT_THAT(takeHeard(), ElementsAre("began", "object0", "tap", "object2"));
    game.touch(scene.toWorld(kMiddle + Vec2(100, 0)));
    EXPECT_THAT(takeHeard(), ElementsAre("ground0", "ground2"));

    finger(Kind::TouchBegan, kMiddle);
    game.wait(0.6);
    // The touch stays with the object it began on. The scene goes on hearing object, though the
    // finger is over the ground by now, and the release there cancels instead of tapping.
    finger(Kind::TouchMoved, kMiddle + Vec2(100, 0));
    finger(Kind::TouchEnded, kMiddle + Vec2(100, 0));
    EXPECT_THAT(takeHeard(), ElementsAre("began", "object0", "long", "object1", "cancelled", "object2"));

    finger(Kind::TouchBegan, kMiddle);
    // A fight that starts under a resting finger cancels the touch at once. The release and the
    // whole touch after it are then told to nobody.
    SceneManager::SetInFight(true);
    finger(Kind::TouchEnded, kMiddle);
    game.touch(scene.toWorld(kMiddle));
    EXPECT_THAT(takeHeard(), ElementsAre("began", "object0", "cancelled", "object3"));
    SceneManager::SetInFight(false);

    // The object may vanish in its own first event. It then gets no tap, but the scene still hears
    // the touch to its end.
    on<TouchBegan>([](KMBaseObject& touched, auto&) { touched.destroy(); });
    game.touch(scene.toWorld(kMiddle));
    EXPECT_THAT(takeHeard(), ElementsAre("began", "object0", "object2"));
}

TEST_F(WorldScene, TouchesTheTopmostThatIsShownAndListens) {
    // The lower an object stands, the further in front it is, so fighter, hidden and deaf all lie
    // before front. Each is passed over for its own reason: not drawn outside a fight, not
    // visible, not listening.
    const auto back = box(kMiddle + Vec2(0, 4)), front = box(kMiddle + Vec2(0, 3));
    const auto deaf = box(kMiddle + Vec2(0, 2), 0), hidden = box(kMiddle + Vec2(0, 1)), fighter = box(kMiddle);
    hidden->setVisible(false);
    fighter->m_ulDrawSceneType = kDrawInFight;
    std::vector<KMBaseObject*> tapped;
    on<TouchObject>([&](KMBaseObject& object, auto&) { tapped.push_back(&object); });

    scene.setScale(0.7f);
    game.frames();
    // The box reaches 20 map pixels to each side, so 18 hits and 22 misses. If the scale were left
    // out, 22 * 0.7 = 15.4 would count as a hit.
    game.touch(scene.toWorld(kMiddle + Vec2(18, 0)));
    game.touch(scene.toWorld(kMiddle + Vec2(22, 0)));
    EXPECT_THAT(tapped, ElementsAre(front.get()));
    // Listening matters for the choice of a target only. A check that skips it finds the deaf box
    // too.
    EXPECT_TRUE(deaf->IsPointOnObject(kMiddle, EClkCheck_SkipRegMsg));
}

TEST_F(WorldScene, ASecondFingerCancelsTheTap) {
    noteTouches();
    size_t mostFingers = 0;
    SceneManager::SetTouchesType(2);
    SceneManager::registerSceneNotify<SceneEvent::TouchesScreen>(
        "test", [&](auto& event) { mostFingers = std::max(mostFingers, event.touches.size()); });
    // All four fingers go down before the first is lifted, with no frame between. Three at most
    // are passed on.
    for (const Kind phase : {Kind::TouchBegan, Kind::TouchEnded}) {
        for (int number = 0; number < 4; ++number) Director::inject({phase, {100, 100}, number});
    }
    game.frames();
    // The second finger turns the first one's touch into a cancelled one, and the others add
    // nothing for listeners of single touches. The next lone touch works as usual.
    EXPECT_THAT(takeHeard(), ElementsAre("ground0", "ground3"));
    EXPECT_EQ(mostFingers, 3u);
    game.touch({100, 100});
    EXPECT_THAT(takeHeard(), ElementsAre("ground0", "ground2"));
}

TEST_F(WorldScene, WalksTheControlledObjectOnlyWhenNobodyElseListens) {
    const auto object = box(kMiddle);
    scene.SetControlObject(object->GetOid());
    scene.m_bTouchMoveObject = true;
    const auto tapWalks = [&] {
        // The walk of the previous tap has to end first, or its target of 120 would answer for
        // this tap.
        object->StopMove();
        game.touch(scene.toWorld(centerOf({120, 110})));
        return object->GetGotoTargetCellX() == 120;
    };
    EXPECT_TRUE(tapWalks());
    scene.m_ulNotControlMove = 1;
    EXPECT_FALSE(tapWalks());
    scene.m_ulNotControlMove = 0;
    // A listener for touches of the scene is enough to take the tap over, and the object then
    // stays where it is.
    noteTouches();
    EXPECT_FALSE(tapWalks());
}

TEST_F(WorldScene, TheViewFollowsItsObjectInsideTheMap) {
    const auto object = box({1000, 1000});
    scene.SetBindViewObject(object->GetOid());
    object->GotoPos(100, 100);
    game.frames(5);
    // The window is 1280 by 720, so the object is held at the middle across and 50 pixels below
    // the middle in height.
    EXPECT_LT((scene.toWorld(object->position()) - Vec2(640, 310)).length(), 1);
    // In the upper left corner the view stops at the edges of the map, 3200 pixels high: x stays 0
    // and y is 3200 - 720 = 2480.
    object->SetPixelPos(10, 3190);
    EXPECT_EQ(scene.viewRect(), Rect(0, 3200 - 720, 1280, 720));
    // Half the scale shows twice as much, so the same limit now gives 3200 - 1440 = 1760.
    scene.setScale(0.5f);
    game.frames();
    EXPECT_EQ(scene.viewRect(), Rect(0, 3200 - 1440, 2560, 1440));

    object->destroy();
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), 0);
    // Twenty cells are 320 pixels, less than the window, so there is nothing to scroll and the
    // view rests on the middle, 160.
    showField({}, 20);
    EXPECT_EQ(scene.GetLastViewPos(), Vec2(160, 160));
}

TEST_F(WorldScene, ANewMapReplacesTheAnimationsAndADamagedOneNothing) {
    SceneManager::registerSceneNotify<SceneEvent::AfterCreateMapAni>(
        "test", [this](auto& made) { heard.push_back(made.animation.animateName); });
    const auto visitor = box(kMiddle);
    visitor->m_iObjType = EObjectType_Npc;
    const MapFile map{.size = {320, 320}, .blocks = {20, 20}, .animations = {{"fire", "resdata/effect/777001.pg2"}}};
    scene.showMap(map, {});
    // Showing the map twice creates its animation twice, but the count at the end proves that the
    // first one was removed.
    scene.showMap(map, {});
    EXPECT_THAT(heard, ElementsAre("fire", "fire"));

    provideFile("map/bad.map", "?");
    game.expectErrors(1);
    // A file that can't be read is refused before anything changes, so the old width of 320 still
    // holds.
    EXPECT_FALSE(scene.loadMap("map/bad.map", 1, 1));
    EXPECT_EQ(SceneManager::GetMapWidth(), 320);
    // The types are bits of a mask, and an object goes if its own is among them. The map's
    // animation is none of these and is the one left over.
    SceneManager::ClearMapObjectByType(EObjectType_Npc | EObjectType_Player);
    EXPECT_TRUE(visitor->isDestroyed());
    EXPECT_EQ(DRObjectManager::getInstance().getAllBaseObjectList().size(), 1u);
}

TEST_F(WorldScene, FrameBodiesLoopHoldOrGo) {
    noteLoopsAndHits();
    const auto object = KMObject::create(kSwing);
    // One round takes 0.3 seconds, so 0.65 covers two rounds and ends shortly before the third hit
    // at 0.7.
    game.wait(0.65);
    EXPECT_THAT(takeHeard(), ElementsAre("hit", "loop1", "hit", "loop2"));
    EXPECT_NEAR(object->GetAnimationInfo(2, EAction_IDLE), 300, 0.01);

    // A count of 1 plays a single round and then holds the last frame, index 2.
    object->StartAnimation(1);
    game.wait(1);
    EXPECT_THAT(takeHeard(), ElementsAre("hit", "loop1"));
    EXPECT_EQ(shownFrame(*static_cast<Sprite*>(object->GetBodyPart(0))), 2);

    // Double speed shortens the round to 0.15 seconds, so it is over within the wait. The third
    // argument then destroys the object.
    object->m_animationSpeed = 2;
    object->StartAnimation(1, 0, true);
    game.wait(0.2);
    EXPECT_TRUE(object->isDestroyed());
}

TEST_F(WorldScene, ALateAnimationReachesOnlyTheBodyThatStillWantsIt) {
    noteLoopsAndHits();
    // The animation is still loading when the body changes, and its late arrival must not replace
    // the box. A single hit in heard would show that it did.
    const auto changed = KMObject::create(kSwing, KMZ_OBJECT_DEFZORDER, ELoadAni_Async);
    KMObject::create(kSwing, KMZ_OBJECT_DEFZORDER, ELoadAni_Async)->destroy();
    changed->setBodyId(kBox);
    // Until its own animation is there, the body has no surface that a point could meet.
    EXPECT_FALSE(changed->IsPointOnObject({}, EClkCheck_SkipRegMsg));
    game.wait(0.5);
    EXPECT_TRUE(changed->IsPointOnObject({}, EClkCheck_SkipRegMsg));
    EXPECT_THAT(heard, testing::Not(testing::Contains("hit")));
}

TEST_F(WorldScene, BoundObjectsFollowFacingAndActionAndGoWithTheirOwner) {
    const auto owner = box(kMiddle);
    EXPECT_FALSE(owner->SetBindEffect(1, kMissing, 0));
    const Weak replaced = owner->SetBindEffect(1, kBox, 0);
    // One slot holds one object: binding again under number 1 destroys the first, which the weak
    // reference shows.
    const Weak bound = owner->SetBindEffect(1, kBox, EBindObjectType_Dir | EBindObjectType_Act, {5, 6});
    EXPECT_FALSE(replaced);
    EXPECT_EQ(bound->GetBindOwnerOid(), owner->GetOid());
    // For facing 4 the first offset is used while the owner stands and the second while it runs.
    // Other facings keep the offset given when binding, here (5, 6).
    owner->SetBindEffectDirOffset(1, 4, {-30, 0}, {-40, 0});
    // For facing 4 the effect moves behind the figure, so it changes from the last child to the
    // first.
    owner->SetBindEffectDeepChange(1, 4, -1);
    // The effect faces one step further than its owner: 4 becomes 5.
    owner->SetBindEffectDirChange(1, 1);
    EXPECT_EQ(bound->position(), Vec2(5, 6));
    EXPECT_EQ(owner->figureNode().children().back(), bound.get());

    owner->GotoPos(110, 100);
    EXPECT_EQ(bound->position(), Vec2(-40, 0));
    EXPECT_EQ(std::pair(bound->m_iFaceDir, bound->m_iActionId), std::pair(5, EAction_RUN));
    EXPECT_EQ(owner->figureNode().children().front(), bound.get());
    // While locked, the effect ignores what its owner does. Unlocking makes up for the missed
    // change at once, as the standing offset shows.
    owner->SetBindEffectLockUpdate(1, true);
    owner->StopMove();
    EXPECT_EQ(bound->m_iActionId, EAction_RUN);
    owner->SetBindEffectLockUpdate(1, false);
    EXPECT_EQ(bound->position(), Vec2(-30, 0));

    owner->CheckShadow();
    owner->CheckShadow();
    owner->SetPos(3, 4);
    EXPECT_EQ(owner->shadowObject()->position(), owner->position());
    // The id is read beforehand, because the weak reference is empty once the owner has taken the
    // effect with it.
    const int64_t boundId = bound->GetOid();
    owner->destroy();
    EXPECT_FALSE(KMBaseObject::getObject(boundId));
    // The shadow goes too, and asking for it twice has left no second one behind.
    EXPECT_THAT(DRObjectManager::getInstance().getAllBaseObjectList(), IsEmpty());
}

}  // namespace
}  // namespace vuro
