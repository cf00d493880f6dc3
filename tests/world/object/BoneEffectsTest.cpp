/*
 * Binds particle effects to the staff of a mage and follows them through loading, action changes,
 * delayed resets and removal. The tests reach the particle systems through the weapon sprite's
 * Bone001 node, whose children glows() collects afresh on each call. BoneEffects works without
 * drawing, and DrawnBoneEffects adds it for a picture of the glows in place.
 */
#include "config/world/effects/BodyEffect3DInfoConf.h"
#include "engine/model/KMPUParticleSystem3D.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Figures.h"

namespace vuro {
namespace {

using namespace BodyEffect3D;

class BoneEffects : public Figures {
protected:
    static constexpr int kMage = 3, kGold = 4;

    explicit BoneEffects(bool draw = false) : Figures(draw) { loadMaterials(); }

    static PartSprite& weaponOf(const Ref<BaseObject>& object) {
        return *object->body3D()->partSprite(OBJECTBODY_WEAPON);
    }
    // Returns an empty list when the bone has no attach node, which is the case before the first
    // effect and after the last is removed. The pointers belong to the scene, so callers ask again
    // after a change.
    static std::vector<KMPUParticleSystem3D*> glows(const PartSprite& sprite) {
        std::vector<KMPUParticleSystem3D*> all;
        if (const AttachNode* bone = sprite.findAttachNode("Bone001")) {
            for (Node* child : bone->children()) all.push_back(dynamic_cast<KMPUParticleSystem3D*>(child));
        }
        return all;
    }
    // Returns a copy, so a test can alter the row without touching the loaded configuration.
    static BoneEffectRow rowLike(int id) { return *BodyEffect3DInfoConf::getInfo(id); }
};

TEST_F(BoneEffects, WaitForTheModelAndAreMadeOnce) {
    const auto mage = dressed(kMage, ELoadAni_Async);
    mage->setBodyPartEffect(OBJECTBODY_WEAPONEFF, kGold);
    // The sprite exists before its model does and is used again after loading, so loading must not
    // replace it.
    PartSprite& staff = weaponOf(mage);
    EXPECT_TRUE(glows(staff).empty());
    game.frames(10);
    // Both calls ask again for the effect that setBodyPartEffect already requested; neither may
    // add a second system.
    updateBody3DEffect(staff);
    setBody3DEffect(staff, kGold, false);
    ASSERT_EQ(glows(staff).size(), 1u);
    EXPECT_GT(glows(staff)[0]->particleCount(), 0u);

    setBody3DEffect(staff, 1, true);
    EXPECT_EQ(glows(staff).size(), 1u);
    mage->setBodyPartEffect(OBJECTBODY_WEAPONEFF, 0);
    EXPECT_EQ(staff.findAttachNode("Bone001"), nullptr);
}

TEST_F(BoneEffects, AutomaticOnesStayAndOnlyMatchingOnesRestart) {
    BoneEffectRow automatic = rowLike(1), broken = rowLike(2);
    automatic.autoBind = 1;
    automatic.actionUpdate = BoneEffectRow::kRestartsOnAction;
    broken.scriptPath = "no/such.pu";
    const auto mage = dressed(kMage);
    PartSprite& staff = weaponOf(mage);
    setBindBody3DEffect(staff, automatic);
    setBindBody3DEffect(staff, broken);
    setBody3DEffect(staff, kGold, false);
    // Three effects were asked for, but the one with the missing script leaves no entry. The
    // automatic one was bound first, so it is glows()[0] and kGold is glows()[1].
    EXPECT_EQ(staff.mEffect.size(), 2u);
    game.wait(1);
    mage->setActionId(EAction_COMBATIDLE);
    // A restarted system begins without particles, while the gold one keeps those it emitted
    // during the second before.
    EXPECT_EQ(glows(staff).at(0)->particleCount(), 0u);
    EXPECT_GT(glows(staff).at(1)->particleCount(), 0u);

    removeAllBindBody3DEffect(staff, false);
    EXPECT_EQ(glows(staff).size(), 1u);
    const int64_t before = glows(staff).at(0)->geti64CreateId();
    restartBody3DEffect(*mage);
    // A new create id shows that the restart made a new system instead of rewinding the old one,
    // so it is fetched again here.
    EXPECT_NE(glows(staff).at(0)->geti64CreateId(), before);
    removeAllBindBody3DEffect(staff, true);
    EXPECT_TRUE(staff.mEffect.empty());
}

TEST_F(BoneEffects, ComeBackHalfASecondAfterTheFirstDelayedReset) {
    const auto mage = dressed(kMage);
    PartSprite& staff = weaponOf(mage);
    setBody3DEffect(staff, kGold, false);
    for (int frame = 0; frame < 12; ++frame, game.frames()) {
        // Asked again in each of twelve rounds. The countdown runs from the first call; if later
        // calls pushed it back, five more frames would not bring the glow back.
        resetBody3DEffectDelay(staff, 0);
        EXPECT_FALSE(glows(staff).at(0)->isVisible());
    }
    game.frames(5);
    EXPECT_TRUE(glows(staff).at(0)->isVisible() && glows(staff).at(0)->isEmitting());
}

TEST_F(BoneEffects, ShareOneBudget) {
    std::vector<Ref<BaseObject>> mages;
    for (int count = 0; count < 6; ++count) {
        mages.push_back(dressed(kMage));
        mages.back()->setBodyPartEffect(OBJECTBODY_WEAPONEFF, kGold);
    }
    const auto livingUnder = [&](int limit) {
        KMPUParticleSystem3D::setGlobalEmitLimit(limit);
        game.wait(2);
        size_t living = 0;
        for (const auto& mage : mages) living += glows(weaponOf(mage)).at(0)->particleCount();
        return living;
    };
    EXPECT_GT(livingUnder(200), 50u);
    // Allows two particles above the limit for each emitter: 20 + 2 * 6 = 32. The two seconds in
    // livingUnder let particles from the previous limit die first.
    EXPECT_LE(livingUnder(20), 20u + 2 * mages.size());
    EXPECT_EQ(livingUnder(0), 0u);
}

struct DrawnBoneEffects : BoneEffects {
    DrawnBoneEffects() : BoneEffects(true) {}
};

TEST_F(DrawnBoneEffects, SitAtTheTipOfTheWeapon) {
    for (int glow = 1; glow <= 4; ++glow) {
        const auto mage = dressed(kMage);
        mage->SetPixelPos(scene.ConvertTouchToMap({150 * glow, 200}));
        mage->setFaceDir(2 * glow - 1);
        mage->setBodyPartEffect(OBJECTBODY_WEAPONEFF, glow);
        const PartSprite& staff = weaponOf(mage);
        // Expressed relative to the staff: at most 1 off its axis and more than 40 along it,
        // whichever of the directions 1, 3, 5 and 7 the mage faces.
        const Transform place = glows(staff).at(0)->flatPlace(staff.findAttachNode("Bone001")->placeInModel());
        EXPECT_NEAR(place.tx, 0, 1);
        EXPECT_GT(place.ty, 40);
    }
    game.wait(1);
    game.shot("weapon_glows");
}

}  // namespace
}  // namespace vuro
