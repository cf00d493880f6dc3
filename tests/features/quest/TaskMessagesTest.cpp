#include "features/home/Home.h"
#include "features/quest/Questing.h"
#include "features/story/stage.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/AutoTask.h"
#include "model/tasks/TaskData.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/kit/RedCircle.h"
#include "world/click/GuidedWalk.h"
#include "world/tasks/Patrol.h"
#include "world/tasks/TaskActions.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {
namespace {

using namespace testing;
using namespace StoryTaskData;
using UIManager::isShow;

using TaskMessages = Questing;

TEST_F(TaskMessages, ATasksNpcOutlivesItByAMomentAndStaysWhenItComesBack) {
    const Value record =
        json(R"({"1": 7, "4": 2, "20": {"1": 250235, "2": 1001, "3": 1000130, "4": 135, "5": 70, "6": "仙子"}})");
    game.sayScript("S7", record);
    const int stamp = find(7)->pIndex;
    const int64_t oid = ObjectManager::getNpc(250235)->GetOid();
    EXPECT_EQ(find(7)->weight, 10000);

    game.server.player().script("S7", json(R"({"1": 7, "del": 1})"));
    game.sayScript("S7", Value(record).set("4", {}));
    game.wait(0.5);
    EXPECT_EQ(ObjectManager::getNpc(250235)->GetOid(), oid);
    EXPECT_TRUE(find(7)->pIndex > stamp && find(7)->cur == 0) << "a record replaces the older one whole";

    say("S5", R"({"id": 7})");
    game.wait(0.2);
    EXPECT_FALSE(holds(7) || ObjectManager::getNpc(250235));
}

TEST_F(TaskMessages, RecordsThatActByThemselvesShareOneAction) {
    say("S7", R"({"1": 2003, "3": 1, "9": 1})");
    say("S7", R"({"1": 2006, "3": 1, "9": 1})");
    game.wait(2);
    EXPECT_THAT(sent("c2s_commit_task"), ElementsAre(json(R"({"id": 2003})")));
    say("S7", R"({"1": 2006, "3": 1, "9": 1})");
    game.wait(2);
    EXPECT_THAT(sent("c2s_commit_task"), SizeIs(2));
}

TEST_F(TaskMessages, OnlyWhatATaskPaysMayChangeWithoutNewsOfIt) {
    say("S7", R"({"1": 30003, "3": 1, "10": {"exp": 100}})");
    UIManager::showUI("SHBuyUI");
    say("S7", R"({"1": 30003, "3": 1, "10": {"exp": 200}})");
    EXPECT_TRUE(isShow("SHBuyUI"));
    say("S7", R"({"1": 30003, "3": 1, "10": {"exp": 200}})");
    EXPECT_FALSE(isShow("SHBuyUI")) << "what he came to buy is bought";
}

TEST_F(TaskMessages, AMissingStoryHoldsNothingUpAndAHandInDoesWhatItsRowSays) {
    say("S1", R"({"id": 10003})");
    EXPECT_FALSE(g_ShowStage);
    UIManager::showUI("BackpackUI");
    say("S5", R"({"id": 2006})");
    EXPECT_TRUE(isShow("BackpackUI"));
    say("S5", R"({"id": 18022})");
    EXPECT_FALSE(isShow("BackpackUI"));
    say("S5", R"({"id": 30010})");
    EXPECT_EQ(game.textOf("txtName"), "引路仙子") << "she speaks for a task without an end NPC";
}

TEST_F(TaskMessages, EachKindOfTaskLeadsWhereItIsDone) {
    OwnPlayer::getInstance().setLevel(45);
    const std::pair<const char*, const char*> members[] = {{"Market", "searchItemById"},
                                                           {"Market", "searchItemByType"},
                                                           {"SHBuyUI", "setSelectItem"},
                                                           {"TaskTuiJianUI", "showUIByData"},
                                                           {"SummonBeastUI", "showSummonBeastSubmit"},
                                                           {"CommitTaskItemUI", "showCommitTaskItemUI"},
                                                           {"CommitTaskItemUI", "showCommitTaskByType"},
                                                           {"CommitTaskItemUI", "showCommitTaskByBW"},
                                                           {"CommitTaskItemUI", "showCommitTaskByLevel"}};
    for (const auto& [window, member] : members) CallLog::listen(window, member);
    const struct {
        int id;
        const char *block, *seeks, *handsIn;
    } cases[] = {
        {30003, R"({"1": 116, "2": 301})", "SHBuyUI.setSelectItem(301)", ""},
        {30012, R"({"1": 155, "2": 301, "3": 2})", "Market.searchItemById(301)",
         "CommitTaskItemUI.showCommitTaskItemUI(30012,301,2)"},
        {30013, R"({"1": 158, "2": 21})", "SHBuyUI.setSelectItem(900)",
         "CommitTaskItemUI.showCommitTaskByType(30013,21)"},
        {30013, R"({"1": 158, "2": 4})", "Market.searchItemByType(3,3,0)",
         "CommitTaskItemUI.showCommitTaskByType(30013,4)"},
        {30014, R"({"1": 159, "2": 0, "3": 1})", "Market.searchItemByType(1,3,-1)",
         "CommitTaskItemUI.showCommitTaskByBW(30014,0,1)"},
        {30014, R"({"1": 159, "2": 6, "3": 1})", "", "CommitTaskItemUI.showCommitTaskByBW(30014,6,1)"},
        {30015, R"({"1": 187, "2": 40, "3": 1})", "Market.searchItemByType(1,0,0,40)",
         "CommitTaskItemUI.showCommitTaskByLevel(30015,40,1)"},
        {30011, R"({"1": 153, "2": 4711, "3": 1})", "", "SummonBeastUI.showSummonBeastSubmit(30011,4711,1)"},
        {30001, R"({"1": 114, "6": 0})", "", ""},
        {30020, "null", "TaskTuiJianUI.showUIByData({})", ""},
    };
    for (const auto& [id, block, seeks, handsIn] : cases) {
        for (const int status : {0, 1}) {
            game.sayScript("S7", Value::table({{"1", id}, {"3", status}, {"11", json(block)}}));
            doTaskAction(id);
            const auto calls = CallLog::take();
            EXPECT_EQ(calls.empty() ? "" : calls.front(), status == 0 ? seeks : handsIn) << block;
            EXPECT_FALSE(isWalking()) << "the block names no NPC, whatever the row does";
        }
    }
    EXPECT_THAT(sent("c2s_commit_task"), SizeIs(3));
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("任务所需召唤兽可以通过进阶获得")));

    OwnPlayer::getInstance().setLevel(44);
    say("S7", R"({"1": 30012, "11": {"1": 155, "2": 301}})");
    doTaskAction(30012);
    EXPECT_THAT(CallLog::take(), IsEmpty());
    EXPECT_TRUE(game.isTold("45级开放市场功能"));
}

TEST_F(TaskMessages, ATalkIsConfirmedOnlyWhenItWasHeardOut) {
    ObjectManager::cashTalkToNpcOid = ObjectManager::getNpc(140052)->GetOid();
    showStoryTalkByTaskId(20130);
    game.tap("speech");
    game.frames(2);
    EXPECT_EQ(game.textOf("txtOwnName"), "程远山");
    UIManager::closeUI("StoryTaskNpcUI");
    say("s2cShowDialog", R"({"id": 20130})");
    game.tap("btnSkipTalk");
    EXPECT_THAT(sent("c2s_confirm_talk"), IsEmpty());

    for (int round = 0; round < 2; ++round) {
        showStoryTalkByTaskId(20130);
        game.tap("btnSkipTalk");
        game.frames(2);
    }
    EXPECT_THAT(sent("c2s_confirm_talk"), ElementsAre(json(R"({"nid": 140052, "tid": 20130})")))
        << "then he is forgotten";
}

TEST_F(TaskMessages, APatrolEndsOnceAfterItsLastLegOrAtATouch) {
    game.server.replaceScript("c2s_enter_patrol", [](server::Player&, const Value&) {});
    const size_t walksBefore = game.server.received(C2S_WALKTO).size();
    beginRound(7);
    ASSERT_TRUE(sends("c2s_quit_patrol", 400));
    EXPECT_GE(game.server.received(C2S_WALKTO).size() - walksBefore, 21u);
    game.touch({500, 300});
    game.wait(4);
    EXPECT_THAT(sent("c2s_quit_patrol"), SizeIs(1));
    EXPECT_FALSE(isWalking() || hasTaskCallback());

    game.server.replaceScript("pt_enter_patrol", [](server::Player&, const Value&) {});
    say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20]], "flag": 1})");
    EXPECT_THAT(sent("pt_enter_patrol"), IsEmpty()) << "one point is too few";
    say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20], [20, 30]], "flag": 1})");
    EXPECT_THAT(sent("pt_enter_patrol"), SizeIs(1));
    for (const Vec2 point : {Vec2(500, 300), Vec2(700, 420)}) game.touch(point), game.wait(1);
    EXPECT_THAT(sent("pt_quit_patrol"), SizeIs(1));
}

TEST_F(TaskMessages, APatrolThatTheServerEndsIsOverAndOneBrokenOffStopsNoWalk) {
    game.server.replaceScript("pt_enter_patrol", [](server::Player& player, const Value&) {
        player.script("S4", Value::table({{"status", 1}}));
    });
    game.server.replaceScript("pt_quit_patrol", [](server::Player& player, const Value&) {
        player.script("S4", Value::table({{"status", 0}}));
    });
    const auto patrolThenTap = [&](bool taps) {
        say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20], [20, 30]], "flag": 1})");
        game.wait(0.5);
        EXPECT_TRUE(isWalking() && hasTaskCallback());
        say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20], [20, 30]]})");  // he goes on with it
        taps ? game.touch({500, 300}) : say("S4", R"({"status": 0})");
        game.wait(0.3);
        EXPECT_FALSE(hasTaskCallback());
        return isWalking();
    };
    EXPECT_FALSE(patrolThenTap(false));
    EXPECT_TRUE(patrolThenTap(true));

    say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20], [20, 30]], "flag": 1})");
    say("S5", R"({"id": 30006})");  // another task has ended, and the patrol with it
    BasePage::CloseAll();
    EXPECT_FALSE(patrolThenTap(false)) << "it begins anew";

    say("s2c_pt_enter_patrol", R"({"id": 1001, "pt": [[20, 20], [20, 30]], "flag": 1})");
    const size_t ended = sent("pt_quit_patrol").size();
    GoToPos(150, 120, [](TaskResult) {});
    game.wait(0.5);
    EXPECT_THAT(sent("pt_quit_patrol"), SizeIs(ended + 1)) << "else its talk would come on his way";
    EXPECT_TRUE(isWalking() && hasTaskCallback());
}

TEST_F(TaskMessages, RewardsAreToldInTheirOrder) {
    say("S21", R"({"exp": 0, "w": 80})");
    say("S21", R"({"exp": 100, "sexp": 7, "w": 120, "skpt": 3, "money": 5})");
    game.wait(3);
    EXPECT_THAT(game.takeNotices(), ElementsAre(AllOf(HasSubstr("经验加成"), HasSubstr("20%")), HasSubstr("储备"),
                                                HasSubstr("moneymin"), HasSubstr("技能点")));
}

TEST_F(TaskMessages, TheDriverFollowsOnlyItsChain) {
    const struct {
        std::optional<int> running;
        int actedOn;
        std::optional<int> after;
    } cases[] = {{2002, 2002, 2002}, {2002, 2004, 2004}, {2002, 2006, {}},
                 {2004, 2005, {}},   {2002, 7, {}},      {{}, 2002, {}}};
    for (const auto& [running, actedOn, after] : cases) {
        autoTask().setAutoTask(running);
        autoTask().checkAutoTask(actedOn);
        EXPECT_EQ(autoTask().doingTaskId, after) << actedOn;
    }
}

TEST_F(TaskMessages, TheTaskButtonIsRedWhileAGoalCanBeClaimed) {
    const auto isRed = [] { return Home::getChild("btnTask")->find(Func::kRedCircleTag) != nullptr; };
    say("s2cTaskList",
        R"({"base": [{"i": 1, "p": 20, "s": 1}, {"i": 4711, "s": 1}], "daily": [{"i": 1000, "p": 3, "s": 0}]})");
    EXPECT_TRUE(isRed());
    say("s2cUpdataTask", R"([{"i": 1, "s": -1}])");
    EXPECT_FALSE(isRed() || taskData().getTaskComplete(1));
    taskData().s2cTaskRewards(1000);
    EXPECT_EQ(taskData().getTaskCurCount(1000), 0);

    say("S38", R"({"1": 3, "2": 1, "3": {"1": {"1": 2, "3": 1}}})");
    EXPECT_TRUE(taskData().isSignRed());
    say("S38", R"({"1": 3, "2": 0})");
    say("S15", R"({"signDays": 4})");
    EXPECT_TRUE(taskData().signDays == 4 && !taskData().isSignRed());
    taskData().dailySignInfo();
    EXPECT_THAT(sent("dailySignInfo"), SizeIs(1));
}

struct DrawnQuesting : Questing, WithParamInterface<Size> {
    DrawnQuesting() : Questing({.draw = true, .frame = GetParam()}) {}

    void shot(std::string_view name) {
        game.wait(0.5);
        game.shot(valueToString("quest/", GetParam().width, "-", name));
    }
};

TEST_P(DrawnQuesting, TheTaskWindowLeadsOnAndPays) {
    server::grant(game.server.player(), {.exp = 3'000'000});
    game.wait(8);
    say("S7", R"({"1": 20130})");
    say("S7", R"({"1": 17800})");
    say("S7", R"({"1": 30003, "11": {"1": 116, "2": 301, "5": 1, "7": 140001}})");
    BasePage::CloseAll();
    shot("home");
    game.tap("btnTask");
    shot("held");
    game.tap("tabAchievements");
    shot("achievements");
    game.tap("task1__btnClaim");
    EXPECT_TRUE(game.waitUntil([] { return !taskData().getTaskComplete(1); }));
    game.tap("tabHeld");
    say("S7", R"({"1": 46001, "3": 1})");
    game.tap("task46001__btnClaim");
    EXPECT_TRUE(game.sees("tabHeld")) << "others may wait to be claimed";
    for (const char* task : {R"({"1": 30010})", R"({"1": 30013})"}) say("S7", task);
    UIManager::callUIFunction("TaskUI", "showTask", 30013);
    game.tap("task30013__btnGiveUp");
    EXPECT_TRUE(game.seesText("[支线]军中差遣")) << "the errand is only a part of it";
    game.tap("btn_cancel");
    UIManager::callUIFunction("TaskUI", "showTask", 20130);
    game.tap("task20130__btnGo");
    EXPECT_TRUE(game.waitUntil([] { return isShow("NpcTalkUI"); }));

    BasePage::CloseAll();
    say("s2cShowDialog", R"({"id": 17033})");
    game.tap("speech");
    shot("talk");
}

INSTANTIATE_TEST_SUITE_P(, DrawnQuesting, Values(Size(1024, 768), Size(2340, 1080)));

}  // namespace
}  // namespace vuro
