/*
 * Checks the effects drawn in front of and behind a figure: which picture a facing gets, how long
 * an effect lasts and how high it sits. Two tests first swap in a small table and animation files
 * of their own, the other two use the table as it is. Figures enter through the Looks fixture, and
 * the sprites are then looked up by slot in the front and back layer nodes.
 */
#include "config/world/effects/AnimationCsv.h"
#include "support/AnimationFiles.h"
#include "world/looks/Looks.h"

namespace vuro {
namespace {

class BodyEffects : public Looks {
protected:
    // 1: drawn for the facings 0 and 2, with 2 behind it; 3: actions without facings.
    static void provideTable() {
        provideFile("config/animation.csv", "id\n1,fx/a,1,1,2,0,5\n2,fx/b,1,1,0,0,5\n3,fx/a,1,0,0,0,5\n");
        provideAnimation("fx/a/100.pg2", "..");
        provideAnimation("fx/a/102.pg2", "......");
        provideAnimation("fx/b/100.pg2", "....");
        // Comes last, so that the table is set up with the rows and pictures above in place.
        AnimationCsv::initCsvInfo();
    }
    static Sprite* front(BaseObject& object, Node::Tag slot) {
        return object.child(EFFECTFRONT_TAG)->child<Sprite>(slot);
    }
    static Sprite* back(BaseObject& object, Node::Tag slot) { return object.child(EFFECTBG_TAG)->child<Sprite>(slot); }
};

TEST_F(BodyEffects, EffectsEndAsTheirRowSaysAndLeaveTheShadowAlone) {
    BaseObject& object = arrived(player(5));
    const size_t bare = object.childCount();
    // The repeated 2 and the unknown 424242 add no child, so these four calls leave two more.
    for (const int id : {2, 2, g_Effect_LEVEL_UP, 424242}) object.effects().addObjectEffect(id);
    EXPECT_EQ(object.childCount(), bare + 2);
    game.wait(3);
    EXPECT_TRUE(object.effects().getEffect(2));
    EXPECT_FALSE(object.effects().getEffect(g_Effect_LEVEL_UP));
    object.effects().clearEffect();
    EXPECT_EQ(object.childCount(), bare);
    EXPECT_TRUE(object.mShadowSprite());
}

TEST_F(BodyEffects, AFacingWithoutAFileIsMirroredOrFacesDown) {
    provideTable();
    BaseObject& object = arrived(player(5));
    object.effects().setObjectEffect(3, 1);
    for (int dir = 0; dir < 8; ++dir) {
        object.setFaceDir(dir);
        // Facing 4 borrows the pictures of 0 and flips them, which also gives it the layer behind.
        // The other facings without a file use 2, unflipped and with nothing behind.
        EXPECT_EQ(front(object, 3)->isFlippedX(), dir == 4) << dir;
        EXPECT_EQ(back(object, 3)->isVisible(), dir == 0 || dir == 4) << dir;
    }
    // Row 3 has no facings and 404 is no row. Neither makes a sprite, yet the slot remembers the
    // number it was given.
    for (const int unusable : {3, 404}) {
        object.effects().setObjectEffect(3, unusable);
        EXPECT_FALSE(front(object, 3));
        EXPECT_EQ(object.effects().effectInSlot(3), unusable);
    }
}

TEST_F(BodyEffects, LoopsAreCountedByTheLongerLayerAndOnlyCountedOnesRestart) {
    provideTable();
    BaseObject& object = arrived(player(5));
    object.effects().setObjectEffect(3, 1);
    game.wait(0.35);
    // The same effect again without a loop count only moves: the frame reached so far must stay.
    // With a count, as below, it starts over at frame 0.
    object.effects().setObjectEffect(3, 1, 0, {{7, 9}});
    EXPECT_EQ(front(object, 3)->position(), Vec2(7, 9));
    EXPECT_GT(shownFrame(*front(object, 3)), 0);
    object.effects().setObjectEffect(3, 1, 3);
    EXPECT_EQ(shownFrame(*front(object, 3)), 0);

    object.setFaceDir(0);
    // Three loops are still running after 1.1 seconds and over by 1.5, when both layers leave the
    // slot.
    game.wait(1.1);
    EXPECT_EQ(object.effects().effectInSlot(3), 1);
    game.wait(0.4);
    EXPECT_EQ(object.effects().effectInSlot(3), 0);
    EXPECT_FALSE(back(object, 3));
}

TEST_F(BodyEffects, LayersRiseWithTheMountAndABodyBringsItsOwnEffect) {
    BaseObject& object = arrived(player(5));
    object.riding().SetMount(kDeer);
    object.riding().SetWing(11);
    game.frames(2);
    EXPECT_FLOAT_EQ(object.child(EFFECTFRONT_TAG)->position().y, 102 * object.getAnimationScale());
    object.riding().SetMount(0, true);
    EXPECT_EQ(object.child(EFFECTFRONT_TAG)->position().y, 0);

    const auto spirit = BaseObject::createObject(OBJECT_TYPE_3D, 1001086);
    ASSERT_TRUE(spirit->child(EFFECTFRONT_TAG));
    EXPECT_EQ(front(*spirit, OBJECTBODY_EFFECT)->position(), Vec2(6, 26));
    // The effect belongs to the body number, so another body must take it away.
    spirit->setBodyId(kBoarShape);
    EXPECT_FALSE(front(*spirit, OBJECTBODY_EFFECT));
}

}  // namespace
}  // namespace vuro
