/*
 * Plays the contests that are taken from npcs one try at a time: the inner demons, the school
 * challenge with its ranking, and the double points that are spent on the hunt. Each test goes
 * through menus and fights in the order a player would, and every stage needs what the one before
 * has left, be it a try, a token or claimed points. The server's counts are checked beside the
 * texts, while two tests feed a page with made-up data to reach its edge cases.
 */
#include "ContestGame.h"
#include "model/player/OwnPlayer.h"
#include "server/Maps.h"
#include "server/features/contests/Contests.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Claims.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

TEST(InnerDemons, AStageIsWonAndTwoDefeatsSendThePlayerOut) {
    ContestGame game(true);
    game.choose(140008, "进入心魔幻境");
    ASSERT_TRUE(game.hears("贪念心魔"));
    game.wait(2);
    game.shot("contests/trial");
    game.tap("npcPanel__line");
    game.choose("挑战心魔");
    game.fight();
    EXPECT_TRUE(game.hears("心魔幻境第1关胜利"));
    EXPECT_TRUE(game.hears("嗔念心魔"));
    EXPECT_TRUE(game.seesText("挑战次数：2"));
    // Starts the next fight from the server while the verdict of the last is still open, which
    // must then close by itself.
    server::fightInnerDemon(game.player());
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    EXPECT_FALSE(UIManager::isShow("ChallengeWin")) << "the verdict covers the next fight";
    game.fight(false);
    UIManager::closeUI("ChallengeLose");
    game.choose(140074, "挑战心魔");
    game.fight(false);
    // Two tries were left and both are lost, so the panel closes and the player is back on the
    // starting map.
    EXPECT_TRUE(game.waitUntil([] { return !UIManager::isShow("DemonsInfoUI"); }));
    EXPECT_EQ(game.role().place.mapId, server::kStartPlace.mapId);
}

TEST(InnerDemons, AResetWinsOverAnyStageAndAStageOutOfRangeIsTheEnd) {
    ContestGame game;
    // Stage 3 would be playable, but the reset goes first. Both 16 and 0 lie outside the stages
    // and read as completed, and no tries are shown in any of the cases.
    for (const auto& [expire, pass, text] :
         {std::tuple(1, 3, "副本已重置"), {0, 16, "心魔副本完成"}, {0, 0, "心魔副本完成"}}) {
        game.say("s2c_xm_info", Value::table({{"expire", expire}, {"pass", pass}}));
        EXPECT_TRUE(game.seesText(text)) << pass;
        EXPECT_FALSE(game.seesText("挑战次数"));
    }
}

TEST(SchoolChallenge, ATaskIsTakenFoughtAndTheHardestTakenAgainForATokenAndRanked) {
    ContestGame game(true);
    game.choose(140072, "领取挑战任务");
    game.tap("btnGet1");
    ASSERT_TRUE(game.hears("正在进行"));
    game.wait(0.5);
    game.tap("btnGet1");
    game.tap("task30031__btnGo");
    UIManager::closeUI("SchoolChallengeUI");
    game.choose("开始挑战");
    game.fight();
    EXPECT_TRUE(game.hears("职业挑战胜利"));
    game.tap("btnOk");
    // The victory pays one token, which is spent below on taking the hardest task again after a
    // defeat.
    EXPECT_EQ(server::countOf(game.role(), 110), 1);

    game.choose(140072, "领取挑战任务");
    game.tap("btnGet1");
    EXPECT_TRUE(game.hears("本周不可以挑战"));
    game.tap("btnGet3");
    game.wait(0.3);
    NetSendScript("c2s_abandon_task", Value::table({{"id", 30033}}));
    EXPECT_TRUE(game.hears("这个任务不能放弃")) << "it would cost the week's try";
    UIManager::closeUI("SchoolChallengeUI");
    // The defeat uses up the week's try at the third task; only then does taking it cost a token.
    game.choose(140072, "开始挑战");
    game.fight(false);
    game.choose(140072, "领取挑战任务");
    ASSERT_TRUE(game.hears("消耗1个挑战令"));
    game.tap("btnGet3");
    game.wait(0.5);
    game.tap("btn_sure");
    EXPECT_TRUE(game.hears("正在进行"));
    EXPECT_EQ(server::countOf(game.role(), 110), 0);

    // Gives the text of the own rank, or an empty string when the page shows none. The page is
    // left open, so callers close it before asking again.
    const auto rank = [&] {
        game.choose(140072, "三星挑战的排行");
        game.wait(0.3);
        return game.sees("rankTxt") ? game.textOf("rankTxt") : "";
    };
    UIManager::closeUI("SchoolChallengeUI");
    EXPECT_EQ(rank(), "");
    // The client takes on the name shown on the page, so that sharing a name with someone ranked
    // can be told from having a rank.
    OwnPlayer::getInstance().setRoleName(game.textOf("playerNameLabel"));
    UIManager::closeUI("SchoolChallengeRankUI");
    EXPECT_EQ(rank(), "") << "a namesake leads";
    UIManager::closeUI("SchoolChallengeRankUI");
    game.choose(140072, "开始挑战");
    game.fight();
    game.wait(1);
    UIManager::closeUI("ChallengeWin");
    EXPECT_THAT(rank(), testing::StartsWith("我的排名:"));
    game.shot("contests/schoolRanking");
}

TEST(SchoolChallenge, EqualTimesShareARank) {
    ContestGame game;
    UIManager::showUI("SchoolChallengeRankUI");
    const auto show = [&](std::string_view third) {
        // The second and third both took 125 seconds, that is 2 minutes and 5. They share rank 2,
        // although the player stands third in the list.
        const Value rows = Value::list({Value::list({"甲", 50}), Value::list({"乙", 125}), Value::list({third, 125})});
        UIManager::callUIFunction("SchoolChallengeRankUI", "setData",
                                  Value::table({{"key", Value::table({{"name", 0}, {"time", 1}})}, {"value", rows}}));
    };
    show(game.role().name);
    EXPECT_EQ(game.textOf("rankTxt"), "我的排名:2");
    EXPECT_EQ(game.textOf("timeTxt"), "时间:2分5秒");
    // Without the player's name among the rows, the rank shown before has to disappear.
    show("丙");
    EXPECT_FALSE(game.sees("rankTxt"));
}

TEST(DoublePoints, AreClaimedSpentOnTheHuntFrozenAndRefilled) {
    ContestGame game;
    game.choose(140012, "领取双倍点数");
    ASSERT_TRUE(game.hears("双倍点数:60"));
    EXPECT_FALSE(game.sees("btnFreeze"));
    game.wait(0.5);
    game.tap("btnGet");
    ASSERT_TRUE(game.hears("已领取:60"));
    game.wait(0.5);
    game.tap("btnGet");
    EXPECT_TRUE(game.hears("神异丹可以补充"));
    EXPECT_FALSE(game.sees("btn_sure")) << "no pill is asked for that he doesn't have";
    // The server is made to ask although there is no pill, as if the last one had gone while the
    // question was open.
    game.player().script("s2c_doubleExpPointsTips", Value::table({{"type", 2}}));
    game.tap("btn_sure");
    EXPECT_TRUE(game.hears("神异丹已经用完了")) << "it was used up after the question";
    server::grant(game.player(), server::Goods::item(8000));
    game.wait(0.5);
    game.tap("btnGet");
    game.tap("btn_sure");
    EXPECT_TRUE(game.hears("双倍点数:60"));

    game.server.service<server::HubRecords>().announced = true;  // the event that the word belongs to
    game.tap("btnGo");
    game.choose("降妖除魔");
    game.fight();
    EXPECT_TRUE(game.hears("经验加倍"));
    ASSERT_TRUE(game.hears("字帖·神×1，今天还剩19次"));
    game.tap("gouBtn");
    game.tap("btn_sure");
    // Nothing is tapped between these fights: the tick above keeps the hunt going. With the first
    // fight that makes three victories, and the defeat isn't counted.
    for (const bool wins : {true, true, false}) game.fight(wins);
    EXPECT_EQ(server::timesDone(game.role(), 1014), 3) << "he isn't asked again, and goes on until he loses";
    UIManager::showUI("DoubleUI");
    game.tap("btnFreeze");
    // Freezing puts the claimed points back with the others: 60 claimed and 60 from the pill, less
    // the 12 that the hunt has used, are 108.
    EXPECT_TRUE(game.hears("双倍点数:108"));

    // Uses up all the hunts left today in one go, so the button has to change without another
    // fight.
    server::countActivity(game.player(), 1014, server::timesLeft(game.role(), 1014));
    game.wait(1.5);
    EXPECT_EQ(game.textOf("btnGo"), "已完成");
}

}  // namespace
}  // namespace vuro
