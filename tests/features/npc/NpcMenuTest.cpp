/*
 * Sends the client the messages from which an NPC's menu is built, then checks which window opens,
 * what its buttons ask for and what closes it. Tasks come by script and services by S2C_NPC_FUNC;
 * they are gathered until S2C_NPC_FUNC_END names the NPC, so the end has to be sent last. Tests
 * play the server's part themselves and need not click the NPC. The remaining tests deal with
 * spoken lines, double taps, portraits and the marks over NPCs' heads.
 */
#include "core/constants/NodeTags.h"
#include "engine/Tap.h"
#include "features/npc/NpcFuncData.h"
#include "features/npc/NpcTalkUI.h"
#include "features/npc/NpcWorld.h"
#include "network/Protocol.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class NpcMenus : public NpcWorld {
protected:
    static constexpr int kTask = 30001;  // an errand without a talk

    void script(std::string_view fn, const Value& data) { game.server.player().script(fn, data); }
    // Takes a list of pairs, the label of an entry and the script it sends. Nothing is shown until
    // end is called for the same NPC.
    void offer(int npcId, const Value& services) {
        game.server.player().send(S2C_NPC_FUNC, Value::table({{"id", npcId}, {"func", services}}));
    }
    // Waits for delivery as well, so a check may follow directly; script and offer don't wait.
    void end(int npcId) {
        game.server.player().send(S2C_NPC_FUNC_END, Value::table({{"id", npcId}}));
        letMessagesPass();
    }
    static bool isTalking() { return NpcTalkUI::getInstance().IsShow(); }
};

TEST_F(NpcMenus, ASingleTaskGoesItsOwnWay) {
    constexpr int kStory = 20130, kSideStory = 30010, kPet = 30018, kItem = 17800, kUnknown = 7;
    // In S23 the task is under "1" and the NPC under "2". In s2cNpcTask "1" lists the tasks
    // offered, "2" those done, and the NPC is under "id".
    const auto talk = [](int task) { return Value::table({{"1", task}, {"2", kGuide}}); };
    const auto offered = [](int task) { return Value::table({{"1", Value::list({task})}, {"id", kGuide}}); };
    const auto done = [](int task) { return Value::table({{"2", Value::list({task})}, {"id", kGuide}}); };
    // What a lone task opens, with an empty name where no window may open. A finished kTask is
    // such a case: it is handed in at once, without a menu.
    const struct {
        const char* message;
        Value data;
        std::string_view opens;
    } cases[] = {
        {"S23", talk(kStory), "StoryTaskNpcUI"},
        {"S23", talk(kSideStory), "StoryTaskNpcUI"},
        {"s2cNpcTask", offered(kSideStory), "StoryTaskNpcUI"},
        {"s2cNpcTask", offered(kTask), "NpcTalkUI"},
        {"s2cNpcTask", done(kPet), "SummonBeastUI"},
        {"s2cNpcTask", done(kItem), "CommitTaskItemUI"},
        {"s2cNpcTask", done(kTask), ""},
        {"s2cNpcTask", done(kUnknown), "NpcTalkUI"},
        {"s2cNpcTask", Value::table({{"id", kGuide}}), "NpcTalkUI"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        script(one.message, one.data);
        end(kGuide);
        // All four windows are compared with the expected name, so a second one opening beside the
        // right one fails too.
        for (const char* window : {"StoryTaskNpcUI", "NpcTalkUI", "SummonBeastUI", "CommitTaskItemUI"})
            EXPECT_EQ(UIManager::isShow(window), window == one.opens) << window;
        BasePage::CloseAll();
    }
    // Of all the rows, the finished kTask alone may hand in a task, and just once.
    EXPECT_THAT(game.server.receivedScripts("c2s_commit_task"), ElementsAre(Value::table({{"id", kTask}})));
}

TEST_F(NpcMenus, EntriesAreGatheredForOneNpc) {
    // The oid given here is what a service's script later sends back, as the check on serve1
    // shows.
    script("clear_btn", Value::table({{"npc_oid", 99}}));
    script("s2cNpcTask", Value::table({{"1", Value::list({5})}, {"2", Value::list({kTask})}, {"id", kGuide}}));
    // An entry that isn't a pair has to be skipped without taking up a button.
    Value services = Value::list({"broken"});
    // More services than there is room for. The two tasks come first, so serve1 is on button 3,
    // and with 20 buttons at most 18 of the 30 services get one.
    for (int i = 1; i <= 30; ++i) services.append(Value::list({valueToString("服务", i), valueToString("serve", i)}));
    offer(kGuide, services);
    // Arrives in the middle of the guide's messages and must not get into his menu or disturb it.
    offer(kJiangZiya, Value::list({Value::list({"别人的", "other"})}));
    end(kGuide);
    EXPECT_THAT(game.textOf("txtTalk"), testing::AnyOf("少侠一路保重。", testing::StartsWith("迷了路")));
    EXPECT_EQ(game.textOf("btnindex2__txtBtn"), "[西岐山]寻人");
    EXPECT_NE(NpcTalkUI::getInstance().GetChild("btnindex20"), nullptr);
    EXPECT_EQ(NpcTalkUI::getInstance().GetChild("btnindex21"), nullptr);
    game.tap("btnindex3__btnSel");
    letMessagesPass();
    EXPECT_THAT(game.server.receivedScripts("serve1"), ElementsAre(Value::table({{"oid", 99}})));

    // Offered for the guide but ended for somebody else, so these entries are thrown away.
    offer(kGuide, services);
    end(kJiangZiya);
    EXPECT_FALSE(isTalking()) << "the end of another NPC drops the menu";
    end(kWoodcutter);
    EXPECT_EQ(game.textOf("txtTalk"), "有事吗？没事别在我面前晃来晃去") << "he has no lines of his own";
    NpcTalkUI::getInstance().Close();
    end(4711);
    EXPECT_FALSE(isTalking()) << "nobody knows him";
    // This number opens a window of its own instead of the menu, and the gathered entries must not
    // be left over for the next NPC.
    offer(200700, services);
    end(200700);
    EXPECT_TRUE(UIManager::isShow("UnKnowRewardBoxUI"));
    EXPECT_EQ(NpcFuncData::getShowBtnCount(), 0);
}

TEST_F(NpcMenus, OnlyThePlayerDismissesALine) {
    NpcTalkUI& window = NpcTalkUI::getInstance();
    int dismissals = 0;
    // Shows a line together with a callback that counts how often the player dismisses it.
    const auto speak = [&] {
        window.Show();
        window.setInfo("看招", "哪吒", 1000112, [&] { ++dismissals; });
    };
    speak();
    // Closing by code is not a dismissal, so the callback stays silent.
    window.Close();
    EXPECT_EQ(dismissals, 0);
    // Touches the player's own figure to learn the exact point, which is then tapped while a line
    // is on show.
    touch(me());
    const Vec2 place = lastMapTap.value().point;
    speak();
    // Follows the last touch too quickly to be meant for the line, so the line has to stay.
    game.touchAtOnce(place);
    EXPECT_TRUE(isTalking()) << "a double tap on the speaker";
    // An ordinary touch dismisses the line and is used up by that: the player must not start
    // walking.
    game.touch(place);
    letMessagesPass();
    EXPECT_EQ(dismissals, 1);
    EXPECT_FALSE(isTalking());
    EXPECT_FALSE(me().IsInMove());

    speak();
    // A change of map closes the line too, but doesn't count as a dismissal.
    game.server.world.transfer(game.server.player(), {1002, {40, 16}});
    awaitNpc(kWoodcutter);
    EXPECT_FALSE(isTalking()) << "he stays behind";
    EXPECT_EQ(dismissals, 1);
}

TEST_F(NpcMenus, ADoubleTapOnSomebodyAsksForNoneOfHisServices) {
    // Opens the menu with a single service and returns the middle of its button on screen.
    const auto greet = [&] {
        offer(kGuide, Value::list({Value::list({"服务", "serve"})}));
        end(kGuide);
        return Hands::findOnScreen("btnindex1__btnSel")->worldBox().center();
    };
    const Vec2 place = greet();
    NpcTalkUI::getInstance().Close();
    game.wait(1);
    // The first round taps the button at once after the touch before it and expects no request;
    // the second taps as usual and expects one. Requests add up over the test, so the rounds have
    // to stay in this order.
    for (const int served : {0, 1}) {
        // Lands on the map, where the button is about to appear, and so forms the first half of
        // the double tap.
        game.touch(place);
        greet();
        served ? game.touch(place) : game.touchAtOnce(place);
        letMessagesPass();
        EXPECT_THAT(game.server.receivedScripts("serve"), testing::SizeIs(served));
        EXPECT_EQ(isTalking(), !served);
        NpcTalkUI::getInstance().Close();
        game.wait(1);
    }
}

using NpcPortraits = DrawnNpcWorld;

TEST_F(NpcPortraits, AShapeOfTheTableShowsItsSkeletonAndAnyOtherBodyItsModel) {
    NpcTalkUI& window = NpcTalkUI::getInstance();
    window.Show();
    // Counts what stands in one of the two places for a figure; exactly one of them may be filled.
    const auto countIn = [&](std::string_view stand) { return window.GetChild(stand)->children().size(); };
    // The window stays open throughout, so a count of one also shows that each skeleton replaces
    // the one before.
    for (const int shape : {1, 2, 3, 4, 5, 6, 7, 140, 1000130}) {
        window.setInfo("少侠有礼了。", "过客", shape);
        EXPECT_EQ(countIn("shapeOrigin"), 1u) << shape;
        EXPECT_EQ(countIn("portrait"), 0u) << shape;
    }
    game.wait(2.57);
    game.shot("npcs/blink");
    // This body isn't among the shapes: the skeleton has to go and the model takes the other
    // place.
    window.setInfo("看招", "哪吒", 1000112);
    EXPECT_EQ(countIn("shapeOrigin"), 0u);
    EXPECT_EQ(countIn("portrait"), 1u);
}

TEST_F(NpcMenus, TaskMarksComeAndGo) {
    const BaseObject &guide = awaitNpc(kGuide), &sage = awaitNpc(kJiangZiya);
    // Setting a mark takes a list of oids, while removing one takes a single oid.
    script("s2cNpcTaskState", Value::table({{"state", "accept"}, {"oid", Value::list({guide.GetOid()})}}));
    script("s2cNpcTaskState", Value::table({{"state", "done"}, {"oid", Value::list({sage.GetOid()})}}));
    // The mark must be there before it is removed, or its absence at the end would prove nothing.
    letMessagesPass();
    script("s2cDelNpcTaskState", Value::table({{"state", "done"}, {"oid", sage.GetOid()}}));
    letMessagesPass();
    EXPECT_NE(guide.find(HEADMG_TAG), nullptr);
    EXPECT_EQ(sage.find(HEADMG_TAG), nullptr);
}

}  // namespace
}  // namespace vuro
