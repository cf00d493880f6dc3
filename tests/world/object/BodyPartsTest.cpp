/*
 * Dresses 3D figures with weapons, hair, wings and mounts and checks which models hang on which
 * bones, mostly by comparing look() strings. Cases with asynchronous loading change a figure
 * before its models have come, so the figure must settle on the last request. Colour cases read a
 * part's mode and value directly, while Dyes draws the figure and compares pictures.
 */
#include "model/player/OwnOid.h"
#include "support/AnimationFiles.h"
#include "world/object/Figures.h"

namespace vuro {
namespace {

class BodyParts : public Figures {
protected:
    // Fills the model's file with a lone question mark, so that loading it fails. The tests call
    // this before a figure asks for that model.
    static void damage(int model) { provideFile(BodyClips::modelFile(*Object3DBodyConf::getConfig(model)), "?"); }
};

TEST_F(BodyParts, ComeIntoViewTogetherWithTheLastAction) {
    const auto object = dressed(1, ELoadAni_Async);
    object->setActionId(EAction_COMBATIDLE);
    object->setFaceDir(4);
    object->switchObjectColor(120);
    EXPECT_TRUE(game.waitUntil([&] { return !look(object).empty(); }));
    EXPECT_EQ(look(object), "1(weapon:3000 hair:5000)");
    EXPECT_THAT(object->body3D()->mSprite3DActPath(), testing::EndsWith("/combatidle.c3b"));
    // Direction 4 is right, which is 90 degrees. Direction, action and dye were requested before
    // the model came, so they must be kept and applied on arrival.
    EXPECT_EQ(object->body3D()->mSprite3D()->getRotationY(), 90);
    EXPECT_EQ(object->body3D()->mSprite3D()->colorValue(), 120);
}

TEST_F(BodyParts, ChangedWhileLoadingLeaveNothingHidden) {
    damage(kSword + 4);
    // Each case changes one thing before the models have come. Weapon 0 or the damaged 3004 leaves
    // the hand empty, while 77 and -1 leave 3000 in place. A new body through the body slot keeps
    // weapon and hair, but setBodyId drops them, so the boar is a plain 201.
    const struct {
        int slot, id;  // slot -1: a new body
        std::string_view shown;
    } cases[] = {
        {OBJECTBODY_WEAPON, 0, "1(hair:5000)"},
        {OBJECTBODY_WEAPON, kSword + 3, "1(weapon:3003 hair:5000)"},
        {OBJECTBODY_WEAPON, kSword + 4, "1(hair:5000)"},
        {OBJECTBODY_WEAPON, 77, "1(weapon:3000 hair:5000)"},
        {OBJECTBODY_WEAPON, -1, "1(weapon:3000 hair:5000)"},
        {OBJECTBODY_MOUNT, kDeer, "401(ride:1(weapon:3000 hair:5000))"},
        {OBJECTBODY_BODY, roleBodyModel(2), "2(weapon:3000 hair:5000)"},
        {OBJECTBODY_BODY, 0, ""},
        {-1, kBoar, "201"},
        {-1, 0, ""},
    };
    for (const auto& one : cases) {
        const auto object = dressed(1, ELoadAni_Async);
        one.slot < 0 ? object->setBodyId(one.id) : object->SetBodyPartId(one.slot, one.id);
        game.frames(5);
        EXPECT_EQ(look(object), one.shown) << one.slot << " " << one.id;
        EXPECT_FALSE(object->body3D()->isLoading());
    }
}

TEST_F(BodyParts, AnOldPartStaysUntilItsSuccessorIsThere) {
    const auto object = dressed(1, ELoadAni_Async);
    // Destroyed while its models are still on their way; their arrival must not disturb the first
    // figure.
    dressed(2, ELoadAni_Async)->destroy();
    game.frames(5);
    object->SetBodyPartId(OBJECTBODY_WEAPON, kSword + 3);
    EXPECT_EQ(look(object), "1(weapon:3000 hair:5000)");
    // Takes back the request for 3003 before that model is shown, so its late arrival must not
    // replace 3000.
    object->SetBodyPartId(OBJECTBODY_WEAPON, kSword);
    object->SetBodyPartId(OBJECTBODY_MOUNT, kDeer);
    object->SetBodyPartId(OBJECTBODY_WING1, kWings);
    object->SetBodyPartId(OBJECTBODY_MOUNT, 0);
    game.frames(5);
    EXPECT_EQ(look(object), "1(weapon:3000 hair:5000 wing2:700)");
}

TEST_F(BodyParts, TheOwnPlayerLoadsAtOnceAndADamagedBodyLeavesNothing) {
    const auto own = BaseObject::createObject(OBJECT_TYPE_3D, 0, KMZ_OBJECT_DEFZORDER, ELoadAni_Async);
    // Must precede setBodyId: the matching oid overrides ELoadAni_Async, and the body has to be
    // there without a frame in between.
    ownOid = own->GetOid();
    own->setBodyId(2);
    EXPECT_EQ(look(own), "2");

    damage(roleBodyModel(3));
    for (const int loadType : {ELoadAni_Sync, ELoadAni_Async}) {
        const auto object = dressed(3, loadType);
        game.frames(5);
        EXPECT_TRUE(look(object).empty() && !object->mShadowSprite());
        object->setBodyId(kBoar);
        game.frames(5);
        EXPECT_EQ(look(object), "201");
    }
}

TEST_F(BodyParts, WingsMoveBetweenRiderAndMount) {
    const auto object = dressed();
    const Object3D& body = *object->body3D();
    object->setObjectScale(1.2f);
    object->SetBodyPartId(OBJECTBODY_WING1, kWings);
    object->SetBodyPartId(OBJECTBODY_MOUNT, kDeer);
    object->setActionId(EAction_RUN);
    // The deer carries the wings on its own ride_wing, whereas on the cloud and on foot they hang
    // on the rider's wing2.
    EXPECT_EQ(look(object), "401(ride:1(weapon:3000 hair:5000) ride_wing:700)");
    EXPECT_THAT(body.mSprite3DActPath(), testing::EndsWith("1000401/ride_horse_run.c3b"));
    EXPECT_FLOAT_EQ(body.mSprite3D()->scale().x, 1.2f);
    // Riding the deer brings the base scale to about 0.819. On foot, at the end, the window scale
    // is 1.2 * 0.86 = 1.032, which puts the top at 185 * 1.032, about 190.9.
    EXPECT_FLOAT_EQ(object->m_fScaleBase, 0.86f / 1.05f);
    EXPECT_EQ(body.partSprite(OBJECTBODY_BODY)->getDefRotationX(), 0);
    EXPECT_FLOAT_EQ(object->getObjectTopPos(), 250 * body.mSprite3D()->toWindow().a);

    object->SetBodyPartId(OBJECTBODY_MOUNT, kCloud);
    EXPECT_EQ(look(object), "410(ride:1(weapon:3000 hair:5000 wing2:700))");

    object->SetBodyPartId(OBJECTBODY_MOUNT, 0);
    EXPECT_EQ(look(object), "1(weapon:3000 hair:5000 wing2:700)");
    EXPECT_THAT(body.mSprite3DActPath(), testing::EndsWith("1000001/run.c3b"));
    EXPECT_EQ(body.mSprite3D()->getDefRotationX(), 25);
    EXPECT_FLOAT_EQ(body.mSprite3D()->toWindow().a, 1.2f * 0.86f);
    EXPECT_FLOAT_EQ(object->getObjectTopPos(), 185 * 1.2f * 0.86f);
}

TEST_F(BodyParts, AreRememberedWhileHiddenReplacedOrDropped) {
    const auto object = dressed();
    // A hidden slot still takes new ids: 3003 is remembered now and appears once the flag is
    // cleared and the part restored.
    object->mHideBodyPart[OBJECTBODY_WEAPON] = OBJECT_HIDE_CHANGESHAPE;
    object->SetBodyPartId(OBJECTBODY_WEAPON, kSword + 3);
    object->setTempBodypartId(OBJECTBODY_HAIR, 0);
    object->SetBodyPartId(64, kSword);
    const auto restored = [&] {
        for (const int slot : {OBJECTBODY_WEAPON, OBJECTBODY_HAIR}) object->restoreBodyPartId(slot);
        return look(object);
    };
    EXPECT_EQ(look(object), "1");
    // The hair returns because its 0 was temporary; the weapon is still held back by its hide
    // flag.
    EXPECT_EQ(restored(), "1(hair:5000)");
    object->mHideBodyPart = {};
    EXPECT_EQ(restored(), "1(weapon:3003 hair:5000)");
    object->setBodyId(2);
    EXPECT_EQ(restored(), "2(weapon:3003 hair:5000)");
}

TEST_F(BodyParts, AreDyedByTextureOrElseByHue) {
    const auto object = dressed();
    const auto color = [&](int slot) {
        const PartSprite& part = *object->body3D()->partSprite(slot);
        return std::pair(part.colorMode(), part.colorValue());
    };
    object->switchObjectColor(200, OBJECTBODY_HAIR);
    EXPECT_EQ(color(OBJECTBODY_HAIR), std::pair(1, 200));
    // Hair has a texture for dye 3, so its mode and value go back to 0. The same dye for the
    // clothes becomes a mode 1 hue on the body's sprite.
    object->switchObjectColor(3, OBJECTBODY_HAIR);
    object->switchObjectColor(3, OBJECTBODY_CLOTHES);
    EXPECT_EQ(color(OBJECTBODY_HAIR), std::pair(0, 0));
    EXPECT_EQ(color(OBJECTBODY_BODY), std::pair(1, 3));
    // Slot -1 reaches weapon and body alike. 360 is grey, mode 2, and 361 returns to mode 0.
    object->switchObjectColor(360, -1);
    EXPECT_EQ(color(OBJECTBODY_WEAPON), std::pair(2, 0));
    object->switchObjectColor(361, -1);
    EXPECT_EQ(color(OBJECTBODY_BODY), std::pair(0, 0));
}

class Dyes : public Figures {
protected:
    Dyes() : Figures(true) {}

    // The dyes are asked for in one frame.
    std::vector<Color> pictureAfter(std::initializer_list<int> dyes, int loadType = ELoadAni_Sync) {
        const auto object = dressed(1, loadType);
        // A running animation could show another pose in each picture and spoil the comparison.
        object->StopAnimation();
        for (const int dye : dyes) object->switchObjectColor(dye, OBJECTBODY_HAIR);
        game.frames(5);
        auto pixels = Image::load(game.shot("dyed_hair")).value().pixels;
        object->destroy();
        return pixels;
    }
};

TEST_F(Dyes, TheLastOneShowsWhicheverTextureComesLast) {
    const auto plain = pictureAfter({}), second = pictureAfter({2});
    // If dye 2 made no visible difference, the comparisons below would prove nothing.
    ASSERT_TRUE(second != plain);
    EXPECT_TRUE(pictureAfter({4, 2}) == second) << "2 is in the cache, so 4 arrives after it";
    EXPECT_TRUE(pictureAfter({2}, ELoadAni_Async) == second);
    EXPECT_TRUE(pictureAfter({2, 0}) == plain);

    const auto gone = dressed();
    // The figure goes in the same frame as its request, so a texture that arrives later must not
    // show on the next figure.
    gone->switchObjectColor(5, OBJECTBODY_HAIR);
    gone->destroy();
    EXPECT_TRUE(pictureAfter({}) == plain);
}

TEST_F(BodyParts, EveryRoleWearsItsWeaponAndHairUnderBothItsNumbers) {
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        const auto object = dressed(role);
        // firstWeaponShape gives the short number, 3000 for role 1, while roleHairModel gives a
        // full model id, so just the hair needs kBody3DBase taken off.
        EXPECT_EQ(look(object), valueToString(role, "(weapon:", firstWeaponShape(role),
                                              " hair:", roleHairModel(role) - kBody3DBase, ")"));
        EXPECT_EQ(BodyClips::convert3DBody(roleBodyModel(role)), object->body3D()->shownPartId(OBJECTBODY_BODY));
    }
    // 3501 is simply raised by 1000000, whereas 29 and 9000 both end at 1000101 and 0 gives
    // 1000014.
    for (const auto& [id, body] : {std::pair{0, 1000014}, {29, 1000101}, {3501, 1003501}, {9000, 1000101}}) {
        EXPECT_EQ(BodyClips::convert3DBody(id), body);
    }
}

}  // namespace
}  // namespace vuro
