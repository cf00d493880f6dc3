/*
 * Feeds server messages to a running InWorld game and checks what the client makes of them: the
 * window members called, the pages shown, the scores kept, the notices told and the scripts sent
 * back. Messages go in through send() or sayScript(). Where a window's member is the target,
 * CallLog has to listen before the message is sent, and take() then hands over the calls logged so
 * far. The tests keep one game through their steps, so a later check often rests on a page, map
 * type or score left by an earlier message.
 */
#include "base/Json.h"
#include "core/func/RichEscape.h"
#include "core/func/Times.h"
#include "core/state/CrossServer.h"
#include "features/battle/Fights.h"
#include "features/battle/fight/CombatState.h"
#include "features/entry/InWorld.h"
#include "features/purchase/Purchase.h"
#include "features/relay/ExchangeShops.h"
#include "network/Protocol.h"
#include "server/features/battle/Fights.h"
#include "support/CallLog.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using UIManager::isShow;

// Wraps the payload in the table the client's script dealer reads, with the message under "fn" and
// the parsed JSON under "data". The text has to be valid JSON, since the parse result is unwrapped
// unchecked; a bare word must therefore carry its own quotes, as in R"("120")".
void send(InWorld& game, std::string_view message, std::string_view json = "null") {
    game.say(S2C_SCRIPT_DEAL, Value::table({{"fn", message}, {"data", parseJson(json).value()}}));
}

void enterMapOfType(InWorld& game, int type) { game.sayScript("s2c_instance_info", Value::table({{"type", type}})); }

// One message with its payload and the calls it must cause, in order. Each call is written as
// "Window.member(arguments)"; an empty list means that the message must reach none of the members
// listened to.
struct Handover {
    const char *message, *payload;
    std::vector<std::string> calls;
};

// Listens to every member that any of the cases names, so that a call too many shows as well.
void expectHandovers(InWorld& game, const std::vector<Handover>& cases) {
    for (const Handover& one : cases) {
        for (const std::string& call : one.calls) {
            // The expected text also yields what to listen to. In "KuaFuTeamUI.UpdateTeam(7)" the
            // dot is at 11 and the parenthesis at 22, so the window is the first 11 characters and
            // the member the 10 from position 12. A text without a dot or parenthesis would break
            // this.
            const size_t dot = call.find('.');
            CallLog::listen(call.substr(0, dot), call.substr(dot + 1, call.find('(') - dot - 1));
        }
    }
    for (const Handover& one : cases) {
        send(game, one.message, one.payload);
        // Taking the log in each round keeps one case's calls out of the next. The lists are
        // compared whole, so a missing, extra or reordered call fails.
        EXPECT_EQ(CallLog::take(), one.calls) << one.message << " " << one.payload;
    }
}

TEST(Relay, PayloadsReachTheirWindows) {
    InWorld game;
    // Cases of the same message mark where its payload stops being accepted. S19 wants a list of
    // three and swaps the first two, so [4, 5, 6] arrives as (5,4,6), while two values or a table
    // keyed "1" to "3" arrive nowhere. LLBT_S2C_5 sets the level 4 both times, but with "262" at 1
    // TowerChallengeLose stays out.
    expectHandovers(
        game, {
                  {"S300", "null", {"KuaFuTeamList.InitData()"}},
                  {"S307", "7", {"KuaFuTeamUI.UpdateTeam(7)"}},
                  {"S307", "null", {}},
                  {"s2c_wdd_an_ed", "7", {"JHMarrying.closeMe()"}},
                  {"S311", R"({"0": 1})", {"KuaFuTeamUI.UpdateLSZBInfo({})"}},
                  {"S311", R"({"1": 1})", {}},
                  {"S19", "[4, 5, 6]", {"GuaJiUI.SetQianData(5,4,6)"}},
                  {"S19", "[4, 5]", {}},
                  {"S19", R"({"1": 4, "2": 5, "3": 6})", {}},
                  {"s2c_can_use_double", R"({"use_double": "1"})", {"GuaJiUI.setCanUseDoubleData(1)"}},
                  {"s2c_can_use_double", "null", {}},
                  {"MT_S2C_3", R"({"1": 2})", {"FuQiSelGiftUI.showUI({})"}},
                  {"MT_S2C_3", R"({"1": 1})", {}},
                  {"SS_About", R"({"1": "3", "2": 4})", {"HelpUI.ShowByType(3,4)"}},
                  {"WXTZ_S2C_2", "5", {"RankUI.showRank(22)"}},
                  {"SJDT_S2C_2", "5", {"ShiJieDaTiTiMuUI.setZhengZaiDaTiData(5)", "ShiJieDaTiUI.updateUI()"}},
                  {"KFKH_S2C_3", R"({"2": 9})", {"TargetInfo.setData(9)"}},
                  {"GS5", "5", {"KMZLReadyUI.setOtherZhenRongData(5)"}},
                  {"GS6", R"({"0": 8})", {"KavremorZhiLuUI.setTopRankInfo(8)"}},
                  {"GS6", "[1]", {"KMZLRankUI.setRankInfo({})"}},
                  {"LLBT_S2C_5", R"({"261": 4})", {"LingLongTaUI.setCeng(4)", "TowerChallengeLose.OpenByLevel(4)"}},
                  {"LLBT_S2C_5", R"({"261": 4, "262": 1})", {"LingLongTaUI.setCeng(4)"}},
              });
    // The LLBT_S2C_5 cases stand last in the list, so this sees the pages as those left them. A
    // case added behind them could change what is checked here.
    EXPECT_FALSE(isShow("TargetInfo")) << "the end of a floor closes all pages";
}

TEST(Relay, ExchangeGoodsGoToTheShopOfTheirType) {
    InWorld game;
    const char *items = "s2c_echgshop_items", *update = "s2c_echgshop_update", *ask = "JrdjdhUI.getExchangeType()";
    // Makes JrdjdhUI answer the given type when asked, then empties the log so that earlier calls
    // don't count for the next message.
    const auto festivalShows = [](const Value& type) {
        CallLog::listen("JrdjdhUI", "getExchangeType", type);
        CallLog::take();
    };
    // Names the member that the last call went to, without its arguments, or gives an empty string
    // if the goods reached no shop that is listened to.
    const auto reached = [&](const char* message, const Value& type) {
        game.sayScript(message, Value::table({{"type", type}}));
        std::vector<std::string> calls = CallLog::take();
        // Asking JrdjdhUI for its type is logged like any other call. It has to go, or a message
        // that only asked would look as if it had been delivered.
        std::erase(calls, ask);
        return calls.empty() ? "" : calls.back().substr(0, calls.back().find('('));
    };
    CallLog::listen("HouseShop", "SetData");
    for (const char* shop : {"JrdjdhUI", "KuaFuJBSDH", "ExchangeUI"}) {
        CallLog::listen(shop, "setGoodsData");
        CallLog::listen(shop, "updateGoodsData");
    }
    // The shop depends on the goods' type and on the type the festival page has. Type 14 goes to
    // JrdjdhUI while that page has 14 too, but to KuaFuJBSDH when it has 30. Type 10 fills
    // HouseShop even though the festival page has 10 as well. Types 10, 5 and none are filled but
    // get no update, hence the empty last column.
    const struct {
        Value festival, type;
        std::string filled, updated;
    } cases[] = {
        {10, 10, "HouseShop.SetData", ""},
        {14, 14, "JrdjdhUI.setGoodsData", "JrdjdhUI.updateGoodsData"},
        {30, 14, "KuaFuJBSDH.setGoodsData", "KuaFuJBSDH.updateGoodsData"},
        {30, 21, "ExchangeUI.setGoodsData", "ExchangeUI.updateGoodsData"},
        {30, 5, "ExchangeUI.setGoodsData", ""},
        {{}, {}, "ExchangeUI.setGoodsData", ""},
    };
    for (const auto& one : cases) {
        festivalShows(one.festival);
        EXPECT_EQ(reached(items, one.type), one.filled) << one.type.toText();
        EXPECT_EQ(reached(update, one.type), one.updated) << one.type.toText();
    }
}

TEST(Relay, AChangedPriceHoldsForTheNextPurchase) {
    InWorld game;
    send(game, "s2c_sc_all_goods", R"([{"id": 1, "itemid": 301, "price": 10}])");
    send(game, "s2c_sc_update_goods", R"({"id": 1, "itemid": 301, "price": 25})");
    // Read right after the request, so the callback has to run before the request returns;
    // otherwise the price would still be 0.
    int price = 0;
    Purchase::requestProductInfoByItemId(301, [&](const auto& product) { price = product.value().price; });
    EXPECT_EQ(price, 25);
}

TEST(Relay, ScoresAreKeptAndWindowsOpenOnlyWhereTheyBelong) {
    InWorld game;
    // The score comes as text here and as a number in the next message; both must end up as
    // numbers.
    send(game, "ZYTZ_jifen", R"("120")");
    send(game, "DA_S2C_Socre", "35");
    send(game, "S325", R"({"1": 9})");
    // A message without the key "1" must leave the 9 from the line before, not reset it to 0.
    send(game, "S325", "{}");
    EXPECT_EQ(g_ExchangeUI_SCORE, 120);
    EXPECT_EQ(ObjectManager::getMyJdcjf(), 35);
    EXPECT_EQ(ObjectManager::getMyJbsjf(), 9);

    // The same message is sent twice, and only the map type differs: outside type 21 the ranking
    // must not open.
    send(game, "CWB_S2C_1", "{}");
    EXPECT_FALSE(isShow("WorldBossRankUI"));
    enterMapOfType(game, 21);
    send(game, "CWB_S2C_1", "{}");
    EXPECT_TRUE(isShow("WorldBossRankUI"));

    // The own character id under "30" leads to the wish being looked at; without it, the page for
    // sending one opens. The id is known only at run time, so the table is built here instead of
    // being written as JSON.
    game.sayScript("CSD_S2C_2", Value::table({{"30", ObjectManager::myCharid()}}));
    EXPECT_TRUE(isShow("LookWishUI") && !isShow("SendWishUI"));
    send(game, "CSD_S2C_2", "{}");
    EXPECT_TRUE(isShow("SendWishUI"));
    send(game, "S324");
    EXPECT_TRUE(isShow("KuaFuJBSUI") && crossServer().g_KuaFuJbsBtn);
    send(game, "HOUSE_S2C_MSG_1");
    EXPECT_TRUE(isShow("HouseHuoliTipUI"));
}

TEST(CrossServerTeam, AnInvitationIsAnsweredOnlyByAYes) {
    InWorld game({.draw = true});
    // The id is 2^53 + 1, the first whole number a double can't hold: passed through one, it would
    // come back as 9007199254740992. The name starts with "#red", which must be shown as text and
    // not be taken for colour markup.
    const char* invitation = R"({"0": 9007199254740993, "1": "#red叶小满", "2": "青松"})";
    send(game, "S301", invitation);
    game.wait(0.5);
    game.shot("relay/invitation");
    EXPECT_TRUE(game.seesText(escapeRichText("#red叶小满")) && game.seesText("跨服战队，是否确认？"));
    game.tap("btn_cancel");
    game.wait(0.3);
    // Declining is silent: no answer goes to the server.
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_40"), IsEmpty());

    // The first invitation was used up by the cancel, so it is sent again before agreeing.
    send(game, "S301", invitation);
    game.tap("btn_sure");
    game.wait(0.3);
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_40"),
                ElementsAre(parseJson(R"({"code": 2, "leader_charid": 9007199254740993})").value()));

    UIManager::showUI("KuaFuTeamList");
    send(game, "S303", R"({"code": 3})");
    EXPECT_TRUE(isShow("KuaFuZhanDui") && !isShow("KuaFuTeamList"));
    // Drops the notices gathered so far, so that the last check sees just the one for leaving.
    game.takeNotices();
    send(game, "S303", R"({"code": 1})");
    EXPECT_FALSE(isShow("KuaFuZhanDui"));
    EXPECT_THAT(game.takeNotices(), ElementsAre("成功离开战队"));
}

TEST(CrossServerTeam, TheServerEndsAWatchedFightAndGetsNoReport) {
    InWorld game;
    ASSERT_TRUE(server::fightMonsters(game.server.player(), {10001}));
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    // The fight starts as an ordinary one against monsters; this field alone turns it into a
    // watched one for the client.
    combat().begin.mView = 2;
    // Reason 3 must leave the fight running, while reason 2 below ends it and opens KuaFuLSZBUI.
    send(game, "S306", R"({"reason": 3})");
    EXPECT_TRUE(Fights::isShown());
    send(game, "S306", R"({"reason": 2})");
    EXPECT_FALSE(Fights::isShown());
    EXPECT_TRUE(isShow("KuaFuLSZBUI"));
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_40"), IsEmpty());
}

TEST(ContestNotices, TheArenaCountsDownWhileThePlayerIsInIt) {
    InWorld game;
    const std::string count = "角斗场开始倒计时:";
    enterMapOfType(game, 20);
    // JDCUI has to open between the checks at 1.2 and 2.2 seconds. It is then closed and two more
    // seconds pass, in which a step below 1 would show up among the notices.
    send(game, "DA_DJS", R"({"40": 3})");
    game.wait(1.2);
    EXPECT_FALSE(isShow("JDCUI"));
    game.wait(1);
    EXPECT_TRUE(isShow("JDCUI"));
    UIManager::closeUI("JDCUI");
    game.wait(2);
    EXPECT_THAT(game.takeNotices(), ElementsAre(count + "3", count + "2", count + "1"));

    // A new countdown replaces the running one. The 9 is told at once, then the 0 is told and
    // opens the window without delay; had the first gone on, an 8 would follow within the three
    // seconds.
    send(game, "DA_DJS", R"({"40": 9})");
    send(game, "DA_DJS", R"({"40": 0})");
    EXPECT_TRUE(isShow("JDCUI"));
    UIManager::closeUI("JDCUI");
    game.wait(3);
    EXPECT_THAT(game.takeNotices(), ElementsAre(count + "9", count + "0"));

    // Leaving the arena stops the count. The three seconds are longer than a count of 2 needs, so
    // the window would have opened by then.
    send(game, "DA_DJS", R"({"40": 2})");
    enterMapOfType(game, 0);
    game.wait(3);
    EXPECT_FALSE(isShow("JDCUI"));
}

TEST(ContestNotices, ResistancesAndAStartThatLiesAheadAreTold) {
    InWorld game;
    send(game, "XST_S2C_MES_3", R"([["甲", 30], ["乙", "12.5"]])");
    // One start lies 5 seconds back and must tell nothing; the other lies 60 ahead. A second may
    // pass before the message is handled, so 59 is accepted too.
    for (const int seconds : {-5, 60})
        game.sayScript("XJDMX_S2C_3", Value::table({{"time", Func::getCurServerTime() + seconds}}));
    game.wait(5);
    EXPECT_THAT(game.takeNotices(), ElementsAre("队员甲的抵抗神威值为30点", "队员乙的抵抗神威值为12.5点",
                                                testing::MatchesRegex("(59|60)秒后开始进行心机大冒险！")));
}

TEST(RoseRain, ASecondOneReplacesTheFirstAndEndsInItsOwnTime) {
    InWorld game({.draw = true});
    // A rain that has ended may have no node left, which counts as 0 petals just like an empty
    // node.
    const auto petals = [] {
        const Node* rain = GameScene::Instance().child("shower rose_rain_1");
        return rain ? rain->childCount() : 0;
    };
    // An empty table falls back on the defaults, which give 200 petals.
    send(game, "s2c_qrj_flower", "{}");
    game.wait(1.5);
    EXPECT_EQ(petals(), 200u);
    game.shot("relay/rain");
    // Exactly 50 shows that the first shower was removed: added to it, the count would be 250. The
    // two seconds waited afterwards match this shower's own validTime.
    send(game, "s2c_qrj_flower", R"({"createNumber": 50, "validTime": 2})");
    EXPECT_EQ(petals(), 50u);
    game.wait(2);
    EXPECT_EQ(petals(), 0u);
    // A texture path with ../ in it must put no petal on the screen.
    send(game, "ShowScreenEffect", R"({"textureList": ["../../etc/passwd"]})");
    EXPECT_EQ(petals(), 0u);
}

}  // namespace
}  // namespace vuro
