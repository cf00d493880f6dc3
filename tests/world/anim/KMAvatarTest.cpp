/*
 * Checks animations built from small made-up files, in which a dot is a frame and an exclamation
 * mark is the attack frame. ApgCreate is tested directly through a log of its callbacks, and
 * KMAvatar through the state of its body sprite after directions, actions and touches have been
 * set.
 */
#include "world/anim/KMAvatar.h"

#include "support/AnimationFiles.h"
#include "support/Game.h"

namespace vuro {
namespace {

constexpr int kAttack = 4;

TEST(FramePackage, PlaysItsPartsWithTheirCallbacks) {
    Game game({.start = Game::Start::Engine});
    provideAnimation("resdata/monster/1/10/6.apg", "..!..");
    provideAnimation("resdata/npc/1/20/3.apg", "!.");
    const struct {
        int id, type;
        ApgMode mode;
        double total, attack;
        const char* heard;
    } kCases[] = {
        {9, g_OBJECT_MONSTER, ApgMode::Whole, 0.5, 0.3, "start attack2 end4"},
        {9, g_OBJECT_MONSTER, ApgMode::BeforeAttack, 0.2, 0, "start end1"},
        {9, g_OBJECT_MONSTER, ApgMode::FromAttack, 0.4, 0, "attack2 end4"},
        {1, g_OBJECT_NPC, ApgMode::Whole, 0.2, 0, "start end1"},
        {1, g_OBJECT_NPC, ApgMode::FromAttack, 0.2, 0, "end1"},
        {9, g_OBJECT_NPC, ApgMode::Whole, 0, 0, ""},
    };
    for (const auto& expected : kCases) {
        Sprite& sprite = *game.scene().add(make<Sprite>());
        std::string heard;
        const AnimationResult result =
            ApgCreate({expected.id, expected.type}, expected.mode,
                      {[&] { heard += "start "; }, [&] { heard += valueToString("attack", shownFrame(sprite), " "); },
                       [&] { heard += valueToString("end", shownFrame(sprite)); }});
        sprite.runAction(result.action);
        // Longer than the longest animation, 0.5 seconds. The callbacks write to heard, which is
        // gone after this round, so they must have finished by then.
        game.wait(0.6);
        EXPECT_EQ(heard, expected.heard);
        EXPECT_NEAR(result.totalTime, expected.total, 1e-9) << expected.heard;
        EXPECT_NEAR(result.attackTime, expected.attack, 1e-9) << expected.heard;
    }
}

TEST(KMAvatar, MirrorsMissingDirectionsAndRepeatsOnlyWhileStandingOrWalking) {
    Game game({.start = Game::Start::Engine});
    provideAnimation("resdata/human/007/104.pg2", "..");
    provideAnimation("resdata/human/007/46.pg2", "....");
    KMAvatar& avatar = *game.scene().add(KMAvatar::create(7, g_OBJECT_HUMAN));
    // Standing has a file for direction 4 but none for 6, so the other one is shown flipped. It
    // still has a running action after a second because standing repeats.
    avatar.setDirAction(6, g_OBJECTSTATUS_IDLE);
    game.wait(1);
    EXPECT_TRUE(avatar.body().texture() && avatar.body().isFlippedX() && avatar.body().hasActions());
    // The attack has its own file for direction 6, so the flip has to be undone. It plays once and
    // rests on its last frame, 3.
    avatar.setAction(kAttack);
    game.wait(1);
    EXPECT_EQ(shownFrame(avatar.body()), 3);
    EXPECT_FALSE(avatar.body().isFlippedX() || avatar.body().hasActions());

    const auto npc = KMAvatar::create(7, g_OBJECT_NPC);
    // For an npc, setDir turns direction 0 into 3, whereas setDirAction takes the 0 as it is.
    npc->setDir(0);
    EXPECT_EQ(npc->getDir(), 3);
    npc->setDirAction(0, kAttack);
    EXPECT_EQ(npc->getDir(), 0);
    npc->setDir(5);
    EXPECT_TRUE(npc->body().isFlippedX());
}

TEST(KMAvatar, IsTouchedAboveItsFeet) {
    Game game({.start = Game::Start::Engine});
    provideAnimation("resdata/human/007/23.pg2", ".");
    KMAvatar& avatar = *game.scene().add(KMAvatar::create(7, g_OBJECT_HUMAN));
    avatar.setPosition(200, 200);
    avatar.initTouch(42);
    std::vector<int64_t> touched;
    const auto listening = KMAvatar::touchedObject().subscribe([&](int64_t oid) { touched.push_back(oid); });
    game.frames(2);
    // The avatar stands at y 200, so this point is 10 below its feet and must not count, while the
    // one at 250 does.
    game.touch({200, 190});
    EXPECT_TRUE(touched.empty());
    game.touch({200, 250});
    EXPECT_THAT(touched, testing::ElementsAre(42));
    EXPECT_EQ(avatar.body().tint(), kWhite);
}

}  // namespace
}  // namespace vuro
