/*
 * Exercises a world object as a whole: the kind its body id gives it, hiding, drawing order,
 * touch, camera control, reset and life outside the map. The objects come from the Figures fixture
 * or straight from createObject, and frames are run only where walking, following or clearing
 * needs them. The callbacks in objectSurroundings are shared state, so a test that sets one also
 * decides when it is emptied.
 */
#include "core/constants/NodeTags.h"
#include "engine/sprite/Sprite.h"
#include "world/object/Figures.h"
#include "world/object/ObjectSurroundings.h"

namespace vuro {
namespace {

using testing::ElementsAre;

using WorldObject = Figures;

TEST_F(WorldObject, TakesItsKindFromItsBody) {
    // The kind follows from the range of the id: 999999 is still 2D and 1000000 already 3D. An id
    // in a valid range is not enough to build an object, as 777 below yields null.
    const std::pair<int, std::string_view> kinds[] = {
        {0, ""}, {999999, "Object2D"}, {1000000, "Object3D"}, {2000000, "ObjectSpine"}, {3000000, ""}};
    for (const auto& [body, kind] : kinds) EXPECT_EQ(BaseObject::getObjectType(body), kind);
    EXPECT_FALSE(BaseObject::createObject(OBJECT_TYPE_AUTO, 777));

    const auto gate = BaseObject::createObject(OBJECT_TYPE_AUTO, 9000);
    EXPECT_EQ(gate->getObjectTopPos(), 150);
    EXPECT_EQ(BaseObject::createObject("Object2D", 10007)->getObjectTopPos(), 100);
    const BaseObject* carried = BaseObject::of(gate->SetBindEffect(OBJECTBODY_CLOUD, kCloud, 0));
    ASSERT_TRUE(carried);
    EXPECT_EQ(look(carried->bodyNode()), "410");
}

TEST_F(WorldObject, StaysHiddenWhileAnyReasonHolds) {
    const auto object = dressed();
    std::pair<bool, bool> told;
    object->SetHideAllPart.connect([&](bool parts, bool riders) { told = {parts, riders}; });
    const auto state = [&] { return std::pair(object->isVisible(), object->opacity()); };
    // This key hides the object but leaves its opacity at 255, whereas the other key takes the
    // opacity to 0.
    object->setObjectHideKey(OBJECT_HIDE_FLY, true, true, true);
    EXPECT_EQ(state(), std::pair(false, 255));
    object->setObjectHideKey(OBJECT_HIDE_HUNLI, true);
    object->setObjectHideKey(OBJECT_HIDE_FLY, false, false, false);
    // One reason is lifted but the other still holds, and moving the object must not bring it
    // back.
    object->SetPos(3, 3);
    EXPECT_EQ(state(), std::pair(false, 0));
    object->setObjectHideKey(OBJECT_HIDE_HUNLI, false);
    object->setObjectHideKey(OBJECT_HIDE_MULTIMOUNT, {}, true);
    EXPECT_EQ(state(), std::pair(true, 255));
    // Only the last signal is kept, the one from the key set with no value for the object itself.
    EXPECT_EQ(told, std::pair(true, false));
}

TEST_F(WorldObject, KeepsShadowBodyAndLabelsInOrderAnywhere) {
    const auto object = dressed();
    const auto front = make<Node>(), back = make<Node>();
    object->addObjectChildNode(front, true);
    object->addObjectChildNode(back, false, 1);
    for (const int base : {KMZ_OBJECT_DEFZORDER, KMZ_SKY_ZORDER, -4200000}) {
        // The place feeds into the order, so extremes are tried: 4.294e9 lies just under 2^32 and
        // no longer fits a signed 32-bit integer. The four children must keep their order even
        // there.
        for (const Vec2 place : {Vec2(16000, 0), Vec2(4.294e9f, 0), Vec2(0, 16000)}) {
            object->mBodyBaseZOrder = base;
            object->SetPixelPos(place);
            EXPECT_THAT(object->children(),
                        ElementsAre(object->mShadowSprite(), back.get(), &object->figureNode(), front.get()));
        }
    }
    object->setObjectDrawOffset(0, 140);
    // Repeated to show that the offset is set and not added up: the result is 140, not 280.
    object->setObjectDrawOffset(0, 140);
    EXPECT_EQ(front->position(), Vec2(0, 140));
    EXPECT_EQ(object->figureNode().position(), Vec2(0, 140));
}

TEST_F(WorldObject, IsTouchedOnItsFigure) {
    const auto object = dressed();
    const auto hits = [&](float x, float y) { return object->IsPointOnObject(object->position() + Vec2(x, y)); };
    EXPECT_TRUE(hits(0, 30) && hits(0, 120) && hits(15, 70));
    EXPECT_FALSE(hits(0, -40) || hits(0, 200) || hits(-90, 70));
    object->setObjectDrawOffset(0, 140);
    // With the figure raised by 140, a touch at 200 falls on its height 60 and hits, while one at
    // 30 falls at -110 and misses.
    EXPECT_TRUE(hits(0, 200) && !hits(0, 30));
}

TEST_F(WorldObject, TheOwnPlayerTakesTheCameraUnlessTheMapIsLoading) {
    const auto object = dressed();
    objectSurroundings().isMapLoading = [] { return true; };
    object->setObjectServerType(OBJECT_ACTOR);
    EXPECT_EQ(SceneManager::GetControlObjectId(), 0);
    objectSurroundings().isMapLoading = {};
    // The same type is set again on purpose: a repeat is not ignored, and an empty isMapLoading
    // counts as not loading.
    object->setObjectServerType(OBJECT_ACTOR);
    EXPECT_EQ(scene.GetControlObject(), object.get());
    EXPECT_EQ(scene.GetBindViewObject(), object.get());
}

TEST_F(WorldObject, AResetEndsWalkFollowingAndNames) {
    const auto leader = dressed(), object = dressed(2);
    leader->AddFollower(object.get(), 1);
    leader->GotoPos(150, 100);
    object->add(make<Node>(), 0, NICKNAME_TAG);
    object->setObjectHideKey(OBJECT_HIDE_HUNLI, true);
    // Lets the walk and the following get under way, so the reset has something to stop; the two
    // frames after it show that neither resumes.
    game.frames(10);
    object->resetBaseObject();
    game.frames(2);
    EXPECT_FALSE(object->IsInMove() || object->leader() || object->child(NICKNAME_TAG));
    EXPECT_TRUE(object->isVisible());
    EXPECT_EQ(std::pair(object->m_iActionId, object->m_iFaceDir), std::pair(EAction_IDLE, 1));
}

TEST_F(WorldObject, OnAScreenLeavesTheMapAndOutlivesIt) {
    // The returned handle is dropped at once, so this raw pointer is good only while something
    // else owns the object. Adding it to a scene before the map is cleared keeps it alive.
    BaseObject* object = BaseObject::createObject(OBJECT_TYPE_3D, 1000125).get();
    const Weak forgotten = dressed();
    BaseObject::setUIObject(object, true);
    // Marked like the other one but never added to a screen, so it goes when the map is cleared.
    BaseObject::setUIObject(forgotten);
    game.scene().add(object->shared_from_this())->setPosition(300, 200);
    SceneManager::ClearMapObjectByType(-1);
    SceneManager::SetInFight(true);
    game.frames(2);
    EXPECT_FALSE(forgotten);
    EXPECT_TRUE(object->IsPointOnObject({300, 260}));
    EXPECT_EQ(object->body3D()->mSprite3D()->getDefRotationX(), 10);
    EXPECT_FLOAT_EQ(object->body3D()->mSprite3D()->scale().x, 1.3f * 0.86f);
}

}  // namespace
}  // namespace vuro
