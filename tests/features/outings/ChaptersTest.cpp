/*
 * Plays the chapter missions against the test server and then feeds replies straight to the
 * client's mission and dungeon code. The Outing and Chapters cases go through the screens, with
 * ask() sending requests that the screens would not offer, so that the server's own refusals are
 * seen. The ChapterProgress and Dungeons cases need no fights: they call the reply handlers in a
 * chosen order and look at the state kept between calls. That state carries over from one step to
 * the next, so the order of the steps matters.
 */
#include "Outing.h"
#include "base/Clock.h"
#include "base/Json.h"
#include "config/names/Vocabulary.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "core/constants/Missions.h"
#include "features/missions/MissionScreens.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Fights.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/tips/tips.h"

namespace vuro {
namespace {

using namespace MissionData;
using testing::ElementsAre;

// Within the first chapter, ids count up from kFirst as number 1, so kLast is number 9, as sent
// below in sc2s_mission_fight(1, 9).
constexpr int kLiJing = 140012, kFirst = 100004, kFirstBoss = 100006, kLast = 100012, kFirstElite = 100017;

Value json(std::string_view text) { return *parseJson(text); }
// Builds a reply of one mission, such as {"100004": {"1": 3}} for three stars. Field "1" holds the
// stars and field "2" the tries used.
Value rowOf(int mission, int stars) { return Value().set(std::to_string(mission), Value::table({{"1", stars}})); }

// From the first chapter on, though he is of level 80.
class Chapters : public Outing {
protected:
    // Empties only the campaign in the saved states and keeps the rest of the role as it is.
    Chapters() { role().states.restore(role().states.saved().set("campaign", Value::table())); }

    // Wins a stage by playing it, from the chapter window and back to it. The stage has to be open
    // already. A failed ASSERT leaves only this method, and the calling test goes on.
    void win(int mission) {
        game.tap(valueToString("stage", mission));
        game.tap("btnFight");
        // The fight must exist on the server before its fighters can be changed.
        ASSERT_TRUE(game.waitUntil([&] { return server::fightOf(game.server.player()) != nullptr; }));
        for (const auto& one : server::fightOf(game.server.player())->battle().fighters) {  // who could win
            // Side 1 keeps a quarter of its health, which makes the win quick and sure enough for
            // a test.
            if (one.side == 1) const_cast<server::battle::Fighter&>(one).attributes[server::Attr::HP] /= 4;
        }
        ASSERT_TRUE(game.waitUntil(
            [&] {
                // Runs on every poll, so the command is given again in each round until the result
                // window shows.
                if (game.sees("cmd10")) game.tap("cmd10");
                return uisys::winUI::isShowUI("ChallengeWin");
            },
            120));
        game.wait(0.5);
        // Normal stages give no stars, so their verdict has to be the bare word, while others must
        // end in a number of stars.
        const bool hasStars =
            Func::judgeMissionType(MissionEntryConf::getDataByIndex(mission)->mtype) != g_MISSION_NORMAL;
        const std::string verdict = game.textOf("txtVerdict");
        EXPECT_TRUE(hasStars ? verdict.ends_with("星通关") : verdict == "通关") << verdict;
        game.tap("btnOk");
        ASSERT_TRUE(game.waitFor("txtChapter"));
    }

    void ask(const char* request, std::string_view data) {
        NetSendScript(request, json(data));
        // Gives the request and its answer a few frames to pass.
        game.frames(3);
    }
    int64_t gold() { return role().coinsOf(g_COINS_COIN); }
};

TEST_F(Outing, ALateStarterHasTheChaptersBehindHimThatHeHasOutgrown) {
    // Plain Outing keeps the progress that Chapters would clear, so a high-level role can sweep a
    // stage he has never fought here.
    takeFirstServiceOf(kLiJing);
    EXPECT_TRUE(game.seesText("夜斗十字坡"));
    game.tap("stage100111");
    game.tap("btnSweepMany");
    EXPECT_TRUE(game.waitFor("txtSwept"));
}

TEST_F(Chapters, StagesAreFoughtForStarsAndTheBoxIsClaimedOnce) {
    show(1, g_MISSION_INDEX_NORMAL);
    game.tap(valueToString("stage", kFirstBoss));
    EXPECT_TRUE(game.isTold("请先通关前面的关卡"));
    const std::string hiddenBoss = valueToString("stage", ChapterConf::getDataById(1)->hide[0]);
    game.doubleTap(hiddenBoss);
    // The tip has to open just beside the stage: its corner lies about 5 pixels right of and above
    // the stage's centre.
    const Vec2 beside =
        tips::getCurShowTips()->uilayout()->worldBox().origin() - Hands::findOnScreen(hiddenBoss)->worldBox().center();
    EXPECT_NEAR(beside.x, 5, 2);
    EXPECT_NEAR(beside.y, 5, 2);
    EXPECT_TRUE(game.seesText("三星通关本章的全部普通关卡"));
    game.shot("outings/hidden-boss");
    tips::close();
    // Number 2 can't be fought while number 1 is not won, even when the request skips the screen.
    ask("missionFight", R"({"chap": 1, "id": 2})");
    EXPECT_TRUE(game.isTold("该关卡尚未开放"));

    const int energy = role().energy;
    for (int mission = kFirst; mission <= kFirstBoss; ++mission) win(mission);
    // The three fights cost 15 energy together.
    EXPECT_EQ(role().energy, energy - 15);
    // All three stars come from the boss. They are too few for the first box, and the six reached
    // below are enough.
    EXPECT_EQ(game.textOf("txtStars"), "3/12");
    ask("getMSStarRwd", R"({"chap": 1, "type": 1, "rwd": 1})");
    EXPECT_TRUE(game.isTold("星数不足"));
    for (int mission = kFirstBoss + 1; mission <= kFirstBoss + 3; ++mission) win(mission);
    game.shot("outings/chapter");

    const int64_t before = gold();
    game.tap("box1");
    EXPECT_TRUE(game.isTold("你领取了5元宝"));
    ask("getMSStarRwd", R"({"chap": 1, "type": 1, "rwd": 1})");
    // The second claim goes straight to the server and must add nothing to the 5 from the first.
    EXPECT_EQ(gold(), before + 5);

    game.tap(valueToString("stage", kFirstBoss));
    ASSERT_TRUE(game.waitFor("btnFirstKill1"));
    game.shot("outings/stage");
    game.tap("btnFirstKill1");
    ASSERT_TRUE(game.waitFor("btnVideo"));
    game.shot("outings/first-kill");

    relogin();
    show(1, g_MISSION_INDEX_NORMAL);
    ASSERT_TRUE(game.waitFor("txtChapter"));
    // Joins two labels into one comparison: 6/12 stars, and the box still marked as claimed after
    // the new login.
    EXPECT_EQ(game.textOf("txtStars") + game.textOf("box1__txtNeed"), "6/12已领取");
}

TEST_F(Chapters, AnEliteStageIsSweptUntilItsTriesEndAndMoreAreBought) {
    show(1, g_MISSION_INDEX_NORMAL);
    for (int mission = kFirst; mission <= kFirstBoss; ++mission) win(mission);
    server::States& states = game.server.player().role.states;
    Value campaign = states.saved()["campaign"];  // in an earlier try nobody fell
    // Writes three stars for the elite stage before it is fought. A weaker win doesn't lower them,
    // as the last check of this test shows.
    states.restore(states.saved().set("campaign", campaign.set("stars", Value(campaign["stars"]).set(kFirstElite, 3))));
    game.tap("tabElite");
    win(kFirstElite);
    game.shot("outings/elite");
    server::grant(game.server.player(), server::Goods::item(5000));  // a ticket
    const int energy = role().energy, aSweep = MissionEntryConf::getDataByIndex(kFirstElite)->energy;
    game.tap(valueToString("stage", kFirstElite));
    // One of three daily tries went into the fight, so this sweeps the two that are left. The
    // ticket pays for one and energy for the other.
    game.tap("btnSweepMany");
    ASSERT_TRUE(game.waitFor("txtSwept"));
    EXPECT_EQ(game.textOf("txtSwept"), "扫荡2次　经验 +8000　银两 +2400");
    EXPECT_EQ(role().energy, energy - aSweep) << "the ticket is good for the other one";
    game.shot("outings/sweep");
    game.tap("btnDone");
    EXPECT_EQ(game.textOf("txtTimes"), "今日次数：0/3");
    ask("missionFightElite", R"({"chap": 1, "id": 0})");
    EXPECT_TRUE(game.isTold("今日挑战次数不足"));

    const int64_t before = gold();
    game.wait(0.5);
    game.tap("btnFight");
    EXPECT_TRUE(game.isTold("VIP2可以买更多次"));
    EXPECT_FALSE(game.sees("btn_sure")) << "nothing is offered that can't be had";
    // The level is set on both sides, because client and server each hold a copy.
    OwnPlayer::getInstance().mMeInfo.mVip = game.server.player().role.vip = 3;
    game.wait(0.5);
    game.tap("btnFight");
    game.tap("btn_sure");
    EXPECT_TRUE(game.isTold("挑战次数购买成功"));
    EXPECT_EQ(gold(), before - 20);
    EXPECT_EQ(game.textOf("txtTimes"), "今日次数：3/3");

    game.wait(0.5);
    // Only one of the three bought tries may go, although the button is pressed twice, which
    // leaves 2.
    game.doubleTap("btnSweep");  // sweeps once
    game.tap("btnDone");
    EXPECT_EQ(getLeftCountById(kFirstElite), 2);
    // A day later the tries are back at 3, while the stars stay.
    Clock::setWall(Clock::wall() + 24 * 3600);
    relogin();
    ask("sendMissionInfo", R"({"chap": 1})");
    EXPECT_EQ(std::pair(getStarById(kFirstElite), getLeftCountById(kFirstElite)), std::pair(3, 3));
}

TEST_F(Chapters, ARequestThatWasLostWithTheLinkDoesntHoldTheNextOneBack) {
    game.server.cut();
    show(1, g_MISSION_INDEX_NORMAL);
    // The link is down when the window asks for its missions. After twenty seconds a new request
    // must go out instead of waiting for the lost answer.
    game.wait(20);
    showByMissionIndex(kFirstElite, {}, true);
    ASSERT_TRUE(game.waitFor("btnFight"));
    EXPECT_EQ(game.textOf("txtTimes"), "今日次数：3/3");
}

TEST(ChapterProgress, OnlyAFirstWinOfTheLastMissionOpensTheNextChapter) {
    Game game;
    OwnPlayer::getInstance().setLevel(10);
    ss2c_mission_info(rowOf(kLast, 0));
    sc2s_mission_fight(1, 9);
    // A reply with two rows is a list, not the result of the fight just sent, so it opens nothing.
    ss2c_mission_info(rowOf(kLast, 2).set("100011", json(R"({"1": 1})")));
    EXPECT_EQ(state().maxNormalChap, 1) << "two rows confirm nothing";

    ss2c_mission_info(rowOf(kLast, 0));
    // The same mission goes from 0 stars to 2 in a reply of a single row, which counts as its
    // first win and opens chapter 2.
    ss2c_mission_info(rowOf(kLast, 2));
    EXPECT_EQ(std::pair(state().maxNormalChap, state().lastChap), std::pair(2, std::optional(2)));

    setFbMax(99, 3);
    ss2c_mission_info(rowOf(100125, 3));
    checkMaxMission();
    // The 99 doesn't stand: the highest normal chapter comes out as 6. The chapter last visited is
    // left at 2.
    EXPECT_EQ(std::tuple(state().maxNormalChap, state().maxEliteChap, *state().lastChap), std::tuple(6, 3, 2));

    // Seven tries used of three leave 0, not a negative number. A normal stage has no limit at
    // all.
    ss2c_mission_info(json(R"({"100017": {"1": 3, "2": 7}})"));
    EXPECT_EQ(std::pair(getLeftCountById(kFirstElite), getLeftCountById(kFirst)), std::pair(0, kNoLimit));
}

TEST(ChapterProgress, EachStepWaitsForItsOwnReplies) {
    Game game;
    OwnPlayer::getInstance().setLevel(10);
    setFbMax(3, 1);
    ss2c_mission_info(rowOf(kFirst, 1));
    std::string ran;
    getAllMissionInfo([&] { ran += "all "; });
    getAllMissionInfo([&] { ran += "again "; });
    sc2s_mission_get_info([&] { ran += "one "; }, 1);
    // The request for all missions needs two replies here, so the first runs nothing. The second
    // call shares them with the first, and the single request waits for the third reply.
    for (const char* expected : {"", "all again ", "all again one "}) {
        ss2c_mission_info({});
        EXPECT_EQ(ran, expected);
    }
}

TEST(Dungeons, TheListOpensTheWindowThatWasAskedForLast) {
    Game game;
    const auto now = static_cast<int64_t>(Clock::wall());
    // Three windows are asked for before any list has come. Only the last request may open one
    // when it arrives.
    for (const int kind : {FbEnterData::kTreasure, FbEnterData::kPurgatory, 3}) FbEnterData::show(kind);
    FbEnterData::s2cUpdataDungeonList(json(R"({"1": {"cd": -5, "st": 1, "n": 2}, "4": {"cd": 30}})"));
    EXPECT_TRUE(UIManager::isShow("FBEnterUI") && !UIManager::isShow("FBEnterTreasureUI"));
    // A wait of -5 seconds counts as over and gives the present time, 30 gives now + 30, and a
    // dungeon not in the list has no time.
    EXPECT_THAT((std::array{FbEnterData::getCdByFbId(1), FbEnterData::getCdByFbId(4), FbEnterData::getCdByFbId(2)}),
                ElementsAre(now, now + 30, std::nullopt));

    UIManager::closeUI("FBEnterUI");
    // An update nobody asked for must not reopen the window. It also lacks dungeon 1, whose
    // earlier count of 2 has to survive.
    FbEnterData::s2cUpdataDungeonList(json(R"({"4": {"n": 1}})"));
    EXPECT_FALSE(UIManager::isShow("FBEnterUI"));
    EXPECT_EQ(FbEnterData::getCountByFbId(1), 2);
}

}  // namespace
}  // namespace vuro
