/*
 * Follows an effect from its id to a file, to its timing and to the nodes that play it. ResCreate
 * loads an animation and reports its times, while ResReleaseCache and ResourceRetain decide which
 * files may be dropped. KMEffect, SpineAnimate and the target marks are then watched on a running
 * scene through Weak references, which show when a node is gone. Many animations are made up from
 * a string with one character per frame, and by default a frame lasts 0.1 s.
 */
#include "config/world/effects/AnimationCsv.h"
#include "config/world/effects/EffectConf.h"
#include "config/world/effects/SpineAnimateConf.h"
#include "core/KMTimer.h"
#include "core/state/FightState.h"
#include "engine/sprite/KMResourceManager.h"
#include "support/AnimationFiles.h"
#include "support/Game.h"
#include "ui/effects/KMEffect.h"
#include "ui/effects/ResData.h"
#include "ui/effects/ResourceRetain.h"
#include "ui/effects/SpineAnimate.h"
#include "ui/effects/TargetAnimate.h"

namespace vuro {
namespace {

// Asking has an effect: all that nobody holds is dropped first, so a file reported as gone stays
// gone until it is loaded again.
bool survivesClearing(std::string_view path) {
    KMResourceManager::removeUnusedResource();
    return AnimationCache::isLoaded(path);
}

TEST(Effects, FindTheirFiles) {
    // Ids are padded to three digits, and the last two values are joined into the file name, so 3
    // and 2 give 32. Left out, they give 106 for a monster.
    EXPECT_EQ(pg2FileOf({7, g_OBJECT_MONSTER}), "res/resdata/monster/007/106.pg2");
    EXPECT_EQ(pg2FileOf({1234, g_OBJECT_PET, 3, 2}), "res/resdata/pet/1234/32.pg2");
    // For an NPC a last value of 6 is turned into 3, whereas 5 is kept. An unknown type has no
    // file and gives "".
    EXPECT_EQ(pg2FileOf({123, g_OBJECT_NPC, 10, 6}), "res/resdata/npc/123/103.pg2");
    EXPECT_EQ(pg2FileOf({123, g_OBJECT_NPC, 10, 5}), "res/resdata/npc/123/105.pg2");
    EXPECT_EQ(pg2FileOf({7, 77}), "");
}

TEST(Effects, ReportTheTimesOfTheirHits) {
    Game game;
    const struct {
        int id;
        const char* frames;
        // A "!" marks a hit, timed at the end of its frame: the fourth of ten gives 0.4. The gap
        // runs to the second hit, 0.7 - 0.4 = 0.3, and a third hit does not count. With one hit it
        // runs to the end, 0.6, and without a hit the attack time is the whole length.
        double attack, gap;
    } kCases[] = {{71, "..........", 1, 0}, {72, "...!......", 0.4, 0.6}, {73, "...!..!.!.", 0.4, 0.3}};
    for (const auto& [id, frames, attack, gap] : kCases) {
        provideAnimation(pg2FileOf({id}), frames);
        const AnimationResult result = ResCreate({id});
        EXPECT_NEAR(result.totalTime, 1, 1e-9);
        EXPECT_EQ(result.totalUnits, 10);
        EXPECT_NEAR(result.attackTime, attack, 1e-9) << frames;
        EXPECT_NEAR(result.attackGap, gap, 1e-9) << frames;
    }
    EXPECT_EQ(ResCreate({74}).totalUnits, 0);

    const AnimationResult skeletal = ResCreate({.id = 1200001, .speed = 2});
    EXPECT_EQ(skeletal.totalUnits, 8);
    EXPECT_DOUBLE_EQ(skeletal.totalTime, 1);
    EXPECT_DOUBLE_EQ(skeletal.attackTime, 0.45);
}

TEST(Effects, ABattleKeepsItsFilesButNotItsTiming) {
    Game game;
    // The file has to be there before initCsvInfo reads it. Only 72 gets a row.
    provideFile("config/animation.csv", "72,x,,,,,,,,,,,,,,,,,,,,2000\n");
    AnimationCsv::initCsvInfo();
    for (const int id : {71, 72}) provideAnimation(pg2FileOf({id}), ".............");
    fightState().inFight = true;
    // Both animations have 13 frames. In a fight 71 is fixed at 1 s, while the row gives 72 its
    // 2.6 s, or 0.2 s a frame. Outside a fight 71 takes its natural 1.3 s again.
    EXPECT_NEAR(ResCreate({71}).totalTime, 1, 1e-9);
    EXPECT_NEAR(ResCreate({72}).totalTime, 2.6, 1e-9);
    fightState().inFight = false;
    EXPECT_NEAR(ResCreate({71}).totalTime, 1.3, 1e-9);
    ResReleaseCache();
    EXPECT_TRUE(survivesClearing(pg2FileOf({71})));

    fightState().inFight = true;
    // With a new combat index, only what is created from now on counts as in use. The release
    // therefore drops 71 and keeps 72, until the call with true drops that too.
    fightState().mCombatIndex = 2;
    ResCreate({72});
    ResReleaseCache();
    EXPECT_FALSE(survivesClearing(pg2FileOf({71})));
    EXPECT_TRUE(survivesClearing(pg2FileOf({72})));
    ResReleaseCache(true);
    EXPECT_FALSE(survivesClearing(pg2FileOf({72})));
}

TEST(Effects, AMarkedEffectStaysLoadedUntilItsLastOwnerLetsGo) {
    Game game;
    const std::string path = pg2FileOf({g_Effect_LEVEL_UP});
    ResCreate({g_Effect_LEVEL_UP});
    // Owner 2 holds nothing yet, so its release must not use up the hold that ResCreate left. That
    // one goes with ResourceTypeRelease(1), after which owner 2 alone keeps the file.
    ResourceRetain::ResourceFileRelease(path, 2);
    EXPECT_TRUE(survivesClearing(path));
    EXPECT_TRUE(ResourceRetain::ResourceFileRetain(path, 2));
    ResourceRetain::ResourceTypeRelease(1);
    EXPECT_TRUE(survivesClearing(path));
    ResourceRetain::ResourceFileRelease(path, 2);
    EXPECT_FALSE(survivesClearing(path));
}

TEST(Effects, LoopOrLeaveAsTheirRowsSay) {
    Game game;
    // Five frames make a pass of 0.5 s, and three passes end at 1.5 s. The waits add up to 0.4,
    // 1.4 and 1.7 s, on either side of those ends. No file is provided for 72, so its effect
    // leaves at once.
    for (const int id : {3, 6, 71}) provideAnimation(pg2FileOf({id}), ".....");
    const auto play = [&](const Ref<KMEffect>& effect) { return Weak(game.scene().add(effect)); };
    const auto looping = play(KMEffect::create(3)), once = play(KMEffect::create(6)),
               rowless = play(KMEffect::create(71)), missing = play(KMEffect::create(72)),
               thrice = play(KMEffect::createEx(3, 3));
    game.wait(0.4);
    EXPECT_TRUE(once && rowless && !missing);
    game.wait(1);
    EXPECT_TRUE(thrice && !once && !rowless);
    game.wait(0.3);
    EXPECT_TRUE(looping && !thrice);
}

TEST(Effects, ASkeletonLeavesWithItsActionHoweverThatEnds) {
    Game game;
    Node& host = *game.scene().add(make<Node>());
    host.runAction(SpineAnimate::createAnimateWithId(1200004, {.speed = 3, .scale = 2, .loops = 3})->action);
    game.wait(1.4);
    const Weak skeleton(host.child<KMAnimationSpine>("SpineSpriteAnimate1"));
    ASSERT_TRUE(skeleton);
    EXPECT_EQ(skeleton->position(), Vec2(-1520, -960));
    game.wait(0.4);
    EXPECT_FALSE(skeleton);

    // With 0 loops the action goes on until it is stopped, so the skeleton is still there after 5
    // s.
    host.runAction(SpineAnimate::createAnimateWithId(1200001, {.loops = 0})->action);
    // The result is thrown away and its action never runs. Its skeleton must not turn up in the
    // scene or keep the check timer busy.
    SpineAnimate::createAnimateWithId(1200002);
    game.wait(5);
    EXPECT_EQ(host.childCount(), 1u);
    host.stopAllActions();
    // The skeleton may leave a little after its action, and by then the timer has to have ended as
    // well.
    game.wait(0.2);
    EXPECT_EQ(host.childCount(), 0u);
    EXPECT_FALSE(KMTimer::isTimerActive(SpineAnimate::mCheckTimerKey));
}

TEST(Effects, TheLastWishForAMarkWins) {
    Game game;
    provideAnimation("t/slow.pg2", "..........");
    provideAnimation("t/ready.pg2", "..");
    KMResourceManager::createPG2Animation("t/ready.pg2");
    Node* button = game.scene().add(make<Node>());

    asyncSetTargetAnimate(button, "t/ready.pg2");
    asyncSetTargetAnimate(button, "", true);
    // This node dies at the end of the statement, while its request may still be pending.
    asyncSetTargetAnimate(make<Node>().get(), "t/ready.pg2");
    game.frames(4);
    EXPECT_EQ(button->childCount(), 0u);

    int ends = 0;
    asyncSetTargetAnimate(button, "t/slow.pg2");
    // Two frames and a delay of 0.5 s end at 0.7 s, so at 0.6 s the last frame is showing and the
    // callback has not run. The slow animation was asked for earlier and must not replace this one
    // when it is ready.
    asyncSetTargetAnimateOnce(button, "t/ready.pg2", false, {.x = 5, .delay2 = 0.5, .pfnCallback = [&] { ++ends; }});
    game.wait(0.6);
    const Weak mark(button->child<Sprite>(kTargetAnimateTag));
    ASSERT_TRUE(mark);
    EXPECT_EQ(shownFrame(*mark), 1);
    EXPECT_EQ(ends, 0);

    // This is the same file with its folder written out, so the sprite is kept and only moved. The
    // file that does not exist, asked for next, leaves the mark alone.
    asyncSetTargetAnimate(button, "res/t/ready.pg2", false, {.x = 9});
    asyncSetTargetAnimate(button, "t/none.pg2");
    game.wait(2);
    ASSERT_TRUE(mark);
    EXPECT_EQ(mark->position().x, 9);
    EXPECT_EQ(ends, 1);
}

TEST(Effects, EveryRowHasItsAnimation) {
    Game game({.draw = true});
    Node& stage = *game.scene().add(make<Sprite>("godui/login/login.jpg"), 1 << 30);
    stage.setAnchor({});
    stage.setTint({110, 110, 110});
    const auto show = [&](int id) {
        EXPECT_GT(ResCreate({id}).totalTime, 0) << id;
        // Read before the effect is added, so it counts from 0. Place 8 is column 2 of the second
        // row, at (534, 480).
        const size_t place = stage.childCount();
        Node& effect = *stage.add(KMEffect::create(id));
        effect.setPosition(110 + place % 6 * 212, 620 - place / 6 * 140);
        // A width of 0 says nothing about the real size, so such an effect is shrunk like a wide
        // one.
        effect.setScale(effect.width() > 250 || effect.width() == 0 ? 0.45 : 0.7);
    };
    for (const EffectRow& row : EffectConf::data()) show(row.id);
    for (const SpineRow& row : SpineAnimateConf::data()) show(row.id);
    game.wait(0.4);
    game.shot("effects");
}

}  // namespace
}  // namespace vuro
