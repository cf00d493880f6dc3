// The server steers the player: walks, progress bars, offers and small games.

#include "core/constants/Objects.h"
#include "features/quest/Questing.h"
#include "ui/page/uisys.h"
#include "world/click/GuidedWalk.h"
#include "world/house/HouseManager.h"
#include "world/looks/ObjectEffects.h"

namespace vuro {
namespace {

using namespace testing;
using UIManager::isShow;

using Prompts = Questing;

TEST_F(Prompts, AWalkToAnNpcEndsInATalkUnlessItIsInterrupted) {
    const std::pair<const char*, const char*> walks[] = {
        {"RunToNpc", "140012"},
        {"RunToNpc2", R"({"npcid": 140012, "npcx": 141, "npcy": 116})"},
        {"wayToNpc", R"({"npc_id": "140012", "npc_x": 141, "npc_y": 116})"}};
    for (const auto& [message, data] : walks) {
        SCOPED_TRACE(message);
        game.travel(server::kStartPlace);
        say(message, data);
        game.wait(0.5);
        game.touch({600, 300});
        game.wait(3);
        EXPECT_FALSE(isShow("NpcTalkUI") || StoryTaskData::hasTaskCallback());
        say(message, data);
        EXPECT_TRUE(game.waitUntil([] { return isShow("NpcTalkUI"); }, 30));
        BasePage::CloseAll();
    }
}

TEST_F(Prompts, AWalkToAPlaceCrossesMapsAndThenSends) {
    say("RunToPosDo", R"({"id": 1002, "x": 62, "y": 78, "f": "arrived", "d": {"n": 5}})");
    ASSERT_TRUE(sends("arrived", 60));
    EXPECT_TRUE(MapManager::mMapId == 1002 && ObjectManager::isAroundMe(62, 78, 1));
    say("S7", R"({"1": 7, "20": {"1": 250235, "2": 1002, "3": 1000130, "4": 84, "5": 78}})");
    say("S202", R"({"0": 7})");
    EXPECT_TRUE(game.waitUntil([] { return ObjectManager::isAroundMe(84, 78, 7); }));
    game.wait(2);
    EXPECT_THAT(sent("arrived"), ElementsAre(json(R"({"n": 5})")));
    EXPECT_THAT(sent("c2s_task_transfer"), SizeIs(1));
}

TEST_F(Prompts, ABarReportsWhenItIsFullAndANewOneReplacesIt) {
    const auto isGathering = [] {
        return ObjectMng::getSelfObject()->component<ObjectEffects>().getEffect(g_Effect_CAIJI);
    };
    say("s2c_rsrc_gt", R"({"oid": 5})");
    EXPECT_TRUE(game.seesText("拾取中……") && isGathering());
    say("s2c_wdd_gt_sg", R"({"oid": 6})");
    EXPECT_FALSE(isGathering());
    say("S56", R"({"1": 9, "2": 0})");
    game.wait(3);
    EXPECT_THAT(sent("c2s_rsrc_gt"), IsEmpty());
    EXPECT_THAT(sent("c2s_wdd_gt_sg"), ElementsAre(json(R"({"oid": 6})")));
    say("S56", R"({"1": 9, "2": 1})");
    game.wait(3);
    EXPECT_THAT(sent("CGQ_Client_Op_3"), ElementsAre(json(R"({"p1": 9})")));

    HouseManager::getInstance().SetData({});
    say("s2c_pb_ui", R"({"1": "采药", "2": 1, "3": "picked"})");
    EXPECT_TRUE(game.isTold("你还没有房屋"));
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("鲁师傅") && isShow("NpcTalkUI"); }, 40));
    EXPECT_THAT(sent("picked"), IsEmpty());
}

TEST_F(Prompts, AGameAnswersOnceAlsoWhenItIsLeft) {
    for (const auto& [npc, window] :
         {std::pair(200687, "TaskPuzzleUI"), {200689, "TaskDiceUI"}, {200690, "TaskMoraUI"}}) {
        game.sayScript("QMJ_S2C_1", Value::table({{"1", npc}, {"2", npc}}));
        ASSERT_TRUE(isShow(window));
        for (int tries = 0; tries < 50 && isShow(window); ++tries) game.tap("choice1"), game.frames(2);
    }
    say("QMJ_S2C_1", R"({"1": 4, "2": 200689})");
    game.tap("btnClose");
    EXPECT_THAT(sent("QMJ_C2S_1"), AllOf(SizeIs(4), Contains(json(R"({"p1": 4, "p2": 0})"))));

    game.wait(0.5);  // the next tap is no second one of a double tap

    size_t games = 0;
    for (int fire = 0; fire < 30; ++fire) {
        say("S57");
        if (game.sees("choice1")) ++games, game.tap("btnClose"), game.wait(0.5);
    }
    EXPECT_THAT(games, AllOf(Gt(0u), Lt(30u), Eq(sent("CGQ_Client_Op_4").size())));
}

TEST_F(Prompts, ATalkEndsWithWhatItHasInterrupted) {
    const auto talk = [&] {
        uisys::winUI::showUI("TaskUI");
        uisys::winUI::showUI("Chest");
        say("S31", R"({"1": 1000112, "2": "看招", "3": "哪吒"})");
        EXPECT_EQ(game.textOf("speech__txtTalk"), "看招");
    };
    talk();
    game.tap("speech");
    EXPECT_TRUE(BasePage::openPages().empty());
    talk();
    uisys::winUI::showUI("VipUpUI");
    game.tap("btnVipOk");
    EXPECT_TRUE(BasePage::openPages().empty()) << "nobody could go on with the talk";
}

TEST_F(Prompts, OffersNameWhatIsKnown) {
    say("L_S2C_28", "[4711999, 301, 302]");
    EXPECT_TRUE(game.isTold("回春散不足，是否立即购买？"));
    say("L_S2C_M_3_1", R"({"1": 301})");
    EXPECT_TRUE(isShow("ItemSourceTips") && game.seesText("商会"));
    say("S31", R"({"1": 1000112, "2": "看招", "3": "哪吒"})");
    EXPECT_EQ(game.textOf("speech__txtTalk"), "看招");
}

}  // namespace
}  // namespace vuro
