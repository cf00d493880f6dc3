#include "core/constants/NodeTags.h"
#include "features/npc/NpcFuncData.h"
#include "features/npc/NpcTalkUI.h"
#include "features/npc/NpcWorld.h"
#include "support/CallLog.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class NpcMenus : public NpcWorld {
protected:
    static constexpr int kTask = 7;

    NpcMenus() {
        CallLog::listen("StoryTaskData", "showStoryTalkByTaskId");
        CallLog::listen("SummonBeastUI", "showSummonBeastSubmit");
        CallLog::listen("CommitTaskItemUI", "showCommitTaskItemUI");
    }

    static void taskRowIs(const Value& row) { CallLog::listen("StoryTaskConf", "getDataById", row); }
    static std::string opened() {
        std::string calls;
        for (const std::string& call : CallLog::take()) calls += call.starts_with("StoryTaskConf") ? "" : call;
        return calls;
    }

    void script(std::string_view fn, const Value& data) { game.server.player().script(fn, data); }
    void offer(int npcId, const Value& services) {
        game.server.player().send(S2C_NPC_FUNC, Value::table({{"id", npcId}, {"func", services}}));
    }
    void end(int npcId) {
        game.server.player().send(S2C_NPC_FUNC_END, Value::table({{"id", npcId}}));
        letMessagesPass();
    }
    static bool isTalking() { return NpcTalkUI::getInstance().IsShow(); }
};

TEST_F(NpcMenus, ASingleTaskGoesItsOwnWay) {
    const Value talk = Value::table({{"1", kTask}, {"2", kGuide}});
    const Value offered = Value::table({{"1", Value::list({kTask})}, {"id", kGuide}});
    const Value done = Value::table({{"2", Value::list({kTask})}, {"id", kGuide}});
    const auto acting = [](const char* action) { return Value::table({{"taskId", kTask}, {"action", action}}); };
    const char* storyTalk = "StoryTaskData.showStoryTalkByTaskId(7)";
    const struct {
        const char* message;
        Value data, row;
        const char* opens;
        bool window = false;
    } cases[] = {
        {"S23", talk, Value::table({{"taskClass", 1}}), storyTalk},
        {"S23", talk, {}, storyTalk},
        {"s2cNpcTask", offered, Value::table({{"taskTalkid", 3}}), storyTalk},
        {"s2cNpcTask", offered, acting(""), "", true},
        {"s2cNpcTask", done, acting("ui_StarGeneralShopUI_31"), "SummonBeastUI.showSummonBeastSubmit(7,31)"},
        {"s2cNpcTask", done, acting("ui_x_SummonBeastUI_32"), "SummonBeastUI.showSummonBeastSubmit(7,32)"},
        {"s2cNpcTask", done, acting("ui_x_y_CommitTaskItemUI_33_2"), "CommitTaskItemUI.showCommitTaskItemUI(7,33,2)"},
        {"s2cNpcTask", done, acting("npc_1"), ""},
        {"s2cNpcTask", done, {}, "", true},
        {"s2cNpcTask", Value::table({{"id", kGuide}}), {}, "", true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        taskRowIs(one.row);
        script(one.message, one.data);
        end(kGuide);
        EXPECT_EQ(opened(), one.opens);
        EXPECT_EQ(isTalking(), one.window);
        NpcTalkUI::getInstance().Close();
    }
    EXPECT_THAT(game.server.receivedScripts("c2s_commit_task"), ElementsAre(Value::table({{"id", kTask}})));
}

TEST_F(NpcMenus, EntriesAreGatheredForOneNpc) {
    taskRowIs(Value::table({{"taskName", "初入西岐"}}));
    script("clear_btn", Value::table({{"npc_oid", 99}}));
    script("s2cNpcTask", Value::table({{"1", Value::list({5})}, {"2", Value::list({kTask})}, {"id", kGuide}}));
    Value services = Value::list({"broken"});
    for (int i = 1; i <= 30; ++i) services.append(Value::list({valueToString("服务", i), valueToString("serve", i)}));
    offer(kGuide, services);
    offer(kJiangZiya, Value::list({Value::list({"别人的", "other"})}));
    end(kGuide);
    EXPECT_EQ(game.textOf("txtTalk"), "有事吗？没事别在我面前晃来晃去");
    EXPECT_EQ(game.textOf("btnindex2__txtBtn"), "初入西岐");
    EXPECT_NE(NpcTalkUI::getInstance().GetChild("btnindex20"), nullptr);
    EXPECT_EQ(NpcTalkUI::getInstance().GetChild("btnindex21"), nullptr);
    game.tap("btnindex3__btnSel");
    letMessagesPass();
    EXPECT_THAT(game.server.receivedScripts("serve1"), ElementsAre(Value::table({{"oid", 99}})));

    offer(kGuide, services);
    end(kJiangZiya);
    EXPECT_FALSE(isTalking()) << "the end of another NPC drops the menu";
    end(4711);
    EXPECT_FALSE(isTalking()) << "nobody knows him";
    offer(200700, services);
    end(200700);
    EXPECT_TRUE(UIManager::isShow("UnKnowRewardBoxUI"));
    EXPECT_EQ(NpcFuncData::getShowBtnCount(), 0);
}

TEST_F(NpcMenus, OnlyThePlayerDismissesALine) {
    NpcTalkUI& window = NpcTalkUI::getInstance();
    int dismissals = 0;
    const auto speak = [&] {
        window.Show();
        window.setInfo("看招", "哪吒", 1000112, [&] { ++dismissals; });
    };
    speak();
    window.Close();
    EXPECT_EQ(dismissals, 0);
    speak();
    game.touch({300, 600});
    letMessagesPass();
    EXPECT_EQ(dismissals, 1);
    EXPECT_FALSE(isTalking());
    EXPECT_FALSE(me().IsInMove());

    speak();
    game.server.world.transfer(game.server.player(), {1002, {40, 16}});
    awaitNpc(kWoodcutter);
    EXPECT_FALSE(isTalking()) << "he stays behind";
    EXPECT_EQ(dismissals, 1);
}

using NpcPortraits = DrawnNpcWorld;

TEST_F(NpcPortraits, AShapeOfTheTableShowsItsSkeletonAndAnyOtherBodyItsModel) {
    NpcTalkUI& window = NpcTalkUI::getInstance();
    window.Show();
    const auto countIn = [&](std::string_view stand) { return window.GetChild(stand)->children().size(); };
    for (const int shape : {1, 2, 3, 4, 5, 6, 7, 140, 1000130}) {
        window.setInfo("少侠有礼了。", "过客", shape);
        EXPECT_EQ(countIn("shapeOrigin"), 1u) << shape;
        EXPECT_EQ(countIn("portrait"), 0u) << shape;
    }
    game.wait(2.57);
    game.shot("npcs/blink");
    window.setInfo("看招", "哪吒", 1000112);
    EXPECT_EQ(countIn("shapeOrigin"), 0u);
    EXPECT_EQ(countIn("portrait"), 1u);
}

TEST_F(NpcMenus, TaskMarksComeAndGo) {
    const BaseObject &guide = awaitNpc(kGuide), &sage = awaitNpc(kJiangZiya);
    script("s2cNpcTaskState", Value::table({{"state", "accept"}, {"oid", Value::list({guide.GetOid()})}}));
    script("s2cNpcTaskState", Value::table({{"state", "done"}, {"oid", Value::list({sage.GetOid()})}}));
    letMessagesPass();
    script("s2cDelNpcTaskState", Value::table({{"state", "done"}, {"oid", sage.GetOid()}}));
    letMessagesPass();
    EXPECT_NE(guide.find(HEADMG_TAG), nullptr);
    EXPECT_EQ(sage.find(HEADMG_TAG), nullptr);
}

}  // namespace
}  // namespace vuro
