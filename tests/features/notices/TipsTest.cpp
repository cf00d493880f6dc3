/*
 * Checks the tips: how the host shows, queues, replaces and closes them, and what the individual
 * tips display. The host keeps one current tip, and tips that were cached wait until it closes, so
 * many tests show something, touch a corner away from it or let time pass, and then ask for the
 * current tip. Other tests follow the combat power page and the bubble, which are single shared
 * objects with their own visibility, and the two ways in which an error reaches the player. Waits
 * are chosen just before and just after a time limit, so changing a duration in the game means
 * changing them too.
 */
#include "base/Guard.h"
#include "core/Settings.h"
#include "core/constants/Tasks.h"
#include "core/func/Times.h"
#include "engine/io/Digest.h"
#include "engine/widget/Panel.h"
#include "features/entry/InWorld.h"
#include "features/npc/NpcWorld.h"
#include "model/pets/PetInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "support/Loopback.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/DegreeTips.h"
#include "ui/tips/TipsUI.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"
#include "ui/tips/units/PetTips.h"
#include "ui/tips/units/ResultTips.h"

namespace vuro {
namespace {

using testing::ElementsAre;

// kCorner is the place to touch when a touch should miss the tip.
constexpr Vec2 kOrigin, kCorner(20, 20);

// Counts the taps that reach what lies below the tips.
void coverScreen(int& taps) {
    sceneLayer(Layer::WinLayer).add(make<Widget>())->addTouchListener({.ended = [&taps](Touch&) { ++taps; }});
}

TEST(TipsHost, WaitingTipsComeLastFirstAndNoneIsLostToAReplacement) {
    Game game;
    // Only the first is shown at once; the other two wait.
    for (const char* text : {"甲", "乙", "丙"}) tips::showCache("TipsLabel", {}, text);
    EXPECT_EQ(game.textOf("label"), "甲");
    EXPECT_FALSE(tips::show("NoSuchTip"));
    // Replaces the first label directly, without using up a waiting one. The order is then the
    // replacement, followed by the waiting tips from the newest to the oldest.
    tips::show<TipsLabel>({}, "丁");
    // A foreign child in the same layer. It makes the expected count two, one tip plus this mask,
    // and must survive when tips are closed.
    tips::layer().add(make(), 0, GameScene::kTutorialMaskTag);
    for (const char* text : {"丁", "丙", "乙"}) {
        EXPECT_EQ(game.textOf("label"), text);
        EXPECT_EQ(tips::layer().childCount(), 2u);
        game.touch(kCorner);
    }
    EXPECT_FALSE(tips::getCurShowTips());
    EXPECT_TRUE(tips::layer().child(GameScene::kTutorialMaskTag));
}

TEST(TipsHost, ATouchOutsideClosesAndGoesOnAsTheKindOfTipSays) {
    // closes says whether a touch outside ends the tip, tapsBelow whether that touch also reaches
    // the widget underneath. The two are independent: TipsErrorLog stays open and still lets the
    // touch through.
    const struct {
        const char* unit;
        bool closes;
        int tapsBelow;
    } cases[] = {{"TipsLabel", true, 1},   {"TipsErrorLog", false, 1}, {"MissionTips", true, 0},
                 {"LevelUpTips", true, 0}, {"WarningTips", false, 0},  {"RichSelectTips", false, 0}};
    Game game;
    int taps = 0, turns = 0;
    coverScreen(taps);
    for (const auto& [unit, closes, tapsBelow] : cases) {
        ASSERT_TRUE(tips::show(unit));
        // Must run when the tip closes and not while it stays. Replacing a tip that stayed doesn't
        // count as free either: RichSelectTips follows WarningTips and no turn may be taken.
        tips::whenFree([&turns] { ++turns; });
        game.touch(kCorner);
        EXPECT_EQ(!tips::getCurShowTips(), closes) << unit;
        // Compared with zero rather than one, because a callback left waiting by an earlier tip
        // may run along with this one.
        EXPECT_EQ(std::exchange(turns, 0) > 0, closes) << unit << ": what waits has its turn";
        EXPECT_EQ(std::exchange(taps, 0), tapsBelow) << unit;
    }
    tips::close();
    TipsLayer::Instance().showWaitEnterGame();
    // Shown twice but removed once: a single removal has to lift the block. Of the two touches
    // around it only one may get through.
    TipsLayer::Instance().showWaitEnterGame();
    game.touch(kCorner);
    TipsLayer::Instance().removeWaitEnterGame();
    game.touch(kCorner);
    EXPECT_EQ(taps, 1);
}

TEST(TipsHost, AFightClosesWhatTheFingerHasOpenedAndNothingElse) {
    Game game;
    Widget& button = *game.scene().add(make<Panel>(Size(100, 60)), 1'000'000);
    // Both ends of a touch count as opened by the finger, whether the button reacts to the press
    // or to the release.
    for (const TouchPhase opensAt : {TouchPhase::Began, TouchPhase::Ended}) {
        button.onTouch([&](Widget&, TouchPhase phase) {
            if (phase == opensAt) tips::show("RichSelectTips");
        });
        game.touch({50, 30});
        ASSERT_TRUE(tips::getCurShowTips());
        tips::closeOwn();
        EXPECT_FALSE(tips::getCurShowTips());
    }
    // Separates the touch from what follows. The next tip is opened by code alone, so closeOwn()
    // has to leave it open.
    game.frames(1);
    tips::show("RichSelectTips");
    tips::closeOwn();
    EXPECT_TRUE(tips::getCurShowTips());
}

TEST(TipsHost, ATimedTipClosesOnlyItself) {
    Game game;
    for (const auto& [unit, seconds] : {std::pair("LevelUpTips", 3), {"ZdfbResult", 5}}) {
        tips::show(unit);
        // Checks 0.2 seconds before and after the limit, for example at 2.8 and 3.2 for a tip of 3
        // seconds.
        game.wait(seconds - 0.2);
        EXPECT_TRUE(tips::getCurShowTips()) << unit;
        game.wait(0.4);
        EXPECT_FALSE(tips::getCurShowTips()) << unit;

        tips::show(unit);
        // Takes the place of the timed tip before its time is up. The old timer then runs out and
        // must not close the newcomer.
        tips::show("TestTip");
        game.wait(seconds + 1);
        EXPECT_TRUE(tips::getCurShowTips()) << unit;
    }
}

TEST(Tips, AnItemStandsBesideTheTouchAndInsideTheWindow) {
    Game game;
    const auto cornerFor = [](Vec2 touch) {
        return tips::show<TaskTip>(touch, TaskTip::Data{.itemid = 103, .day = 3})->uilayout()->toWorld({});
    };
    // Normally the tip stands 5 to the right of the touch. At x 900 it flips to the left, 900 -
    // 380 - 5 = 515, and its height is held at 720 - 260 - 10 = 450, which keeps it 10 short of
    // the window's height.
    EXPECT_EQ(cornerFor({100, 50}), Vec2(105, 50));
    EXPECT_EQ(cornerFor({900, 600}), Vec2(900 - 380 - 5, 720 - 260 - 10));
    EXPECT_TRUE(game.seesText("本月第3次签到可领取此奖励"));
    EXPECT_FALSE(game.sees("count"));

    // An unknown item reports one error and shows nothing. The layer is empty afterwards, so the
    // tip shown before is gone as well.
    game.expectErrors(1);
    EXPECT_FALSE(tips::show<TaskTip>(kCorner, TaskTip::Data{.itemid = -1}));
    EXPECT_EQ(tips::layer().childCount(), 0u);
}

TEST(Tips, EnergyAndLevelAreTheOwnPlayers) {
    InWorld game;
    OwnPlayer& me = OwnPlayer::getInstance();
    const struct {
        int missing, secondsAgo;
        // One point takes 360 seconds. With 5 missing and 100 seconds gone, the next is due in 260
        // (00:04:20) and all in 5 * 360 - 100 = 1700 (00:28:20). Too much time gone stops at zero,
        // and an update that lies in the future counts as no time gone, giving 6 and 12 minutes.
        const char *next, *all;
    } cases[] = {{5, 100, "00:04:20", "00:28:20"}, {1, 999, "00:00:00", "00:00:00"}, {2, -50, "00:06:00", "00:12:00"}};
    for (const auto& [missing, secondsAgo, next, all] : cases) {
        me.setSelfEnergy(ObjectManager::myMaxVitality() - missing);
        me.setSelfEnergyLastUpdate(Func::getCurServerTime() - secondsAgo);
        tips::show<VitalityTips>({})->initDataView();
        EXPECT_EQ(game.textOf("nextTime"), next);
        EXPECT_EQ(game.textOf("costTime"), all);
    }
    me.setSelfEnergy(42);
    tips::show<LevelUpTips>(kOrigin)->update();
    EXPECT_EQ(game.textOf("level_2"), std::to_string(game.server.player().role.level));
    EXPECT_EQ(game.textOf("tili_1"), "12");
}

using NpcProgress = NpcWorld;

TEST_F(NpcProgress, TheTalkGoesOnWhenTheBarIsFullUnlessATapCancelsIt) {
    // The bar itself is given no NPC. The talk request goes to the one stored here, so it has to
    // be set before the bar fills up.
    const int64_t oid = ObjectManager::cashTalkToNpcOid = awaitNpc(kGuide).GetOid();
    tips::show<NpcProgressBar>(kOrigin)->progressStart("采集中");
    game.wait(0.5);
    game.touch(kCorner);
    // By now the cancelled bar would have been full, so the zero talks checked below cover it too.
    // The second bar is still filling at 0.8 seconds and done by 1.1.
    game.wait(1);
    tips::show<NpcProgressBar>(kOrigin)->progressStart("采集中");
    game.wait(0.8);
    EXPECT_EQ(talksSent(), 0u);
    game.wait(0.3);
    EXPECT_FALSE(tips::getCurShowTips());
    EXPECT_THAT(game.server.received(C2S_TALKTO),
                ElementsAre(Value::table({{"oid", oid}, {"action", g_NPCTALKTOACTION_PROGRESS}})));
}

TEST(Tips, TheCombatPowerCountsUpOnceAndAlwaysEnds) {
    Game game;
    DegreeTips& page = DegreeTips::getInstance();
    // The number is drawn with one child per digit, so the child count gives its length.
    const auto digitsShown = [&] { return page.bg()->find("PanelNum")->childCount(); };
    page.showByDegree(1, 2);
    // Comes while the first display is still up. There are three digits while it counts below 1000
    // and four once it has arrived.
    page.showByDegree(900, 1000);
    game.wait(1.4);
    EXPECT_EQ(digitsShown(), 3u);
    game.wait(1);
    EXPECT_EQ(digitsShown(), 4u);
    // An unchanged power and a loss have no gain to count up, yet the page must still close by
    // itself within 2 seconds.
    for (const int newPower : {1000, 900}) {
        page.showByDegree(1000, newPower);
        game.wait(1);
        EXPECT_TRUE(page.IsShow());
        game.wait(1);
        EXPECT_FALSE(page.IsShow());
    }
}

TEST(Tips, GainsInPowerThatNobodyHasSeenAddUp) {
    InWorld game;
    DegreeTips& page = DegreeTips::getInstance();
    UIManager::showUI("NpcTalkUI");
    game.wait(0.2);
    // While the talk window is open the page stays unseen, so the three gains of 100 become a
    // single +300 once it closes. The sign is a child too, hence four children.
    for (int64_t power = 1000; power < 1300; power += 100) {
        page.showByDegree(power, power + 100);
        game.wait(0.2);
    }
    UIManager::closeUI("NpcTalkUI");
    game.wait(0.7);
    EXPECT_EQ(page.bg()->find("PanelAddNum")->childCount(), 4u) << "+300";
    game.wait(0.6);  // now it counts
    // The +300 has been seen and is not carried over: 9 + 2 gives +11, three children.
    page.showByDegree(1300, 1309);
    page.showByDegree(1309, 1311);
    game.wait(0.2);
    EXPECT_EQ(page.bg()->find("PanelAddNum")->childCount(), 3u) << "+11";
    // Adds 89 to the 11 still waiting, which makes +100 and a fourth child, where 89 alone would
    // give three. The number has to stay visible on every frame of the change.
    page.showByDegree(1311, 1400);
    for (int frame = 0; frame < 6; ++frame, game.frames()) EXPECT_TRUE(game.sees("PanelNum")) << frame;
    EXPECT_EQ(page.bg()->find("PanelAddNum")->childCount(), 4u) << "+100";
}

TEST(Tips, GainsWaitForWhoeverSpeaks) {
    OnlineGame game;
    game.enterWorld();
    game.wait(5);  // the greetings
    const Node& effects = *TipsLayer::Instance().child("tipsEffectLayer");
    const auto seen = [&] {
        // An effect layer can be on screen and empty, so its children are checked too.
        return std::array{game.sees("PanelNum"), effects.isOnScreen() && effects.childCount() > 0,
                          game.seesText("获得宝剑")};
    };
    constexpr std::array kAll{true, true, true}, kNone{false, false, false};
    DegreeTips::getInstance().showByDegree(900, 1000);
    TipsLayer::Instance().showMyLevelUp();
    TipsLayer::Instance().showNoticeMsg_1("获得宝剑");
    game.wait(0.5);
    ASSERT_EQ(seen(), kAll);
    UIManager::showUI("NpcTalkUI");
    // More than the 4 seconds after which all three are gone below. That they are back when the
    // window closes shows that their time stood still while they were hidden.
    game.wait(5);
    EXPECT_EQ(seen(), kNone);
    UIManager::closeUI("NpcTalkUI");
    game.wait(0.5);
    EXPECT_EQ(seen(), kAll);
    game.wait(4);
    EXPECT_EQ(seen(), kNone);
}

TEST(Tips, TheBubbleGrowsWithItsTextAndATouchClosesIt) {
    Game game;
    TipsUI& bubble = TipsUI::getInstance();
    ASSERT_TRUE(bubble.Show());
    // The last argument shifts the bubble sideways from x 640, here by 100 to the left. The long
    // text must stay above the lower edge of the box, which therefore has to grow with it.
    bubble.InitData(std::string(200, 'x'), 250, {}, -100);
    const Rect box = bubble.bg()->worldBox(), text = bubble.bg()->find("text")->worldBox();
    EXPECT_NEAR(box.center().x, 640 - 100, 1);
    EXPECT_GT(text.y, box.y);
    game.touch(kCorner);
    game.wait(0.2);
    EXPECT_FALSE(bubble.IsShow());
}

TEST(PetTips, AnAdvancementShowsItsGainsAndOnlyANewQualityASkill) {
    Game game;
    tips::show<PetJinhuaOK>(kOrigin)->initDataView({102, 30, 2, 5, 3, 1});
    EXPECT_EQ(game.textOf("ll_label"), "7.0");
    EXPECT_EQ(game.textOf("ll_label_2"), "7.7 (力量+ 41.0)");
    EXPECT_TRUE(game.sees("skillPanel"));
    EXPECT_FALSE(game.seesText("<20|")) << "a run header that isn't understood is printed";
    // The same tip with data that brings no new quality, so the skill panel of the call before
    // must not reappear.
    tips::show<PetJinhuaOK>(kOrigin)->initDataView({102, 30, 2, 1, 2, 2});
    EXPECT_FALSE(game.sees("skillPanel"));
    // The result fits the first number plus a tenth of the second: 100 + 25 / 10 = 102.5, while
    // 30,0 becomes plain 30. A tag that is never closed stays as it is.
    EXPECT_EQ(withFirstLevelValues("<fun>100,25</fun>和<fun>30,0</fun>，<fun>1"), "102.5和30，<fun>1");
}

TEST(PetTips, AnOwnedPetBecomesStonesAndTheChestGoesOn) {
    Game game;
    PetInfoData::getInstance().addPetInfo(Value::table({{"oid", 9}, {"id", 102}, {"quality", 3}}));
    // A given count is used as it stands; without one, unlock 2 at quality 3 yields 15 stones. The
    // last two cases show no conversion text at all.
    const std::pair<PetUnlock::Data, std::string> cases[] = {
        {{.tag = 102, .qua = 3, .count = 20}, "已拥有该助战，3品助战转化为元神石20个"},
        {{.tag = 102, .qua = 3, .unlock = 2}, "已拥有该助战，3品助战转化为元神石15个"},
        {{.tag = 102, .qua = 4, .unlock = 2}, ""},
        {{.tag = 102, .qua = 3, .unlock = 1}, ""}};
    for (const auto& [data, text] : cases) EXPECT_EQ(tips::show<PetUnlock>(kOrigin, data)->get("tips").text(), text);

    int closings = 0;
    // Subscribed only after the tips above have replaced each other, so the single closing counted
    // is the one by the button.
    const Subscription listening = petTipClosed.subscribe([&] { ++closings; });
    game.tap("close");
    EXPECT_EQ(closings, 1);
    EXPECT_FALSE(g_petUnlock);
}

TEST(ErrorDisplays, TheLogTipShowsAnErrorWhenSwitchedOnUntilItsButtonIsPressed) {
    Game game;
    // Both reports count as errors; the setting only decides whether a tip appears.
    game.expectErrors(2);
    reportError("a timer", "quiet");
    EXPECT_FALSE(tips::getCurShowTips());
    settings().g_ShowErrorLog = true;
    reportError("a timer", "loud");
    EXPECT_THAT(game.textOf("txt"), testing::HasSubstr("loud"));
    game.tap("close");
    EXPECT_FALSE(tips::getCurShowTips());
}

TEST(ErrorDisplays, AFailedStartShowsTheRepairDialogWhoseButtonQuits) {
    // Answers every request with 404, so the repair finds nothing to download. Declared before the
    // game, it is destroyed after it and stays reachable throughout.
    const loopback::Server web = loopback::web([](auto&) { return loopback::httpReply("", 404); });
    Game game({.start = Game::Start::Splash});
    settings().recoverPublicKey = Digest::base64Encode(std::string(32, 'k'));
    // Set before the error is reported, because that report is what brings up the repair dialog.
    settings().g_VersionFileUrl = web.url("/Api/");
    game.expectErrors(1);
    reportError("the start", "broken");
    const std::string whileRepairing = game.textOf("box__txt");
    EXPECT_TRUE(game.sees("box__txt"));
    // While the repair runs there is no button to press. The confirm button appears with a new
    // text when the repair has ended, and the game quits only when it is pressed.
    EXPECT_FALSE(game.sees("box__btnConfirm") || game.sees("box__btnClose"));
    ASSERT_TRUE(game.waitFor("box__btnConfirm", 30));
    EXPECT_NE(game.textOf("box__txt"), whileRepairing);
    EXPECT_FALSE(Director::isQuitting());
    game.tap("box__btnConfirm");
    EXPECT_TRUE(Director::isQuitting());
}

}  // namespace
}  // namespace vuro
