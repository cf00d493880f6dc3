/*
 * Drives the rewards hub by taps, recharges, claims and pushed script messages, then compares what
 * the client shows and lists with what reached the server. Messages are tables with numbered keys,
 * which activity and listOf build for the recharge events. Hub entries are addressed by a type
 * index and a data id. What has to travel between client and server needs some game time before it
 * can be checked.
 */
#include "features/rewards/HubGame.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "features/rewards/recharge/EndTexts.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/MYCardData.h"
#include "server/features/rewards/Cards.h"
#include "server/features/rewards/Rewards.h"

namespace vuro {
namespace {

using namespace RewardType;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

// Six tiers ask for 100 to 600 and field 20 sets the progress to 250, so two are reached and the
// third stands at 250/300. The first tiersTaken tiers are marked as claimed: 2 marks those of 100
// and 200, 6 or more marks them all.
Value activity(int id, int kind, std::string name, int tiersTaken = 0) {
    Value tiers = Value::list();
    for (int tier = 0; tier < 6; ++tier)
        tiers.append(Value::table({{"1", 100 * (tier + 1)}, {"3", int(tier < tiersTaken)}, {"4", 1}}));
    return Value::table({{"1", id}, {"2", kind}, {"20", 250}, {"100", tiers}, {"200", name + "!"}, {"201", name}});
}

Value listOf(std::initializer_list<Value> activities, int day = 1) {
    return Value::table({{"300", day}, {"301", Value::list(activities)}});
}

TEST(RewardRecharge, TheFirstRechargeMovesOnTierByTier) {
    HubGame game(30);
    game.touchNode(*HomeShortcuts::unit(1)->child("btnIcon"));
    game.frames(2);
    EXPECT_EQ(game.textOf("txtOpt"), "充点小钱");
    game.recharge(300);
    EXPECT_EQ(
        std::ranges::count_if(game.notices, [](const auto& text) { return text.find("神工石碎片") != text.npos; }), 1)
        << "three shares of the bonus are one piece of news";
    EXPECT_EQ(game.textOf("txtOpt"), "领 取");
    game.claim("btnConfirm");
    EXPECT_EQ(game.inBag(143), 1);
    EXPECT_EQ(game.textOf("btnType2__txtBtn"), "再充礼包");
    EXPECT_TRUE(HomeShortcuts::isHomeBtnDataExist(1, 51));
    game.claim("btnConfirm");
    EXPECT_EQ(game.server.receivedScripts("lpm_c2s_msg_2").back(), Value::table({{"1", 101}, {"2", 1}}));
    EXPECT_EQ(game.textOf("txtOpt"), "充点小钱");
    EXPECT_EQ(rechargeActivities().find({czhlsIndex, 106})->bonusCount, 3);

    game.recharge(680);
    game.claim("btnConfirm");
    // With this claim the entry leaves the list, so the hub may not stay on its key and turns to
    // the front entry.
    EXPECT_FALSE(RewardHub::isDataIdInBtnList(sclbIndex));
    EXPECT_EQ(RewardHub::shownEntry(), RewardHub::btnListData().front().key());
}

TEST(RewardRecharge, TheFirstRechargesItemsExplainThemselves) {
    HubGame game(15);
    game.open(sclbIndex);
    const std::vector<Node*> cells = Hands::findOnScreen("itemListSv")->children();
    // The hero starts at 15, one level short of the notice's 16, so the same item answers
    // differently once the level is raised below.
    game.touchNode(*cells.at(0));
    EXPECT_THAT(game.notices, Contains("主角达到16级开放助战功能"));
    game.touchNode(*cells.at(1));
    EXPECT_TRUE(UIManager::isShow("ItemSourceTips"));
    EXPECT_TRUE(game.seesText("神工石"));
    UIManager::closeUI("ItemSourceTips");
    OwnPlayer::getInstance().setLevel(16);
    game.touchNode(*Hands::findOnScreen("itemListSv")->children().at(0));
    EXPECT_TRUE(game.seesText("使用后林冲前来助战"));
}

TEST(RewardRecharge, AnEventThatArrivesChangesNeitherTheOpenPageNorItsClaim) {
    HubGame game;
    game.push("lpm_s2c_msg_1", listOf({activity(1, 1, "甲"), activity(7, 2, "乙"), activity(8, 2, "丙")}));
    game.open(lcjlIndex, 8);
    // Kept as a pointer, because the check after the pushes wants the very same node; a page
    // rebuilt with equal contents would fail it.
    const Node* page = Hands::findOnScreen("PanelList");

    game.push("S34", Value::table({{"1", 1}, {"2", 77}, {"3", "丁"}, {"20", 1}}));
    game.push("lpm_s2c_msg_1", listOf({activity(8, 2, "丙"), activity(9, 2, "戊"), activity(3, 3, "己")}));
    EXPECT_EQ(Hands::findOnScreen("PanelList"), page);
    EXPECT_EQ(game.textOf("txtTile"), "丙!");
    EXPECT_FALSE(RewardHub::checkAwardTypeByIdx(lcjlIndex, 7));
    EXPECT_TRUE(game.seesText("己"));
    // Progress is capped at the goal: 250 reads 200/200 in the second row and 250/300 in the
    // third.
    EXPECT_EQ(game.inRow(2, "txtCount")->text(), "200/200");
    EXPECT_EQ(game.inRow(3, "txtCount")->text(), "250/300");

    game.claimRow(2, "btnGet");
    EXPECT_THAT(game.server.receivedScripts("lpm_c2s_msg_2"), ElementsAre(Value::table({{"1", 8}, {"2", 1}})));
}

TEST(RewardOffers, ANewListOfPacksKeepsTheShownPackOrElseTurnsToTheFirstEntry) {
    HubGame game;
    // Pushes packs of the given groups and returns the entry shown afterwards, which is empty
    // while the hub is closed. Field 203 ends in 0, so that their arrival doesn't open the hub.
    const auto list = [&](std::initializer_list<int> groups) {
        Value packs = Value::list();
        for (const int group : groups)
            packs.append(Value::table({{"1", group}, {"10", 2'000'000'000}, {"203", valueToString(group, "|||0")}}));
        game.push("ltl_s2c_msg_1", packs);
        return RewardHub::shownEntry();
    };
    EXPECT_FALSE(list({4, 5}));
    const auto first = [] { return RewardHub::btnListData().front().key(); };
    game.open(xslbIndex, 5);
    EXPECT_EQ(list({3, 5}), (HubKey{xslbIndex, 5}));
    EXPECT_EQ(list({3}), first());
    game.open(mrqdIndex);
    // Otherwise the next check could pass just because the front entry was shown already.
    ASSERT_NE(RewardHub::shownEntry(), first());
    EXPECT_EQ(list({4, 5}), first());
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(xslbIndex, 4)->red);
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(xslbIndex, 5)->red) << "it has been looked at";
    // Goes over a copy, because delAwardType changes the list that btnListData gives out.
    for (const HubEntry& entry : std::vector(RewardHub::btnListData()))
        RewardHub::delAwardType(entry.type, entry.dataId);
    list({});
    EXPECT_TRUE(game.waitUntil([] { return !UIManager::isShow("RewardUI"); }));
}

TEST(RewardOffers, AFirstRechargeThatIsAllClaimedAsksForNothing) {
    HubGame game;
    game.push("lpm_s2c_msg_1", listOf({activity(1, 1, "甲", 1)}));
    game.open(sclbIndex, 1);
    EXPECT_THAT(game.textOf("txtNeed"), HasSubstr("即可领取"));
    game.push("lpm_s2c_msg_1", listOf({activity(1, 1, "甲", 9)}));
    EXPECT_EQ(game.textOf("txtNeed"), "");
}

// The cases build on each other in one game, and told notes a page with a plus for a record and a
// minus for none. Up to day 7 the activity is on page 1 while nothing is taken and on page 2 after
// a claim. With all six tiers taken, or on day 8, both pages are emptied and the hub lists it
// instead.
TEST(RewardRecharge, ThePermanentRechargeGoesToItsGiftPagesInTheFirstWeek) {
    HubGame game;
    std::string told;
    const Subscription listening = rechargeActivities().permanentChanged.subscribe(
        [&](int page, const RechargeActivity* record) { told += valueToString(page, record ? "+" : "-"); });
    const std::tuple<int, int, const char*, bool> cases[] = {
        {7, 0, "1+", false}, {7, 2, "1-2+", false}, {3, 6, "1-2-", true}, {3, 1, "1-2+", false}, {8, 1, "1-2-", true}};
    for (const auto& [day, taken, expected, listed] : cases) {
        game.push("lpm_s2c_msg_1", listOf({activity(5, 2, "永久累充", taken)}, day));
        EXPECT_EQ(std::exchange(told, ""), expected) << day << " " << taken;
        EXPECT_EQ(RewardHub::checkAwardTypeByIdx(lcjlIndex, 5), listed) << day << " " << taken;
    }
}

TEST(RewardRecharge, FarEndsAreNoDates) {
    constexpr int64_t kStart = 1'781'092'800, kYear = 365 * HubGame::kDay;
    // The hour text still gives a date three years after the start but not after twenty. For the
    // minute text the change falls between one and two years, and a missing end gives an empty
    // text.
    EXPECT_THAT(endHourText({.start = kStart, .end = kStart + 3 * kYear}), HasSubstr("活动结束时间:2029年6月"));
    EXPECT_EQ(endHourText({.start = kStart, .end = kStart + 20 * kYear}), "");
    EXPECT_THAT(endMinuteText({.start = kStart, .end = kStart + kYear}), HasSubstr("分结束"));
    EXPECT_EQ(endMinuteText({.start = kStart, .end = kStart + 2 * kYear}), "永久");
    EXPECT_EQ(endMinuteText({.start = kStart}), "");
}

TEST(RewardOffers, ALimitedPackCountsDownAndLeavesOnceTheHubIsClosed) {
    HubGame game(20);
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(xslbIndex, 1)->red);
    game.tap("iconBtn1__btnIcon");
    game.frames(2);
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(xslbIndex, 1)->red);
    EXPECT_THAT(game.textOf("timeTxt"), HasSubstr("1小时59分"));
    game.passTime(3600);
    EXPECT_THAT(game.textOf("timeTxt"), testing::StartsWith("59分"));

    game.passTime(3600);
    EXPECT_FALSE(game.sees("buyBtn"));
    // The button is gone by now, so buy is called directly to see that the server holds to the end
    // time by itself.
    LimitedPacks::find(1)->buy();
    LimitedPacks::checkXslbEndTime();
    game.wait(16);
    EXPECT_EQ(game.inBag(609), 0) << "the server refuses it";
    EXPECT_TRUE(game.sees("endedTxt"));

    UIManager::closeUI("RewardUI");
    // The ended pack stayed visible while the hub was open. Now it goes from the list and the home
    // screen, and sending the packs again doesn't bring the hub up.
    server::showLimitedPacks(game.player());
    game.wait(16);
    EXPECT_FALSE(UIManager::isShow("RewardUI"));
    EXPECT_FALSE(RewardHub::isDataIdInBtnList(xslbIndex));
    EXPECT_FALSE(HomeShortcuts::unit(2));
}

TEST(RewardOffers, APackIsBoughtWithGoldThatCountsAsSpent) {
    HubGame game(45);
    server::showLimitedPacks(game.player());
    game.wait(0.5);
    EXPECT_EQ(RewardHub::shownEntry(), (HubKey{xslbIndex, 1}));
    // Emptied first so that the sums are exact: 38 is too little for pack 2, and with 30 more the
    // two packs cost 66 of 68, which leaves 2.
    game.player().role.coins[g_COINS_COIN] = 0;
    ASSERT_TRUE(server::grant(game.player(), server::Goods::coin(g_COINS_COIN, 38)));
    game.wait(0.3);
    game.open(xslbIndex, 2);
    game.claim("buyBtn");
    EXPECT_TRUE(game.seesText("元宝不足，是否前往充值？"));
    EXPECT_THAT(game.server.receivedScripts("ltl_c2s_msg_1"), IsEmpty());
    tips::close();

    ASSERT_TRUE(server::grant(game.player(), server::Goods::coin(g_COINS_COIN, 30)));
    const int64_t before = game.inBag(106);
    for (const int pack : {2, 1}) {
        game.open(xslbIndex, pack);
        game.claim("buyBtn");
        EXPECT_FALSE(RewardHub::checkAwardTypeByIdx(xslbIndex, pack));
    }
    EXPECT_EQ(game.inBag(106), before + 10);
    EXPECT_EQ(game.player().role.coinsOf(g_COINS_COIN), 2);
    EXPECT_TRUE(RewardHub::getAwardTypeByIdx(ljxfIndex, 103)->red);
}

TEST(RewardOffers, APacksPicturesArePlainNames) {
    // The second part is a path, so bg_qihun is taken in its place. The third is a plain name and
    // is kept, and the 1 at the end sets opensHub.
    const LimitedPack pack = LimitedPack::from(Value::table({{"203", "9|../../skin/close|text_2|1"}}));
    EXPECT_EQ(pack.background, "bg_qihun");
    EXPECT_EQ(pack.titleImage, "text_2");
    EXPECT_TRUE(pack.opensHub);
}

TEST(RewardCards, ItemsExtendTheMonthCard) {
    HubGame game;
    for (const int item : {g_ITEM_YUE_KA, g_ITEM_BAN_NIAN_KA}) {
        ASSERT_TRUE(server::grant(game.player(), server::Goods::item(item)));
        game.wait(0.3);
        game.tap("opBtn");
        game.wait(0.3);
        EXPECT_EQ(game.inBag(item), 0);
    }
    game.open(mycardIndex);
    // The first item gives 30 days and the second adds 180 to them instead of replacing them.
    EXPECT_EQ(game.textOf("txtTips1"), "月卡剩余天数：210天");
}

TEST(RewardCards, GiveDailyAndWeeklyAndAskToBeRenewed) {
    HubGame game;
    EXPECT_FALSE(RewardHub::isDataIdInBtnList(mycardIndex));
    server::extendCard(game.player(), server::CardKind::Month);
    game.frames(3);
    game.open(mycardIndex);
    EXPECT_EQ(game.textOf("txtTips1"), "月卡剩余天数：30天");
    // The third tap asks for the daily gift again; the client answers with a notice and sends only
    // two requests.
    for (const char* button : {"btnGet1", "btnGet2", "btnGet1"}) game.claim(button);
    EXPECT_THAT(game.server.receivedScripts("PGB_C2S_award"), SizeIs(2));
    EXPECT_THAT(game.notices, Contains("您已经领取过了每日礼包，请明天再来吧！"));
    EXPECT_EQ(game.player().role.coinsOf(g_COINS_BIND_COIN), 130);
    EXPECT_FALSE(RewardHub::getAwardTypeByIdx(mycardIndex)->red);

    EXPECT_EQ(server::withCardBonus(game.player().role, {.exp = 200}).exp, 210);
    server::extendCard(game.player(), server::CardKind::Year);
    EXPECT_EQ(server::withCardBonus(game.player().role, {.exp = 200}).exp, 220);
    game.passTime(HubGame::kDay);
    // The month card's days stand still while the year card runs, so it keeps its 30, whereas the
    // daily gift is due again.
    EXPECT_EQ(game.textOf("txtTips2"), "月卡剩余天数：30天（冻结中）");
    EXPECT_EQ(game.textOf("txtGet1"), "可领取");
    game.claim("ckdjTxt");
    EXPECT_EQ(RewardHub::shownEntry(), HubKey{nktqIndex});

    const int64_t now = Func::getCurServerTime();
    // 36 hours are a day and a half and are told as 2 days, since a part counts as a whole day.
    game.push("lcm_s2c_msg_1", Value::table({{"1", now + 9 * HubGame::kDay}, {"2", now + 36 * 3600}}));
    EXPECT_TRUE(game.seesText("您的年卡时间只剩余2天了，需要续费吗？"));
    game.push("lcm_s2c_msg_1", Value::table({{"1", now + 9 * HubGame::kDay}, {"2", now - 1}}));
    EXPECT_EQ(myCardData().GetMyCardInfo(), (MyCardInfo{.monthFlag = MyCardInfo::Runs, .monthDays = 9}));
}

}  // namespace
}  // namespace vuro
