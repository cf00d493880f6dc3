/*
 * Plays out what follows when somebody on the map is touched or clicked: a talk, a target bar or a
 * list of those who overlap, and how a guided walk brings the player to an NPC, even on another
 * map. Tests judge by the screen, by the messages the server has received and by client state such
 * as StoryTaskData, which holds the pending callback of a walk. Received messages add up during a
 * test, so a repeated count means that nothing new was sent. The fixture names are aliases of two
 * classes that differ in whether the game draws.
 */
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/NodeTags.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Tasks.h"
#include "features/home/HomeState.h"
#include "features/npc/NpcTalkUI.h"
#include "features/npc/NpcWorld.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "support/CallLog.h"
#include "support/Peer.h"
#include "ui/page/uisys.h"
#include "world/click/GuidedWalk.h"
#include "world/click/ObjectClicks.h"
#include "world/map/MapDecorations.h"
#include "world/registry/ClientObjects.h"
#include "world/team/Team.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using NpcClick = NpcWorld;
using NpcVisit = DrawnNpcWorld;
using GuidedWalk = NpcWorld;
using TargetBars = DrawnNpcWorld;

// Measured from where the player stands at this moment, so it has to be asked again after a walk.
bool isWithinReach(const BaseObject& npc) {
    return ObjectManager::isAroundMe(npc.GetPosX(), npc.GetPosY(), g_iDropStep);
}

// Gives the first object with this shown name. It throws rather than returning null, so a missing
// figure fails the test where it is looked for.
BaseObject& named(std::string_view name) {
    for (const auto& object : ObjectMng::allObjects()) {
        if (object->mShowName == name) return *object;
    }
    throw std::runtime_error("nobody has that name");
}

TEST_F(NpcClick, OneWhoIsNearMakesIdleRemarks) {
    const auto isHeard = [&] { return game.seesText("老爷怎么还不回来"); };
    // The same limit is used far away and nearby, so the silence here isn't merely a shorter wait.
    EXPECT_FALSE(game.waitUntil(isHeard, 21));
    standAt({50, 70});
    EXPECT_TRUE(game.waitUntil(isHeard, 21));
}

TEST_F(NpcVisit, AFarNpcIsWalkedToAndHisServiceLeadsToAnotherMap) {
    game.shot("npcs/town");
    BaseObject& guide = awaitNpc(kGuide);
    // If the guide were already within reach, the talk would begin at once and no walk would be
    // tested.
    ASSERT_FALSE(isWithinReach(guide));
    touch(guide);
    letMessagesPass();
    // The request to talk is held back until the player has arrived.
    EXPECT_EQ(talksSent(), 0u);
    ASSERT_TRUE(game.waitFor("btnindex1"));
    EXPECT_TRUE(isWithinReach(guide));
    // An ordinary NPC is asked by the oid of his object, unlike the task NPC further down, who is
    // asked by his number.
    EXPECT_THAT(game.server.received(C2S_TALKTO), ElementsAre(Value::table({{"oid", guide.GetOid()}, {"action", 0}})));
    EXPECT_EQ(game.textOf("speech__txtName"), "引路仙子");
    game.wait(0.5);
    game.shot("npcs/talk");

    game.tap("btnindex1__btnSel");
    awaitNpc(kWoodcutter);
    // Leaves time for a leftover walk to set off again, which would show as a changed map or a
    // second talk.
    game.wait(3);
    EXPECT_FALSE(game.sees("speech"));
    EXPECT_EQ(MapManager::mMapId, 1002) << "the finished walk must not lead back to the guide";
    EXPECT_EQ(talksSent(), 1u);
    game.shot("npcs/wilds");
}

TEST_F(NpcClick, ReachRateAndTeamDecideWhetherHeIsAsked) {
    BaseObject& npc = awaitNpc(kJiangZiya);
    const Cell place = npc.getPos();
    // Eight cells away on both axes is near enough to talk without walking.
    standAt({place.x - 8, place.y - 8});
    ObjectManager::clickObject(&npc);
    ObjectManager::clickObject(&npc);
    letMessagesPass();
    EXPECT_EQ(talksSent(), 1u) << "at once, and the second click is too quick";
    // The NPC lies towards larger x and y, which is direction 5 for the player; the NPC turns the
    // opposite way, to 1.
    EXPECT_EQ(me().m_iFaceDir, 5);
    EXPECT_EQ(npc.m_iFaceDir, 1);
    game.tap("speech");

    // Twenty cells away in x is too far, so this click starts a walk and leaves a callback
    // pending.
    standAt({place.x - 20, place.y - 8});
    ObjectManager::clickObject(&npc);
    game.frames(3);
    // A touch on the ground sends the player elsewhere, which must drop the callback so that no
    // talk follows later.
    touchMap(me().position() - Vec2(0, 60));
    game.wait(3);
    EXPECT_EQ(talksSent(), 1u) << "the walk was interrupted";
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());

    // With true as second argument the NPC is asked from where the player stands, so the count
    // rises without a walk.
    ObjectManager::clickObject(&npc, true);
    letMessagesPass();
    EXPECT_EQ(talksSent(), 2u) << "from afar";

    // Member 77 leads and the player is an ordinary member. That bars him from talking even from
    // afar, so the count stays at 2.
    Team::getInstance().setTeamMember(Value::list({Value::table({{"oid", 77}, {"char_id", 77}, {"leader", 1}}),
                                                   Value::table({{"oid", me().GetOid()}, {"char_id", me().mCharId}})}));
    ObjectManager::clickObject(&npc, true);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("队员不能对话NPC"); }));
    EXPECT_EQ(talksSent(), 2u);
}

TEST_F(NpcClick, ThePlayersOwnFigureDoesNotShieldWhomItCovers) {
    BaseObject& npc = awaitNpc(kJiangZiya);
    // One cell from the NPC the player's own figure covers the touched point, yet the touch has to
    // reach the NPC.
    standAt({npc.GetPosX(), npc.GetPosY() - 1});
    touch(npc);
    EXPECT_TRUE(game.waitFor("speech"));
}

TEST_F(NpcClick, ThePlayerTurnsToTheNearestOfEightDirections) {
    BaseObject& npc = awaitNpc(kJiangZiya);
    // Offsets of the NPC from the player with the direction expected. Direction 0 is towards
    // smaller x and 2 towards smaller y, with the diagonals at the odd numbers. An offset twice as
    // long on one axis still counts as straight: (10, 5) gives 4, while (10, 6) gives the diagonal
    // 5. The last row puts the NPC on the player's own cell straight after a 7 and expects 7
    // again, so keep it behind that row.
    const struct {
        int dx, dy, facing;
    } cases[] = {{-5, 0, 0},  {10, 5, 4}, {10, 6, 5}, {3, -6, 2}, {-3, 6, 6},
                 {-3, -3, 1}, {3, -3, 3}, {-4, 6, 7}, {0, 0, 7}};
    for (const auto& [dx, dy, facing] : cases) {
        npc.SetPos(me().GetPosX() + dx, me().GetPosY() + dy);
        ObjectManager::checkMeFace(&npc);
        EXPECT_EQ(me().m_iFaceDir, facing) << dx << ", " << dy;
    }
}

TEST_F(NpcClick, ATaskNpcIsAskedByHisNumberAndAStatueAnswersByItself) {
    // Key "1" is the number by which awaitNpc finds him and which then goes out as "id", in place
    // of an oid.
    ObjectMng::AddTaskNpc(
        5, Value::table({{"1", 777}, {"2", 1001}, {"3", 1000500}, {"4", 133}, {"5", 66}, {"6", "过客"}}));
    ObjectManager::clickObject(&awaitNpc(777), true);
    letMessagesPass();
    EXPECT_THAT(game.server.received(C2S_TALKTO), ElementsAre(Value::table({{"id", 777}})));

    // Its body is 1, the same number as a shape in the portrait table. The two must not be mixed
    // up, so the shape's place in the talk window has to stay empty.
    const Value statue =
        Value::table({{g_OBJ_OID, 9001}, {g_OBJ_TYPE, OBJECT_NPC}, {g_OBJ_NAME, "状元"}, {g_OBJ_BODY, 1}});
    MapManager::SetKuaFuData(Value::table(
        {{"4", 1001}, {"3", Value::list({Value::table({{"1", 1}, {"3", statue}, {"4", "<img=x>#red"}})})}}));
    ObjectManager::clickObject(&named("状元"), true);
    ASSERT_TRUE(game.waitFor("btnindex1"));
    EXPECT_EQ(game.textOf("speech__txtName"), "状元");
    EXPECT_THAT(NpcTalkUI::getInstance().GetChild("shapeOrigin")->children(), IsEmpty()) << "role 1 is not shape 1";
    EXPECT_THAT(game.textOf("txtTalk"), testing::Not(testing::HasSubstr("<img=x>")));
    game.tap("btnindex1__btnSel");
    // The one talk is the task NPC's. Neither the click on the statue nor its button has asked the
    // server for anything.
    EXPECT_EQ(talksSent(), 1u);
    EXPECT_THAT(game.server.receivedScripts("close"), IsEmpty());
}

TEST_F(NpcVisit, TheDungeonIsEnteredByItsKeeperAndLeftByTheButton) {
    constexpr int kKeeper = 140032, kTaoist = 140040;
    // Brings the player to the keeper first, on the keeper's own map, where the button for leaving
    // must not be on show yet.
    StoryTaskData::sendNpcTransfer(kKeeper);
    BaseObject& keeper = awaitNpc(kKeeper);
    game.wait(2);
    EXPECT_FALSE(game.sees("btnFB"));
    touch(keeper);
    game.tap("btnindex2__btnSel");
    awaitNpc(kTaoist);
    game.wait(2);
    EXPECT_EQ(homeState().layout, HomeLayout::Instance);

    // A figure of the dungeon gets a target bar with its level but without the details button.
    ObjectManager::clickObject(&named("幽魂"));
    EXPECT_EQ(game.textOf("txtTargetLevel"), "22级");
    EXPECT_FALSE(game.sees("btnDetails"));
    game.shot("npcs/dungeon");

    // Leaving by the button ends at the keeper again, and the home layout returns from Instance to
    // Whole.
    game.tap("btnFB");
    awaitNpc(kKeeper);
    game.wait(2);
    EXPECT_EQ(homeState().layout, HomeLayout::Whole);
    EXPECT_FALSE(game.sees("btnFB"));
}

TEST_F(NpcClick, AStepIntoADoorLeadsToTheNextMapAndBack) {
    standAt({131, 146});
    // Nothing but a touch on the ground is needed: walking into the door changes the map.
    touchMap(centerOf({131, 157}));
    awaitNpc(kWoodcutter);
    game.wait(2);
    touchMap(centerOf({40, 10}));
    awaitNpc(kGuide);
    // The way back ends at (131, 148), two cells from where he first stood, and not on the touched
    // cell (131, 157).
    EXPECT_EQ(me().getPos(), Cell(131, 148));
}

TEST_F(NpcClick, AStrollerStopsToTalkWhileThePatrolMarches) {
    BaseObject &girl = named("卖花姑娘"), &guard = named("巡逻卫兵");
    // She has to be walking before the click, or her standing still afterwards would prove
    // nothing.
    ASSERT_TRUE(game.waitUntil([&] { return girl.IsInMove(); }));
    const Vec2 before = girl.position();
    const Cell post = guard.getPos();
    ObjectManager::clickObject(&girl, true);
    ASSERT_TRUE(game.waitFor("speech"));
    EXPECT_EQ(game.textOf("speech__txtName"), "卖花姑娘");
    game.wait(3);
    EXPECT_FALSE(girl.IsInMove());
    // She may finish a step or two before she stops, so three cells of drift are allowed on each
    // axis.
    EXPECT_NEAR(girl.position().x, before.x, 3 * kCellPixels);
    EXPECT_NEAR(girl.position().y, before.y, 3 * kCellPixels);
    // The guard serves as the counterpart: during the same time he has gone on, so the talk stops
    // her and not the others.
    EXPECT_NE(guard.getPos(), post);
}

TEST_F(TargetBars, AnotherPlayerIsShownWithWhatCanBeDone) {
    Peer other(game.server, "路人甲");
    other.signIn();
    // The cell is set between signing in and entering, so he appears there from the start.
    other.role().place.cell = {136, 66};
    other.enter();
    game.wait(1);
    touch(*ObjectManager::getObject(other.oid()));
    ASSERT_TRUE(game.waitFor("btnInvite"));
    EXPECT_EQ(game.textOf("txtTargetName"), "路人甲");
    EXPECT_FALSE(game.sees("btnRide"));
    const std::string level = game.textOf("txtTargetLevel");
    // The grant happens on the server while the bar is open, so the new level has to reach a bar
    // already on show.
    server::grant(game.server.player("路人甲"), {.exp = 1'000'000});
    game.wait(1.5);
    EXPECT_NE(game.textOf("txtTargetLevel"), level) << "he has grown";
    game.shot("npcs/target");
    game.tap("btnInvite");
    letMessagesPass();
    EXPECT_THAT(game.server.receivedScripts("c2s_invite_join_team"),
                ElementsAre(Value::table({{"char_id", other.role().charid}, {"type", 0}, {"subtype", 0}})));

    // Tells whether the bar is there right after the click, without waiting, since the bar needs
    // no answer from the server.
    const auto click = [&] {
        ObjectManager::clickObject(ObjectManager::getObject(other.oid()));
        return game.sees("txtTargetName");
    };
    ASSERT_TRUE(click());
    // The touch on the ground both closes the bar and starts a walk; it must not be used up by the
    // closing.
    touchMap(me().position() - Vec2(80, 80));
    letMessagesPass();
    EXPECT_FALSE(game.sees("txtTargetName"));
    EXPECT_TRUE(me().IsInMove());

    // Changed on the client's map data alone. It has to go back to 0 before the next click, which
    // expects the bar again.
    MapManager::mapInfo->typeinfo = 31;
    EXPECT_FALSE(click()) << "not in the melee";
    MapManager::mapInfo->typeinfo = 0;
    ASSERT_TRUE(click());
    // When his object goes away, the bar that belongs to it has to go too.
    other.send(C2S_QUIT);
    game.wait(1);
    EXPECT_FALSE(game.sees("txtTargetName"));
}

TEST_F(TargetBars, OfferFriendshipATeamAndAPrivateChat) {
    Peer other(game.server, "路人甲");
    other.enter();
    game.wait(1);
    // Each button with a text that has to appear after it is pressed.
    const std::pair<const char*, const char*> cases[] = {
        {"btnFriend", "已发出好友申请"}, {"btnInvite", "已发出组队邀请"}, {"btnPrivateChat", "陌生人"}};
    for (const auto& one : cases) {
        // The bar is opened anew for every button, so no case depends on what the one before left
        // on screen.
        ObjectManager::clickObject(ObjectManager::getObject(other.oid()));
        game.tap(one.first);
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText(one.second); })) << one.first;
    }
}

TEST_F(TargetBars, ADoubleTapOnAPlayerAsksHimForNothing) {
    Peer other(game.server, "路人甲");
    other.enter();
    game.wait(1);
    BaseObject& him = *ObjectManager::getObject(other.oid());
    ObjectManager::clickObject(&him);
    // The bar is opened once just to learn where the duel button lies, and is then closed again.
    const Vec2 place = Hands::findOnScreen("btnDuel")->worldBox().center();
    uisys::winUI::closeUI();
    game.wait(1);
    // Puts his feet 40 pixels below the map point under the button, so that the later touch there
    // lands on his body.
    const Vec2 feet = SceneManager::getInstance().ConvertTouchToMap(place) - Vec2(0, 40);
    him.SetPixelPos(feet.x, feet.y);
    game.frames(2);
    // The first touch selects him and brings the duel button under the same point. The second
    // follows at once and must not press it: no duel is asked for and the bar stays.
    game.touch(place);
    ASSERT_TRUE(game.sees("btnDuel"));
    game.touchAtOnce(place);
    letMessagesPass();
    EXPECT_THAT(game.server.receivedScripts("c2s_fight_pk"), IsEmpty());
    EXPECT_TRUE(game.sees("btnDuel"));
}

TEST_F(TargetBars, TheOwnPetHasABarOfItsOwnThatNeverComesBackEmpty) {
    // Sends the pet as the server would and then touches it. The owner's oid decides which of the
    // two bars appears.
    const auto touchPetOf = [&](int64_t owner, int64_t oid, Cell cell) {
        game.server.player().send(S2C_ADDOBJECT, Value::table({{g_OBJ_OID, oid},
                                                               {g_OBJ_TYPE, g_OBJECT_PET},
                                                               {g_OBJ_NAME, "灵狐"},
                                                               {g_OBJ_LEVEL, 12},
                                                               {g_OBJ_BODY, 1000203},
                                                               {"owneroid", owner}}));
        game.wait(1);
        BaseObject& pet = *ObjectManager::getObject(oid);
        pet.SetPos(cell.x, cell.y);
        touch(pet);
        letMessagesPass();
    };
    // With the others gone, a touch hits the pet alone and no list of overlapping figures comes
    // up.
    ObjectMng::removeAllObjectNoMe();
    // Owner 4711 is not the player, so this pet gets the common bar without details.
    touchPetOf(4711, 55, {120, 66});
    EXPECT_TRUE(uisys::winUI::isShowUI("Target"));
    EXPECT_FALSE(game.sees("btnDetails"));

    touchPetOf(me().GetOid(), 56, {138, 66});
    ASSERT_TRUE(uisys::winUI::isShowUI("TargetPet"));
    EXPECT_EQ(game.textOf("txtTargetName"), "灵狐");
    EXPECT_EQ(game.textOf("txtTargetLevel"), "12级");
    game.shot("npcs/pet");

    // The other pet's bar takes the place of the own pet's. Going back must then leave no bar at
    // all rather than an empty one.
    ObjectManager::clickObject(ObjectManager::getObject(55));
    uisys::winUI::back();
    EXPECT_FALSE(game.sees("imgTargetHead"));
}

TEST_F(TargetBars, OverlappingFiguresGiveAListWithTheNpcFirst) {
    BaseObject& npc = awaitNpc(kJiangZiya);
    Peer other(game.server, "路人甲");
    other.signIn();
    // Standing on the NPC's own cell, he is hit by the same touch, which is why a list has to ask
    // who is meant.
    other.role().place.cell = npc.getPos();
    other.enter();
    game.wait(1);
    touch(npc);
    ASSERT_TRUE(game.waitFor("choice2"));
    EXPECT_EQ(game.textOf("choice1__txtName"), "姜子牙");
    game.shot("npcs/list");
    game.tap("choice2");
    EXPECT_EQ(game.textOf("txtTargetName"), "路人甲");
    EXPECT_FALSE(game.sees("choice1"));

    // Choosing the NPC this time has to replace the other player's bar with the talk.
    touch(npc);
    game.tap("choice1");
    EXPECT_TRUE(game.waitFor("speech"));
    EXPECT_FALSE(game.sees("txtTargetName"));

    // The talk must be closed before the next touch, which is meant for the map beneath it.
    NpcTalkUI::getInstance().Close();
    game.wait(0.5);
    touch(npc);
    ASSERT_TRUE(game.waitFor("choice1"));
    game.server.world.transfer(game.server.player(), {1002, {100, 70}});
    game.wait(1);
    EXPECT_FALSE(game.sees("choice1")) << "they have stayed behind";
}

TEST_F(GuidedWalk, LeadsAcrossMapsToTheTalk) {
    // The number is bound in front, so the callback still takes the TaskResult when the walk ends.
    StoryTaskData::GoToNpc(kWoodcutter, std::bind_front(StoryTaskData::callbackChickMe, kWoodcutter));
    BaseObject& woodcutter = awaitNpc(kWoodcutter);
    ASSERT_TRUE(game.waitFor("speech", 20));
    EXPECT_TRUE(isWithinReach(woodcutter));
    // The walk asks the server for the other map exactly once, by the number of that map.
    EXPECT_THAT(game.server.receivedScripts("c2s_task_transfer"), ElementsAre(Value::table({{"id", 1002}})));

    // His service leads back to the guide's map. The walk is over by then, so it must neither
    // return to him nor talk again.
    game.tap("btnindex1__btnSel");
    awaitNpc(kGuide);
    game.wait(3);
    EXPECT_EQ(MapManager::mMapId, 1001);
    EXPECT_EQ(talksSent(), 1u);
}

TEST_F(GuidedWalk, EndsWhenThePlayerIsTakenElsewhereOrFollowsALeader) {
    // Starts a walk and tells whether it was accepted, which shows in a callback being left
    // pending.
    const auto setOut = [] {
        StoryTaskData::GoToNpc(140005, std::bind_front(StoryTaskData::callbackChickMe, 140005));
        return StoryTaskData::hasTaskCallback();
    };
    ASSERT_TRUE(setOut());
    game.wait(0.5);
    // Moves him in the middle of the walk. The walk has to give up instead of asking for a
    // transfer back.
    game.server.world.transfer(game.server.player(), {1002, {56, 30}});
    game.wait(4);
    EXPECT_EQ(MapManager::mMapId, 1002);
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());
    EXPECT_THAT(game.server.receivedScripts("c2s_task_transfer"), IsEmpty());

    game.server.world.transfer(game.server.player(), {1001, {135, 70}});
    game.wait(1);
    ASSERT_TRUE(setOut());
    // Joining a team under another leader ends the walk under way, and a new one is refused with a
    // message.
    Team::getInstance().setTeamMember(
        Value::list({Value::table({{"oid", 77}, {"leader", 1}}), Value::table({{"oid", me().GetOid()}})}));
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());
    EXPECT_FALSE(setOut());
    EXPECT_TRUE(game.isTold("队员不能执行该操作"));
}

TEST_F(GuidedWalk, ATalkPlannedAheadBeginsOnTheNextMap) {
    const NpcRow& row = *NpcInfoConf::getDataById(kWoodcutter);
    // Holds the NPC's number and cell for use after the change of map. It is empty again once the
    // talk has begun, so the talk can't repeat itself.
    StoryTaskData::talkAhead = {kWoodcutter, row.mapX, row.mapY};
    StoryTaskData::taskTransfer(row.mapId);
    ASSERT_TRUE(game.waitFor("speech", 20));
    EXPECT_TRUE(isWithinReach(awaitNpc(kWoodcutter)));
    EXPECT_FALSE(StoryTaskData::talkAhead);
}

TEST_F(GuidedWalk, EndsAtOnceWithinReachAndIsInterruptedByATap) {
    std::vector<TaskResult> results;
    const auto note = [&](TaskResult result) { results.push_back(result); };
    // Eight cells on both axes is within reach, so the callback has already run when GoToPos
    // returns and no wait is needed.
    StoryTaskData::GoToPos(me().GetPosX() + 8, me().GetPosY() - 8, note);
    EXPECT_THAT(results, ElementsAre(TaskResult::Arrived));

    StoryTaskData::GoToNpc(140005, note);
    // Nobody has the number 4711; such a call must leave the walk under way and its callback as
    // they were.
    StoryTaskData::GoToNpc(4711, {});
    game.wait(1);
    EXPECT_EQ(StoryTaskData::npcid, 140005) << "an unknown NPC changes nothing";
    // The touch ends the walk with Interrupted. The callback hears of it once and the target is
    // cleared.
    touchMap(me().position() - Vec2(0, 80));
    game.wait(3);
    EXPECT_THAT(results, ElementsAre(TaskResult::Arrived, TaskResult::Interrupted));
    EXPECT_FALSE(StoryTaskData::npcid);
}

TEST_F(GuidedWalk, WaitsForAnNpcWhoIsNotThereYet) {
    const Cell place = awaitNpc(kJiangZiya).getPos();
    // Removes him on the client alone. The walk can still lead to his usual place, where it finds
    // nobody and has to wait.
    ObjectMng::destroyObject(&awaitNpc(kJiangZiya));
    standAt(place);
    int arrivals = 0;
    StoryTaskData::GoToNpc(kJiangZiya, [&](TaskResult) { ++arrivals; });
    game.wait(1);
    // Asking for another NPC meanwhile must not displace the one being waited for.
    StoryTaskData::AutoTalkToNpc(kGuide);
    EXPECT_EQ(StoryTaskData::waitnpcid, kJiangZiya);
    EXPECT_EQ(arrivals, 0);

    // He comes back as a new object with another oid, so it is g_OBJ_ID that tells the wait who
    // has arrived.
    game.server.player().send(S2C_ADDOBJECT, Value::table({{g_OBJ_OID, 55},
                                                           {g_OBJ_TYPE, OBJECT_NPC},
                                                           {g_OBJ_ID, kJiangZiya},
                                                           {g_OBJ_BODY, 1000106},
                                                           {g_OBJ_X, place.x},
                                                           {g_OBJ_Y, place.y + 2}}));
    game.wait(1);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(StoryTaskData::hasTaskCallback());
}

TEST(TaskCallback, StaysPendingOnlyWhileItHasWorkLeft) {
    using namespace StoryTaskData;
    using enum TaskResult;
    // One callback leaves everything alone, one removes the pending callback and one puts a new
    // one in its place while it is being run.
    const TaskCallback idles = [](TaskResult) {}, clears = [](TaskResult) { setTaskCallback(); },
                       chains = [&](TaskResult) { setTaskCallback(idles); };
    // An arrival with keep leaves an idle callback pending, and without keep it is dropped. One
    // that clears itself on arrival is gone despite keep, but with an interruption and keep a
    // callback stays pending while the NPC is given up. A callback set during the run survives
    // without keep, along with the NPC and the patrol.
    const struct {
        const TaskCallback& callback;
        TaskResult result;
        bool keep, pending, headsForNpc;
    } cases[] = {
        {idles, Arrived, true, true, true},       {idles, Arrived, false, false, false},
        {clears, Arrived, true, false, false},    {clears, Interrupted, true, true, false},
        {chains, Interrupted, false, true, true},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        setTaskCallback(one.callback);
        // These are globals, so they are set afresh for each row; otherwise a row would start with
        // what the last one left.
        npcid = 1;
        patrol = true;
        triggerTaskCallback(one.result, one.keep);
        EXPECT_EQ(hasTaskCallback(), one.pending);
        EXPECT_EQ(npcid.has_value(), one.headsForNpc);
        EXPECT_EQ(patrol, one.headsForNpc);
    }
}

using IdleRemarks = NpcWorld;

TEST_F(IdleRemarks, AMonsterNearbyMakesOne) {
    game.server.world.transfer(game.server.player(), {1002, {56, 30}});
    const auto speaks = [](const Ref<BaseObject>& object) {
        // A remark shows as a child with TALK_TAG on the figure itself, so it is looked for there
        // and not by its text.
        return object->mObjType == OBJECT_MONSTER && object->child(TALK_TAG);
    };
    EXPECT_TRUE(game.waitUntil([&] { return std::ranges::any_of(ObjectMng::allObjects(), speaks); }, 200));
}

}  // namespace
}  // namespace vuro
