/*
 * Fills groups of home buttons with data, has them drawn and checks where they stand, what they
 * count down and what a tap on them opens. setHomeBtnData only records a button; ShowHomeBtnData
 * turns the records into units, which are then found by group and by a place that counts from one.
 * CallLog notes the calls that reach other windows, so a tap can be judged without opening them.
 * Held buttons wait in GameFunctionOpen until the hero's level reaches theirs.
 */
#include "features/shortcuts/HomeShortcuts.h"

#include "core/func/Times.h"
#include "features/entry/InWorld.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "model/gates/GameFunctionOpen.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace testing;
using namespace HomeShortcuts;

// Needs a button that has been drawn, since unit gives null for one that hasn't.
std::string timeOf(int group, int place = 1) { return unit(group, place)->find<Widget>("txtTime")->text(); }
void tap(Game& game, int group, int place = 1) { game.touch(unit(group, place)->find("btnIcon")->worldBox().center()); }

TEST(HomeShortcuts, StandInTwoRowsByGroupAndKeepTheirPlacesAsTags) {
    InWorld game({.draw = true});
    const int64_t now = Func::getCurServerTime();
    setHomeBtnData(58, {.btnType = 59});
    setHomeBtnData(2, {.btnType = 987, .id = 11});  // has no icon
    setHomeBtnData(2, {.btnType = 1, .endTime = now + 3600, .id = 12});
    setHomeBtnData(5, {.btnType = 6, .endTime = now + 500'000, .effect = true});
    setHomeBtnData(56, {.btnType = 55, .endTime = now + 60, .effect = true, .titleTxt = "次日领取"});
    setHomeBtnData(91, {.btnType = 80});
    EXPECT_FALSE(unit(58));
    ShowHomeBtnData();
    Home::setOpenBtnIcon(4);

    // A record without an icon draws nothing but still takes its place, so the next button of
    // group 2 is found at place 2, not 1.
    EXPECT_FALSE(unit(2, 1) || unit(91));
    EXPECT_EQ(unit(2, 2)->name(), "iconBtn1");
    EXPECT_EQ(unit(2, 2)->position(), Vec2(0, 0));
    EXPECT_EQ(unit(58)->position(), Vec2(156, 0));
    EXPECT_EQ(unit(56)->position(), Vec2(-182, -78));
    EXPECT_FALSE(Home::getChild("PanelOpen")->worldBox().intersects(unit(56)->worldBox()));
    EXPECT_GT(unit(5)->childCount(), unit(58)->childCount());
    game.wait(1.5);
    game.shot("shortcuts/few");

    // Enough buttons to crowd the rows: they must shrink to fit between the head panel and btnFB,
    // yet stay above three quarters of their size.
    for (const auto& [group, icon] :
         {std::pair(1, 0), {2, 2}, {2, 3}, {3, 4}, {6, 7}, {8, 8}, {54, 51}, {57, 60}, {80, 80}})
        setHomeBtnData(group, {.btnType = icon});
    ShowHomeBtnData();
    Home::showFBBtn(true);
    game.wait(1);
    game.shot("shortcuts/many");
    EXPECT_LE(unit(80)->worldBox().right(), Home::getChild("btnFB")->worldBox().x);
    EXPECT_GE(unit(1)->worldBox().x, Home::getChild("PanelHead")->worldBox().right());
    EXPECT_GT(unit(1)->scale().x, 0.75f);

    setLoginWin();
    EXPECT_THAT(mBtnData(), IsEmpty());
}

TEST(HomeShortcuts, CountDownEverySecond) {
    InWorld game;
    const int64_t now = Func::getCurServerTime();
    const std::pair<int64_t, const char*> cases[] = {
        {86401, "剩余2天"}, {86400, "24:00:00"}, {59, "00:00:59"}, {-5, "00:00:00"}};
    // Records of the same group and type are added, not replaced, so the four cases stand at
    // places 1 to 4. 86401 seconds is just over a day and is rounded up to 2 days, while exactly
    // 86400 is still shown as a clock.
    for (const auto& [left, text] : cases) setHomeBtnData(2, {.btnType = 1, .endTime = now + left});
    setHomeBtnData(3, {.btnType = 4, .endTime = now + 59});  // doesn't count down
    setHomeBtnData(56, {.btnType = 55, .endTime = 0, .titleTxt = "可领取"});
    setHomeBtnData(kTowerGroup, {.btnType = 53, .endTime = 0});
    CallLog::listen("LingLongTaUI", "checkIsOpen");
    for (int i = 0; i < 3; ++i) ShowHomeBtnData();
    for (int place = 1; const auto& [left, text] : cases) {
        EXPECT_EQ(unit(2, place)->find("imgBg")->isVisible(), left > 0);
        EXPECT_EQ(timeOf(2, place++), text);
    }
    EXPECT_EQ(timeOf(3), "");
    EXPECT_EQ(timeOf(56), "可领取");

    CallLog::take();
    // 1200 frames are 40 seconds at 30 a second. The set keeps each text once, so a skipped second
    // would leave too few. The calls to checkIsOpen count the ticks: if each of the three draws
    // had started a countdown of its own, there would be about 120.
    std::set<std::string> times;
    for (int frame = 0; frame < 40 * 30; ++frame) game.frames(1), times.insert(timeOf(2, 3));
    EXPECT_THAT(times, SizeIs(AnyOf(40, 41))) << "none is left out";
    EXPECT_THAT(CallLog::take(), SizeIs(AnyOf(40, 41))) << "one chain, however often it was drawn";
}

TEST(HomeShortcuts, RemovalTakesTheFirstOfAType) {
    const InWorld game;
    for (const int id : {1, 2}) setHomeBtnData(2, {.btnType = 1, .id = id});
    EXPECT_FALSE(delHomeBtnData(2, 3) || delHomeBtnData(4, 1));
    // The third argument has the group drawn again; without it unit(2) would find nothing, as this
    // test never calls ShowHomeBtnData.
    EXPECT_TRUE(delHomeBtnData(2, 1, true));
    EXPECT_EQ(unit(2)->child("btnIcon")->tag(), 2);
    EXPECT_TRUE(delHomeBtnData(2, 1));
    EXPECT_THAT(mBtnData(), IsEmpty());
}

TEST(HomeShortcuts, ATapOpensTheGroupsFeature) {
    InWorld game;
    CallLog::listen("RewardUI", "showRewardByType");
    CallLog::listen("HongBaoQHB", "Show");
    for (const char* window : {"YjlcOneRewardUI", "YjlcTwoRewardUI"}) CallLog::listen(window, "Show");
    const struct {
        int group, place, id;
        std::vector<std::string> calls;
    } cases[] = {
        {1, 1, 31, {"RewardUI.showRewardByType(2,31)"}},
        {2, 2, 12, {"RewardUI.showRewardByType(30,12)"}},
        {4, 1, 0, {"HongBaoQHB.Show()"}},
        {4, 2, 0, {}},
        {54, 1, 1, {"YjlcOneRewardUI.Show()"}},
        {54, 1, 2, {"YjlcTwoRewardUI.Show()"}},
        {59, 1, 0, {"RewardUI.showRewardByType(80,0)"}},
        {81, 1, 0, {}},
        {82, 1, 0, {"RewardUI.showRewardByType(82,0)"}},
        {83, 1, 0, {}},
    };
    for (const auto& each : cases) {
        reset();
        // Places before the tapped one are filled with id -1, so a tap that took the wrong button
        // would show up in the logged arguments.
        for (int place = 1; place <= each.place; ++place)
            setHomeBtnData(each.group, {.id = place == each.place ? each.id : -1});
        ShowHomeBtnData();
        tap(game, each.group, each.place);
        EXPECT_EQ(CallLog::take(), each.calls) << each.group;
    }
    // A button's group is passed multiplied by indexRate; called this way, the handler needs no
    // drawn button.
    HomeBtnChickCall(58 * indexRate);
    EXPECT_THAT(CallLog::take(), ElementsAre("RewardUI.showRewardByType(5,0)"));

    setHomeBtnData(1, {});
    ShowHomeBtnData();
    // The tap goes through real touch handling, so disabling the panel must stop the buttons
    // inside it as well.
    dynamic_cast<Widget&>(*Home::getChild("PanelBtn")).setEnabled(false);
    tap(game, 1);
    EXPECT_THAT(CallLog::take(), IsEmpty());
}

TEST(HomeShortcuts, TheCarnivalCalmsDownAndTheGiftIsClaimedWhenDue) {
    InWorld game;
    for (const int icon : {1, 2}) setHomeBtnData(kCarnivalGroup, {.btnType = icon, .effect = true});
    setHomeBtnData(56, {.btnType = 55});
    ShowHomeBtnData();
    tap(game, kCarnivalGroup);
    EXPECT_TRUE(UIManager::isShow("KFHDBaseUI"));
    EXPECT_EQ(unit(kCarnivalGroup)->name(), "iconBtn52");
    // Opening the window leaves a single button without effect where there were two with it.
    EXPECT_FALSE(unit(kCarnivalGroup, 2) || mBtnData().at(kCarnivalGroup)[0].effect);
    UIManager::closeUI("KFHDBaseUI");
    game.wait(0.3);

    tap(game, 56);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("星将助战在16级开放")));
    g_yuanShiTianZunData = Value::table({{"4", 1}});
    tap(game, 56);
    game.wait(0.2);
    EXPECT_THAT(game.server.receivedScripts("SDA_get_award"), ElementsAre(Value::table({{"p1", 2}})));
}

TEST(HomeShortcuts, AHeldButtonComesWithTheLevelUpThatReachesItsLevel) {
    using namespace GameFunctionOpen;
    InWorld game;
    const auto riseTo = [&](int level) {
        game.say(S2C_EXP_LEVEL, Value::table({{"1", game.oid()}, {"2", level}}));
        game.say(S2C_LEVEL_UP, Value::table({{"oid", game.oid()}}));
        game.wait(1);
        clearGroup(58);  // the mines' button follows the level by a rule of its own
    };
    EXPECT_FALSE(checkIconBtnShowById(g_shouChongIconBtnId, HeldIcon{1, {}}));
    // Held under the same id as the line before, and at level 20 only this group appears: the
    // later button takes the place of the earlier one.
    EXPECT_FALSE(checkIconBtnShowById(g_shouChongIconBtnId, HeldIcon{kPermanentRechargeGroup, {.id = 1}}));
    EXPECT_FALSE(checkIconBtnShowById(g_kaiFuKuangHuanIconBtnId, HeldIcon{kCarnivalGroup, {}}));
    EXPECT_FALSE(checkIconBtnShowById(g_kaiFuQiTianPaiHangIconBtnId, HeldIcon{53, {.btnType = 8}}));
    EXPECT_TRUE(checkIconBtnShowById(6));
    delIconBtnShowById(g_kaiFuKuangHuanIconBtnId);
    riseTo(19);
    EXPECT_THAT(mBtnData(), IsEmpty());
    riseTo(20);
    EXPECT_THAT(mBtnData(), ElementsAre(testing::Key(kPermanentRechargeGroup)));
    EXPECT_TRUE(unit(kPermanentRechargeGroup));

    // The button doesn't come back at 30, so a held button is handed out once and then forgotten.
    clearGroup(kPermanentRechargeGroup);
    riseTo(30);
    EXPECT_THAT(mBtnData(), ElementsAre(testing::Key(53)));
}

}  // namespace
}  // namespace vuro
