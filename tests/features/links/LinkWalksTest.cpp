#include "core/state/FightState.h"
#include "features/links/Linked.h"
#include "features/npc/NpcWorld.h"
#include "model/tasks/StoryTaskData.h"
#include "network/Protocol.h"
#include "world/click/GuidedWalk.h"
#include "world/team/Team.h"

namespace vuro {
namespace {

using namespace testing;
using LinkWalks = Linked;
using NpcLinks = DrawnNpcWorld;
using Hunt = Linked;

constexpr double kBarSeconds = 2.7;

Value withId(int id) { return Value::table({{"id", id}}); }
Cell ownCell() { return ObjectManager::getSelfObject()->getPos(); }
std::string linkTo(Cell cell) { return valueToString("map_", MapManager::mMapId, "_", cell.x, "_", cell.y); }

void formTeam(int64_t leader, int64_t other, int otherLevel, const char* otherName = "小满") {
    const auto member = [&](int64_t oid) {
        return Value::table({{"oid", oid},
                             {"name", oid == ownOid ? "我" : otherName},
                             {"level", oid == ownOid ? 1 : otherLevel},
                             {"leader", oid == leader ? 1 : 0}});
    };
    Team::getInstance().setTeamMember(Value::list({member(leader), member(other)}));
}

TEST_F(NpcLinks, ACommitReportsOnceAndThenLeadsToTheTalk) {
    EXPECT_TRUE(FuncKey::goTo(valueToString("commit_commit_npc_", kJiangZiya), "", 5));
    ASSERT_TRUE(game.waitUntil([&] { return IsPageShow("NpcTalkUI"); }, 30));
    EXPECT_THAT(game.server.receivedScripts("c2s_task_client_set"), ElementsAre(Value::table({{"taskid", 5}})));
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());
}

TEST_F(NpcLinks, AnAfterActionTakesThePlaceOfTheTalk) {
    const std::string link = valueToString("npc_", kJiangZiya);
    FuncKey::goTo(link, "progress");
    ASSERT_TRUE(game.waitFor("txtProgress", 30));
    EXPECT_EQ(game.textOf("txtProgress"), "祈祷中");
    game.wait(1.5);
    game.shot("links/progress");
    EXPECT_THAT(game.server.receivedScripts("c2s_process"), IsEmpty());

    FuncKey::goTo(link, "progress_布阵中");  // starts over
    game.wait(1.5);
    EXPECT_EQ(game.textOf("txtProgress"), "布阵中");
    game.wait(1.5);
    EXPECT_FALSE(game.sees("txtProgress"));

    FuncKey::goTo(link, "other");
    game.wait(kBarSeconds);
    EXPECT_THAT(game.server.receivedScripts("c2s_process"), ElementsAre(withId(kJiangZiya)));
    EXPECT_EQ(talksSent(), 0u);
}

TEST_F(LinkWalks, ACellWithinReachNeedsNoWalk) {
    const Cell start = ownCell();
    const std::pair<const char*, const char*> titles[] = {
        {"useitem_5057", "帮派宣旨"}, {"useitem_5057_宣读", "宣读"}, {"useitem_5001", "布置迷阵"}};
    for (const auto& [extra, title] : titles) {
        FuncKey::goTo(linkTo({start.x + 8, start.y - 8}), extra);
        EXPECT_EQ(game.textOf("txtProgress"), title);
    }
    game.wait(kBarSeconds);
    EXPECT_THAT(sent("c2s_use_item"), ElementsAre(withId(5001)));
    EXPECT_EQ(ownCell(), start);

    FuncKey::goTo(linkTo({start.x + 12, start.y}), "useitem_5002");
    EXPECT_FALSE(game.sees("txtProgress"));
    EXPECT_TRUE(game.waitFor("txtProgress"));
    EXPECT_NE(ownCell(), start);

    game.travel({1002, {40, 16}});  // ends the bar
    game.wait(kBarSeconds);
    EXPECT_THAT(sent("c2s_use_item"), SizeIs(1));
}

TEST_F(LinkWalks, ACellOnAnotherMapIsReachedByATransferUnlessThatIsInterrupted) {
    FuncKey::goTo("map_999999_40_16", "useitem_5001");
    StoryTaskData::triggerTaskCallback();  // on the wrong map
    EXPECT_TRUE(StoryTaskData::hasTaskCallback());
    StoryTaskData::triggerTaskCallback(TaskResult::Interrupted);
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());

    FuncKey::goTo("map_1002_60_30", "rounds_60_30", 7);
    ASSERT_TRUE(game.waitUntil([&] { return !game.server.receivedScripts("c2s_enter_patrol").empty(); }, 40));
    EXPECT_THAT(game.server.receivedScripts("c2s_enter_patrol"), ElementsAre(Value::table({{"id", 7}})));
    EXPECT_EQ(MapManager::mMapId, 1002);
    EXPECT_TRUE(ObjectManager::isAroundMe(60, 30, 7));
}

TEST_F(LinkWalks, DiggingNeedsTheRightMapAndLessThan208Pixels) {
    const Cell spot = ownCell();
    const auto digsFrom = [&](Vec2 offset, int mapId) {
        ObjectManager::getSelfObject()->SetPixelPos(Vec2(spot.x * 16, spot.y * 16) + offset);
        FuncKey::goTo(linkTo(ownCell()),
                      valueToString("treasuremap_9007199254740993_0_", mapId, "_", spot.x, "_", spot.y));
        return game.sees("txtProgress");
    };
    EXPECT_FALSE(digsFrom({208, 0}, 1001));
    EXPECT_FALSE(digsFrom({0, -208}, 1001));
    EXPECT_FALSE(digsFrom({}, 1002));
    ASSERT_TRUE(digsFrom({207, -207}, 1001));
    EXPECT_EQ(game.textOf("txtProgress"), "挖宝中……");
    game.wait(kBarSeconds);
    EXPECT_THAT(game.server.received(C2S_ITEM_USE),
                ElementsAre(Value::table({{"count", 1}, {"oid", 9007199254740993}})));
}

TEST_F(LinkWalks, ARefusalTellsWhyAndLeavesThePendingWalk) {
    StoryTaskData::setTaskCallback([](TaskResult) {});
    const auto refusal = [&](const char* link) {
        game.wait(4);  // the same notice isn't shown twice at a time
        const bool followed = FuncKey::goTo(link, "", 1);
        EXPECT_TRUE(StoryTaskData::hasTaskCallback()) << link;
        const Texts notices = game.takeNotices();
        EXPECT_EQ(notices.size(), followed ? 0u : 1u) << link;
        return notices.empty() ? "" : notices[0];
    };
    for (const char* faulty : {"npc_0", "npc_x", "npc", "npc_987654", "map_1001_5", "map_1001_5_y"})
        EXPECT_EQ(refusal(faulty), "");
    EXPECT_THAT(refusal("round"), HasSubstr("任务数据错误"));

    MapManager::mapInfo->typeinfo = 3;
    for (const char* link : {"npc_140001", "activity_1009"})
        EXPECT_THAT(refusal(link), HasSubstr("副本里不能使用此功能，请先离开副本"));
    StoryTaskData::store({.taskID = 2, .ptrl = {{.id = 1002, .pt = {{131, 100}, {131, 102}}}}});
    game.wait(4);
    FuncKey::goTo("round", "", 2);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("副本里不能使用此功能，请先离开副本")));
    EXPECT_THAT(sent("c2s_task_transfer"), IsEmpty()) << "a patrol elsewhere leads out of the instance";
    formTeam(77, ownOid, 40);
    StoryTaskData::setTaskCallback([](TaskResult) {});  // following has ended the other
    for (const char* link : {"npc_140001", "map_1001_5_5"}) EXPECT_THAT(refusal(link), HasSubstr("队员不能执行该操作"));
    const PatrolBlock::Point here{ownCell().x, ownCell().y};
    StoryTaskData::store({.taskID = 2, .ptrl = {{.id = MapManager::mMapId, .pt = {here, here}}}});
    game.wait(4);
    FuncKey::goTo("round", "", 2);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("队员不能执行该操作"))) << "he stands where it begins";
    fightState().inFight = true;
    for (const char* link : {"npc_140001", "map_1001_5_5", "round", "activity_1009"})
        EXPECT_THAT(refusal(link), HasSubstr("战斗中不能执行该操作"));
    fightState().inFight = false;
}

TEST_F(LinkWalks, TheSmallKindsDoTheirOneThing) {
    FuncKey::goTo("tips_前方_有宝");
    EXPECT_THAT(game.takeNotices(), ElementsAre(AllOf(HasSubstr("前方"), Not(HasSubstr("有宝")))));
    for (const char* link : {"fun_other", "fun_faction"}) FuncKey::goTo(link);
    EXPECT_THAT(sent("c2s_faction_map_in"), SizeIs(1));

    StoryTaskData::store(
        {.taskID = 7, .ptrl = {{.id = MapManager::mMapId, .pt = {{131, 100}, {131, 102}}, .flag = true}}});
    StoryTaskData::store({.taskID = 8});
    for (const int task : {7, 8}) EXPECT_TRUE(FuncKey::goTo("round", "", task));
    EXPECT_THAT(sent("pt_enter_patrol"), IsEmpty()) << "he walks to its start first, whatever the flag says";
    EXPECT_TRUE(game.waitUntil([&] { return !game.server.receivedScripts("pt_enter_patrol").empty(); }));
}

TEST_F(Hunt, NeedsLevel35OfEveryMember) {
    setLevel(34);
    EXPECT_FALSE(FuncKey::goTo("activity_1009"));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("等级不足35级，不能挑战！")));

    setLevel(35);
    formTeam(ownOid, 77, 34, "<func='x'>小满");
    EXPECT_FALSE(FuncKey::goTo("activity_1009"));
    EXPECT_THAT(game.takeNotices(), ElementsAre(AllOf(HasSubstr("小满"), Not(HasSubstr("<func")))));
    game.wait(0.2);
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP), IsEmpty());
}

TEST_F(Hunt, ACaptainMayLeadAWeakerTeamToTheLowerGround) {
    game.server.player().role.level = 60;
    setLevel(60);
    formTeam(ownOid, 77, 40);
    FuncKey::goTo("activity_1009");
    ASSERT_TRUE(game.waitFor("btn_sure"));
    EXPECT_EQ(MapManager::mMapId, 1011);
    EXPECT_TRUE(game.seesText("是否切换到其他地图挑战？"));
    game.tap("btn_sure");
    game.wait(2);
    EXPECT_EQ(MapManager::mMapId, 1005);
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("已经传送到剿灭幻魔的地图了")));
}

}  // namespace
}  // namespace vuro
