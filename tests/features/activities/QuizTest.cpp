/*
 * Tests two quizzes: the daily event that one player answers in a window, and the academy quiz
 * that a team answers in turn on a map of its own. Tests with ActivityGame click through the
 * client and read its labels, while those with Peer send raw requests to check what the server
 * accepts and pays. Right and wrong options are looked up in the question tables, so no test
 * depends on their order. Time is moved by hand to reach deadlines, midnights and lost
 * connections.
 */
#include "config/combat/ExpConf.h"
#include "config/quiz/Quizzes.h"
#include "core/func/Times.h"
#include "core/state/FightState.h"
#include "engine/widget/ImageView.h"
#include "features/activities/ActivityGame.h"
#include "features/quiz/QuizEvent.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/team/Roster.h"
#include "support/Peer.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Picks the first option whose flag equals the wish. Widgets count from 1, so index 2 is clicked
// as "option3__optionBg". The stage must have an option of the wanted kind, or the number would
// point past the last one.
void pickOption(ActivityGame& game, const AnswerConf::Stage& options, bool right) {
    const auto found = std::ranges::find(options, right, &AnswerConf::Option::right);
    game.click(valueToString("option", found - options.begin() + 1, "__optionBg"));
}

void answerQuestion(ActivityGame& game, bool right) {
    for (const AnswerConf::Stage& options : QuizEvent::data()->question()->stages()) {
        pickOption(game, options, right);
        game.wait(1);
        // One wrong step settles the whole question, so its later steps are never asked.
        if (!right) return;
    }
}

const AnswerConf::Row& questionOfTwoSteps() {
    // The result is dereferenced unchecked: the table must hold a question with two steps.
    return *std::ranges::find_if(AnswerConf::data(),
                                 [](const AnswerConf::Row& row) { return row.stages().size() == 2; });
}

TEST(QuizEvent, AReminderLeadsToItAndItsLivenessOpensAChest) {
    ActivityGame game(80, {.draw = true});
    game.turnDay();
    server::countActivity(game.server.player(), 1017, 10);
    game.shot("activities/reminder");
    game.click("btn_sure");
    ASSERT_NE(QuizEvent::data(), nullptr);
    const int64_t silver = game.role().coinsOf(g_COINS_MONEY);
    for (int question = 0; question < 10; ++question) {
        // Five right answers are in by now, one short of the six that the gift asks for, so the
        // button just explains the condition.
        if (question == 5) {
            game.click("getBtn");
            EXPECT_TRUE(game.isTold("回答正确6道及以上的玩家可以获得奇缘礼包"));
            game.shot("activities/quiz");
        }
        // Questions 0 to 7 are answered right and the last two wrong, hence the 8/10 below.
        answerQuestion(game, question < 8);
    }
    EXPECT_EQ(game.textOf("questionLabel"), "曜穹奇缘已经完成");
    EXPECT_EQ(game.textOf("zqlLabel"), "8/10");
    EXPECT_EQ(game.textOf("ylLabel"), "36120");
    // The purse must have grown by the very sum that the window names.
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY) - silver, 36120);
    game.click("helpBtn");
    EXPECT_TRUE(game.isTold("答题已经完成无法求助"));
    EXPECT_TRUE(game.sees("effImg"));
    // The glow shows a gift that waits, so taking it must put it out.
    game.click("getBtn");
    EXPECT_FALSE(game.sees("effImg"));
    game.shot("activities/quiz_done");
    game.close("AnswerUI");
    game.close("QuickUseUI");

    EXPECT_TRUE(game.hasDot("btnActivity"));
    game.click("btnActivity");
    EXPECT_EQ(game.textOf("hydTxt"), "20");
    game.click("itemPanel_1");
    EXPECT_GT(BackpackData::getItemOidById(ActivityConf::livenessChests().reward[0]), 0);
    EXPECT_TRUE(game.sees("itemPanel_1__hydYlqImg"));
    game.shot("activities/claimed");

    game.turnDay();
    game.click("btn_sure");
    EXPECT_EQ(game.textOf("zqlLabel"), "0/0") << "the next run has questions of its own";
    EXPECT_TRUE(game.sees("option1"));
}

TEST(QuizEvent, HelpAnswersOneStepAndAVerdictOutlivesTheWindow) {
    ActivityGame game(50, {.draw = true});
    const AnswerConf::Row& question = questionOfTwoSteps();
    // Here "help" counts the helps already used: two of three are gone, so a single one remains
    // and the label falls to 0/3 after it.
    const Value fresh = Value::table({{"ids", Value::list({question.id, 987654, 2})}, {"help", 2}});
    game.say("s2c_getQuestions", fresh);
    game.open("AnswerUI");
    EXPECT_EQ(game.textOf("optionNumLabel"), "(0/2)");
    game.click("helpBtn");
    game.shot("activities/quiz_help");
    game.wait(1);
    EXPECT_EQ(game.textOf("optionNumLabel") + game.textOf("helpNumLabel"), "(1/2)求助（0/3）");
    // Refused by the client itself, as the count of requests stays at one.
    game.click("helpBtn");
    EXPECT_TRUE(game.isTold("求助次数已用完"));
    EXPECT_EQ(game.sent("c2s_helpQuestion"), 1u);

    // The help has settled the first step, so the wrong pick goes to the second, at index 1.
    const AnswerConf::Stage last = question.stages()[1];
    pickOption(game, last, false);
    const auto right = std::ranges::find(last, true, &AnswerConf::Option::right) - last.begin();
    EXPECT_TRUE(game.sees(valueToString("option", right + 1, "__right"))) << "the answer is shown";
    game.shot("activities/quiz_wrong");
    game.click("btnClose");
    // A question of two steps is reported once, by its index from 0 and with 0 for a wrong answer;
    // the helped step sends no answer of its own.
    EXPECT_THAT(game.server.receivedScripts("c2s_answerQuestion"),
                ElementsAre(Value::table({{"idx", 0}, {"answer", 0}})));
    EXPECT_EQ(game.sent("c2s_getQuestionReward"), 1u);
    // It repeats the state from before the verdict. The client must not fall back to the first
    // question because of it.
    game.say("s2c_getQuestions", fresh);  // a late reply
    game.open("AnswerUI");
    // The second id was 987654, but the text expected is that of row 1, which stands in for an id
    // without a row.
    EXPECT_EQ(game.textOf("questionLabel"), valueToString("第2题：", AnswerConf::getDataById(1)->desc));
}

TEST(QuizEvent, NamesNoExperienceThatAFullBarDoesNotTake) {
    ActivityGame game(server::kTopLevel);
    game.say("s2c_getQuestions", Value::table({{"ids", Value::list({1, 2})}, {"right", 1}}));
    game.open("AnswerUI");
    EXPECT_EQ(game.textOf("jyLabel"), "11000");
    // Fills the bar at the highest level, after which the reward can add no experience. The silver
    // named below stays at 4900.
    server::grant(game.server.player(), {.exp = expConf::barOf(server::kTopLevel)});
    game.close("AnswerUI");
    // Opened anew so that its labels are worked out with the full bar.
    game.open("AnswerUI");
    EXPECT_EQ(game.textOf("jyLabel"), "0");
    EXPECT_EQ(game.textOf("ylLabel"), "4900");
}

TEST(QuizEvent, ItsCountdownSurvivesASuspensionAndAClockThatIsSetBack) {
    ActivityGame game(25);  // too low for activities whose rounds would renew the list
    Activities::setTimedList({{2003, {.status = ev_status_6, .evEnd = Func::getCurServerTime() + 100}}});
    game.open("AnswerUI");
    EXPECT_EQ(game.textOf("leftTimeLabel"), "00:01:39");
    game.shiftWall(-3600);
    game.suspend(9);
    // 100 seconds were left at the start and 99 were shown. The nine asleep leave 90, and two more
    // pass while the test runs. Had the countdown followed the wall clock, the hour taken back
    // would have been added.
    EXPECT_EQ(game.textOf("leftTimeLabel"), "00:01:28");
}

TEST(QuizEventServer, EachQuestionAndTheGiftArePaidOnce) {
    TestServer server({.startLevel = 100});
    Peer peer(server, "路人甲");
    peer.enter();
    const int64_t silver = peer.role().coinsOf(g_COINS_MONEY);
    const auto answer = [&](int idx) {
        peer.script("c2s_answerQuestion", Value::table({{"idx", idx}, {"answer", 1}}));
    };
    // Sent before the questions are fetched, so it must not count.
    answer(0);
    peer.script("c2s_getQuestions");
    // Of these five just the first 0 and the 1 are paid: the second 0 repeats an answer, 5 skips
    // ahead and -1 is no index. That makes 2 * 4900.
    for (const int idx : {0, 0, 5, -1, 1}) answer(idx);
    // Two right answers are too few for the gift. The single reply counted at the end shows that
    // this request got none.
    peer.script("c2s_getQuestionReward");
    EXPECT_EQ(peer.role().coinsOf(g_COINS_MONEY) - silver, 2 * 4900);
    // Runs past the end on purpose: 2 to 9 complete the ten questions, and 10 and 11 must add
    // nothing.
    for (int idx = 2; idx < 12; ++idx) answer(idx);
    for (int twice = 0; twice < 2; ++twice) peer.script("c2s_getQuestionReward");
    EXPECT_EQ(peer.role().coinsOf(g_COINS_MONEY) - silver, 10 * 4900);
    EXPECT_EQ(peer.receivedScripts("s2c_getQuestionReward").size(), 1u);
}

TEST(QuizEventServer, TheGiftOfWhoLeavesWithTheWindowOpenComesByMailOnce) {
    TestServer server({.startLevel = 100});
    Peer peer(server, "路人甲");
    peer.enter();
    // Six right answers are just enough for the gift, which is then left unclaimed.
    const auto answerSix = [&] {
        peer.script("c2s_getQuestions");
        for (int idx = 0; idx < 6; ++idx)
            peer.script("c2s_answerQuestion", Value::table({{"idx", idx}, {"answer", 1}}));
    };
    const auto mails = [&] {
        return std::ranges::count_if(peer.received(S2C_MAIL_NEW),
                                     [](const Value& mail) { return mail["title"] == "曜穹奇缘"; });
    };
    answerSix();
    peer.disconnect();
    peer.enter();
    EXPECT_EQ(mails(), 1);
    // The mail has replaced the gift, so claiming it after the return brings no reply.
    peer.script("c2s_getQuestionReward");
    EXPECT_THAT(peer.receivedScripts("s2c_getQuestionReward"), IsEmpty());

    for (const int expected : {1, 2}) {  // the first midnight finds nothing new
        Clock::setWall(Clock::wall() + 24 * 3600);
        server.settle();
        peer.send(C2S_HEARBEAT);
        // Counted before the next six answers are given, so the second mail belongs to those of
        // the round before.
        EXPECT_EQ(mails(), expected);
        answerSix();
    }
}

void sitAcademyQuiz(ActivityGame& game, int wrongAnswers) {
    server::enterAcademy(game.server.player());
    for (int number = 1; number <= 8; ++number) {
        const auto isAsked = [&] { return game.seesText(valueToString(">", number, "/8<")); };
        // Waits for the next question or for the window to go, which is how a lost quiz ends
        // early. Before the first question the window isn't there yet, so its absence counts as an
        // end just from number 2 on.
        if (!game.waitUntil([&] { return isAsked() || (number > 1 && !game.sees("question")); }) || !isAsked()) return;
        // The row is found by the text on screen, which ends with the question and its closing
        // colour tag.
        const auto question = std::ranges::find_if(ActivityAnswerConf::data(), [&](const FlaggedQuestion& row) {
            return game.textOf("question").ends_with(valueToString(row.question, "</color>"));
        });
        // The wrong answers come first: with 4, questions 1 to 4 are missed and 5 would be the
        // first right one.
        const auto pick = std::ranges::find(question->answer, number > wrongAnswers, &FlaggedQuestion::Answer::right);
        game.click(valueToString("answerBtn", pick - question->answer.begin() + 1));
        if (number == 2) game.shot("activities/team_quiz");
    }
}

TEST(TeamQuiz, TheFourthWrongAnswerLosesAndThreeAreForgiven) {
    ActivityGame game(50, {.draw = true});
    const auto isBack = [] { return MapManager::mMapId == server::kStartPlace.mapId; };
    sitAcademyQuiz(game, 4);
    EXPECT_TRUE(game.isTold("正确答案是") && game.isTold("问道书院挑战失败"));
    ASSERT_TRUE(game.waitUntil(isBack));
    game.wait(2);
    EXPECT_EQ(Activities::hyTotal(), 0);
    // Three misses followed by five right answers pass, on the same day as the lost run.
    sitAcademyQuiz(game, 3);
    ASSERT_TRUE(game.waitUntil(isBack));
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("问道书院过关"); }));
    game.settle();
    EXPECT_EQ(Activities::hyTotal(), 10);
    EXPECT_FALSE(UIManager::isShow("ActivityQuestionUI"));
    game.click("btnOk");
    // Finishing a second time shows the result again but leaves the liveness at 10.
    server::finishQuiz(game.server.player(), 1030);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("问道书院过关"); })) << "though today's run is paid";
    EXPECT_EQ(Activities::hyTotal(), 10);
}

TEST(TeamQuiz, WaitsForWhoFights) {
    ActivityGame game;
    server::enterAcademy(game.server.player());
    ASSERT_TRUE(game.waitFor("answerBtn1"));
    ASSERT_TRUE(server::fightMonsters(game.server.player(), {10020}));
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    // Longer than the 20 seconds for an answer. The question must still be the first afterwards,
    // with no miss noted and its time starting afresh.
    game.suspend(25);
    EXPECT_TRUE(fightState().inFight && !game.sees("answerBtn1")) << "the quiz lies over the fight";
    NetSend(C2S_QUIT_FIGHT, Value::table());
    ASSERT_TRUE(game.waitFor("answerBtn1"));
    EXPECT_TRUE(game.seesText(">1/8<") && game.seesText("已经答错0/3"));
    EXPECT_THAT(game.textOf("timeLeft"), testing::AnyOf("20秒", "21秒"));
}

TEST(TeamQuiz, WhoFightsHoldsUpNobodyAndIsPaidAllTheSame) {
    TestServer server;
    server.options.startLevel = 60;
    Peer leader(server, "甲侠"), member(server, "乙侠");
    for (Peer* peer : {&leader, &member}) peer->enter();
    server::Player& fighter = server.player("乙侠");
    joinTeam(server::foundTeam(server.player("甲侠"), {}), fighter);
    server::enterAcademy(server.player("甲侠"));
    // A peer has no client to load the map, so its arrival is confirmed by hand.
    for (Peer* peer : {&leader, &member}) peer->send(C2S_CHANGEMAP_OK);
    const int academy = leader.role().place.mapId;
    // Both send a heartbeat before the clock moves, so nobody is taken for disconnected while time
    // passes.
    const auto pass = [&](int seconds) {
        for (Peer* peer : {&leader, &member}) peer->send(C2S_HEARBEAT);
        Clock::advance(seconds);
        server.settle();
    };
    pass(3);
    const auto answerer = [&] {
        const Value state = leader.receivedScripts("CHH_S2C_1").back();
        // The position counts from 0 and the list from 1, so position 0 reads entry 1.
        return state[KEY_MemberList][state[KEY_AnswererPos].toInt() + 1].toInt64();
    };
    EXPECT_EQ(answerer(), leader.role().charid);
    // The leader lets his question run out: 22 seconds pass the limit of 20, in steps with a
    // heartbeat before each. That costs one of the three misses allowed and hands the turn to the
    // member.
    pass(10), pass(10), pass(2);
    ASSERT_EQ(answerer(), member.role().charid);

    // The member is in a fight when his turn has come, so the questions from 2 to 8 must all fall
    // to the leader.
    ASSERT_TRUE(server::fightMonsters(fighter, {10020}));
    for (int asked = 2; asked <= 8; ++asked) {
        pass(2);
        const Value state = leader.receivedScripts("CHH_S2C_1").back();
        ASSERT_TRUE(isFighting(fighter) && answerer() == leader.role().charid && state[KEY_QuestionPos] == asked - 1);
        const auto& answers = ActivityAnswerConf::getDataById(state[KEY_QuestionId].toInt())->answer;
        const auto right = std::ranges::find(answers, true, &FlaggedQuestion::Answer::right) - answers.begin();
        // Answers travel as letters: index 0 is sent as "A", index 2 as "C".
        leader.script("CHH_C2S_2", Value::table({{"p2", std::string(1, char('A' + right))}}));
    }
    pass(2);
    EXPECT_NE(leader.role().place.mapId, academy);
    // The run counts for him at once, though his way out and the verdict wait for the end of his
    // fight.
    EXPECT_EQ(server::timesDone(member.role(), 1030), 1);
    EXPECT_THAT(member.receivedScripts("s2cDungeonResult"), IsEmpty()) << "over his fight";
    member.send(C2S_QUIT_FIGHT);
    pass(1);
    EXPECT_NE(member.role().place.mapId, academy);
    EXPECT_THAT(member.receivedScripts("s2cDungeonResult"), IsEmpty()) << "the new map would close it";
    // The verdict is held back until the client reports the new map loaded.
    member.send(C2S_CHANGEMAP_OK);
    EXPECT_FALSE(member.receivedScripts("s2cDungeonResult").empty());
}

TEST(TeamQuiz, WhoeverReturnsToAnEmptyAcademyIsShownOut) {
    ActivityGame game;
    // Moved there directly, without enterAcademy, so no quiz is running to keep him on the map.
    game.server.world.transfer(game.server.player(), *server::entranceOf(2205));
    ASSERT_TRUE(game.waitUntil([] { return MapManager::mMapId == 2205; }));
    EXPECT_TRUE(game.waitUntil([] { return MapManager::mMapId == server::kStartPlace.mapId; }));
}

TEST(TeamQuiz, ATeamGoesInTogetherAndAnswersInTurn) {
    ActivityGame game(50, {.draw = true});
    Peer mate(game.server, "路人甲");
    mate.enter();
    server::joinTeam(server::foundTeam(game.server.player(), {}), game.server.player("路人甲"));
    game.wait(1);
    server::enterAcademy(game.server.player());
    ASSERT_TRUE(game.waitFor("question"));
    EXPECT_EQ(mate.role().place.mapId, game.role().place.mapId);
    mate.send(C2S_CHANGEMAP_OK);
    // An answer out of turn must be ignored, while the proposal sent next appears as the letter B
    // beside his name.
    mate.script("CHH_C2S_2", Value::table({{"p1", 1}, {"p2", "A"}}));
    mate.script("CHH_C2S_3", Value::table({{"p1", "B"}}));
    game.settle();
    EXPECT_TRUE(game.sees("timeLeft")) << "it isn't his turn";
    EXPECT_THAT(static_cast<ImageView*>(Hands::findOnScreen("member2__tipsInfo"))->path(),
                testing::EndsWith("text_b.png"));
    game.shot("activities/team_quiz_together");
    // The heartbeats keep the mate connected while the player's own question runs out, which costs
    // one miss and makes it the mate's turn. None follow, so he then drops out and the turn comes
    // back.
    for (int beat = 0; beat < 2; ++beat) mate.send(C2S_HEARBEAT), game.wait(10);
    EXPECT_TRUE(game.seesText("已经答错1/3"));
    ASSERT_TRUE(game.waitFor("member2__waitIcon"));
    EXPECT_THAT(game.textOf("question"), testing::HasSubstr("路人甲"));
    EXPECT_TRUE(game.waitUntil([&] { return game.isTold("路人甲掉线了，暂由别人作答"); }, 15)) << "he is frozen";
    EXPECT_THAT(game.textOf("question"), testing::HasSubstr(game.role().name));
}

TEST(TeamQuiz, OthersProposeAndAnUnknownQuestionIsNeverAnsweredRight) {
    ActivityGame game;
    // Positions count from 0: question position 2 means id 13, and answerer position 0 means
    // member 7, so the player can only propose. With 10 of 20 seconds gone, about 10 remain.
    Value state = Value::table({{KEY_MemberList, Value::list({7, game.role().charid})},
                                {KEY_QuestionList, Value::list({5, 8, 13})},
                                {KEY_QuestionPos, 2},
                                {KEY_AnswererPos, 0},
                                {KEY_BeginTime, Func::getCurServerTime() - 10},
                                {KEY_AnswerTime, 20},
                                {KEY_QuestionStatus, QuestionStatus_Wait}});
    game.say("CHH_S2C_1", state);
    EXPECT_TRUE(game.seesText(ActivityAnswerConf::getDataById(13)->question));
    EXPECT_THAT(game.textOf("timeLeft"), testing::AnyOf("11秒", "10秒"));
    EXPECT_TRUE(game.sees("member1__waitIcon") && !game.sees("btnClose"));
    // Out of turn a click goes out as a proposal, with the third button as "C".
    game.click("answerBtn3");
    EXPECT_THAT(game.server.receivedScripts("CHH_C2S_3"), ElementsAre(Value::table({{"p1", "C"}})));
    // Two seconds past the limit, where the label must stop at 0 instead of going negative.
    game.suspend(12);
    EXPECT_EQ(game.textOf("timeLeft"), "0秒");

    // Now it is the player's turn, with an id that has no row. His answer is sent with "p1" 0,
    // since nothing can prove it right.
    game.say("CHH_S2C_1", state.set(KEY_AnswererPos, 1).set(KEY_QuestionId, 987654));
    game.click("answerBtn1");
    game.say("CHH_S2C_1", state.set(KEY_QuestionStatus, QuestionStatus_Failure).set(KEY_AnswerValue, "b"));
    // The verdict is in, so this click must send nothing: the list below holds the first answer
    // alone. The lower-case "b" still marks the second option.
    game.click("answerBtn2");
    EXPECT_THAT(game.server.receivedScripts("CHH_C2S_2"), ElementsAre(Value::table({{"p1", 0}, {"p2", "A"}})));
    EXPECT_TRUE(game.sees("pnAnswer2__resultimage") && !game.sees("pnAnswer1__resultimage") && !game.sees("timeLeft"));
    game.say("CHH_S2C_1", state.set(KEY_LevelStatus, LevelStatus_Success));
    EXPECT_TRUE(game.isTold("第二关闯关成功！") && !UIManager::isShow("ActivityQuestionUI"));
}

}  // namespace
}  // namespace vuro
