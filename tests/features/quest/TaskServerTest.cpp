#include <gmock/gmock.h>

#include "base/Clock.h"
#include "config/combat/ExpConf.h"
#include "config/items/ItemTipsTypeConf.h"
#include "config/tasks/StoryTalkConf.h"
#include "config/tasks/TaskNpcConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Tasks.h"
#include "network/Protocol.h"
#include "server/features/Generals.h"
#include "server/features/Pets.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Records.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/team/Roster.h"
#include "support/Game.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using namespace testing;

class TaskServer : public Test {
protected:
    TaskServer() { server.service<Story>().told = true; }

    int storyTask() { return peer.role().state<tasks::Ledger>().storyTask.value(); }
    void standAtTask(int taskId, int mapId) {
        server.player().role.place.mapId = mapId;
        jumpToStoryTask(server.player(), taskId);
    }

    void win(const Player& leader, std::initializer_list<Peer*> fighters) {
        while (isFighting(leader)) {
            for (auto& one : const_cast<std::deque<battle::Fighter>&>(fightOf(leader)->battle().fighters))
                one.attributes[Attr::HP] = one.side == 0 ? one.maxLife() : 1;
            for (Peer* one : fighters) one->send(C2S_HEARBEAT);
            Clock::advance(31);
            server.settle();
        }
    }

    Game engine{{.start = Game::Start::Engine}};
    TestServer server;
    Peer peer{server, "路人甲"};
};

TEST_F(TaskServer, ALateStarterGetsTheTaskOfHisLevelWithoutItsStory) {
    for (const auto& [level, task] : {std::pair(1, 20130), {2, 2004}, {24, 17521}, {59, 18126}, {60, 0}}) {
        server.options.startLevel = level;
        Peer late(server, valueToString("后来者", level));
        late.enter();
        EXPECT_EQ(late.role().state<tasks::Ledger>().storyTask, task);
        EXPECT_THAT(late.receivedScripts("S1"), IsEmpty());
    }
}

TEST_F(TaskServer, ALateStartersGeneralsAreNoStrangersOrCaptivesOfTheStory) {
    const std::pair<int, std::vector<int>> cases[] = {{21, {20005, 20010, 20012}},
                                                      {22, {20000, 20005, 20010}},
                                                      {33, {20000, 20005, 20010}},
                                                      {34, {20000, 20003, 20005}}};
    for (const auto& [level, expected] : cases) {
        server.options.startLevel = level;
        Peer late(server, valueToString("迟来者", level));
        late.enter();
        std::vector<int> ids;
        for (const General& general : fightingGeneralsOf(late.role())) ids.push_back(general.row->id);
        EXPECT_EQ(ids, expected) << "at level " << level;
    }
}

TEST_F(TaskServer, NoRequestSkipsAStep) {
    peer.enter();
    const struct {
        int task, map;
        const char* request;
        Value data;
    } cases[] = {
        {2002, 1001, "c2s_confirm_talk", Value::table({{"tid", 2002}, {"nid", 250235}})},  // on another map
        {2002, 1002, "c2s_confirm_talk", Value::table({{"tid", 2002}, {"nid", 250236}})},
        {2002, 1002, "c2s_confirm_talk", Value::table({{"tid", 2003}, {"nid", 250236}})},
        {2002, 1002, "c2s_commit_task", Value::table({{"id", 2002}})},
        {2002, 1002, "c2s_task_client_set", Value::table({{"taskid", 2002}})},
        {2002, 1002, "c2s_abandon_task", Value::table({{"id", 2002}})},
        {2002, 1002, "c2s_accept_lstask", {}},
        {2008, 1002, "c2s_teach_fight", Value::table({{"id", 302008}})},
        {2009, 1002, "c2s_pet_reward", Value::table({{"id", 2009}, {"pet", 101}})},
        {17508, 1002, "c2s_confirm_talk", Value::table({{"tid", 17508}, {"nid", 317508}})},
        {17800, 1012, "c2s_task_paid_item", Value::table({{"id", 17800}, {"oid", 5}})},
    };
    for (const auto& [task, map, request, data] : cases) {
        standAtTask(task, map);
        peer.script(request, data);
        EXPECT_THAT(peer.role().state<tasks::Ledger>().held,
                    ElementsAre(Pair(task, Field(&tasks::Held::reached, false))))
            << request;
    }
    EXPECT_EQ(peer.role().level, 1);
}

TEST_F(TaskServer, AHeldTaskShowsWhatItPaysAlsoAfterOtherGains) {
    server.options.startLevel = 23;
    peer.enter();
    const auto shown = [&] { return peer.receivedScripts("S7").back()["10"]["exp"].toInt64(); };
    const int64_t before = shown();
    grant(server.player(), {.exp = 1000});
    server.settle();
    EXPECT_EQ(shown(), before - 1000);
    const size_t told = peer.receivedScripts("S7").size();
    server.settle();
    EXPECT_THAT(peer.receivedScripts("S7"), SizeIs(told));
}

TEST_F(TaskServer, WhoGivesUpTheArmysDutyIsNotPaidTwiceForItsErrands) {
    server.options.startLevel = 60;
    peer.enter();
    Player& player = server.player();
    tasks::acceptOffer(player, kArmyDuty);
    const tasks::Plan& first = *tasks::planOf(30013);
    tasks::reachGoal(player, first);
    tasks::handIn(player, first);
    peer.script("c2s_can_accept");
    const auto offered = [&] { return peer.receivedScripts("s2cCanAccept").back()["list"].items(); };
    EXPECT_THAT(offered(), Not(Contains(Value(kArmyDuty))));
    tasks::abandon(player, *tasks::planOf(kArmyDuty));
    server.settle();
    EXPECT_THAT(offered(), Contains(Value(kArmyDuty)));
    EXPECT_THAT(tasks::heldPlans(player), IsEmpty());
    tasks::acceptOffer(player, kArmyDuty);
    EXPECT_FALSE(tasks::heldPlan(player, first.id));
    EXPECT_THAT(tasks::heldPlans(player), SizeIs(2));
}

TEST_F(TaskServer, NobodyWaitsForAWeaponThatHeCannotPutOn) {
    constexpr int kOfAnotherJob = 101100, kOfLevel30 = 102103, kOwn = 102100;
    peer.enter();
    const auto isStillAsked = [&] {
        standAtTask(2005, 1002);
        server.settle();
        return storyTask() == 2005;
    };
    for (const int weapon : {kOfAnotherJob, kOfLevel30, kOwn}) {
        grant(server.player(), Goods::item(weapon));
        EXPECT_EQ(isStillAsked(), weapon == kOwn) << weapon;
    }
    changeItems(server.player(), [](Belongings& own) {
        const auto isOwn = [](const ItemRecord& item) { return item.id == kOwn; };
        return own.move(own.where(isOwn).at(0).oid, *own.storePage(0)) ? "" : "no room";
    });
    EXPECT_FALSE(isStillAsked()) << "for what lies in the warehouse";
}

TEST_F(TaskServer, TheArmyGoesOnWithoutOldGearThatHasBeenSoldMeanwhile) {
    constexpr int kHelmet = 100002, kAsksForBook = 30013, kAsksForHelmet = 30014, kNext = 30016;
    server.options.startLevel = 60;
    peer.enter();
    Player& player = server.player();
    grant(player, Goods::item(kHelmet));
    tasks::acceptOffer(player, kArmyDuty);
    tasks::reachGoal(player, *tasks::planOf(kAsksForBook));
    tasks::handIn(player, *tasks::planOf(kAsksForBook));
    server.settle();
    ASSERT_TRUE(tasks::heldPlan(player, kAsksForHelmet));
    ASSERT_TRUE(pay(player, Goods::item(kHelmet)));
    server.settle();
    EXPECT_THAT(player.role.state<tasks::Ledger>().held, ElementsAre(testing::Key(kArmyDuty), testing::Key(kNext)));
    const std::vector<Value> told = peer.receivedScripts("S7");
    const auto duty =
        std::ranges::find(told.rbegin(), told.rend(), kArmyDuty, [](const Value& task) { return task["1"]; });
    EXPECT_EQ((*duty)["4"], 3) << "errands are done or spared";
}

TEST_F(TaskServer, APatrolThatThePlayerBreaksOffIsNotStoppedASecondTime) {
    peer.enter();
    standAtTask(17604, 1005);
    peer.script("c2s_enter_patrol");
    peer.script("c2s_quit_patrol");
    EXPECT_THAT(peer.receivedScripts("S4"), ElementsAre(Value::table({{"status", 1}})));
}

TEST_F(TaskServer, WhoTalksPatrolsNoMore) {
    peer.enter();
    tasks::accept(server.player(), *tasks::planOf(30006));
    peer.script("c2s_enter_patrol");
    peer.send(C2S_TALKTO, Value::table({{"id", 140003}, {"action", g_NPCTALKTOACTION_DEF}}));
    const Value on = Value::table({{"status", 1}}), off = Value::table({{"status", 0}});
    EXPECT_THAT(peer.receivedScripts("S4"), ElementsAre(on, off));
}

TEST_F(TaskServer, NobodyIsInvitedOutOfTheTeachingFight) {
    constexpr int kLesson = 2001, kStranger = 302001;
    peer.enter();
    Peer other(server, "路人乙");
    other.enter();
    standAtTask(kLesson, NpcInfoConf::getDataById(kStranger)->mapId);
    const auto isAsked = [&] {
        peer.forget();
        other.script("c2s_invite_join_team", Value::table({{"char_id", peer.role().charid}}));
        return !peer.receivedScripts("s2c_invite_join_team").empty();
    };
    peer.send(C2S_TALKTO, Value::table({{"id", kStranger}, {"action", g_NPCTALKTOACTION_DEF}}));
    EXPECT_FALSE(isAsked());
    peer.script("c2s_teach_fight", Value::table({{"id", kStranger}}));
    EXPECT_TRUE(isAsked());
}

TEST_F(TaskServer, OnlyOneOfTheOfferedPetsIsGivenAndOnlyOnce) {
    peer.enter();
    standAtTask(2009, 1002);
    peer.script("c2s_confirm_talk", Value::table({{"tid", 2009}, {"nid", 302009}}));
    for (const int pet : {103, 202, 101}) peer.script("c2s_pet_reward", Value::table({{"id", 2009}, {"pet", pet}}));
    EXPECT_THAT(petsOf(peer.role()), ElementsAre(Field(&Pet::id, 202)));
    EXPECT_EQ(storyTask(), 2011);
}

TEST_F(TaskServer, WhoLooksForMedicineIsToldTheNewsAndGoesOnWhenHeHasReadIt) {
    peer.enter();
    standAtTask(18022, 1003);
    peer.script("c2s_task_client_set", Value::table({{"taskid", 18022}}));
    EXPECT_THAT(peer.receivedScripts("s2cShowDialog"), ElementsAre(Value::table({{"id", 18022}})));
    EXPECT_FALSE(StoryTalkConf::getStoryTalkMsg(18022).empty());
    EXPECT_EQ(peer.receivedScripts("S7").back()["9"].toInt(), 0) << "hands itself in";

    server.cut();
    peer.forget();
    peer.enter();
    EXPECT_THAT(peer.receivedScripts("s2cShowDialog"), ElementsAre(Value::table({{"id", 18022}})));
}

TEST_F(TaskServer, AnErrandsNewsIsToldBeforeItIsHandedInAndSoIsTheSendOffAfterTheLast) {
    peer.enter();
    standAtTask(17521, 1001);
    peer.script("c2s_confirm_talk", Value::table({{"tid", 30001}, {"nid", 140009}}));
    peer.role().state<tasks::Ledger>().held.at(17521).cur = 5;
    for (const int task : {30001, 17521}) {
        EXPECT_EQ(storyTask(), 17521);
        EXPECT_EQ(peer.receivedScripts("s2cShowDialog").back(), Value::table({{"id", task}}));
        peer.script("c2s_commit_task", Value::table({{"id", task}}));
    }
    EXPECT_EQ(storyTask(), 17111);
}

TEST_F(TaskServer, AnAnswerThatHasBeenHeardIsNotGivenAgainAtTheNextStart) {
    peer.enter();
    standAtTask(17521, 1001);
    peer.script("c2s_confirm_talk", Value::table({{"tid", 30001}, {"nid", 140009}}));
    for (const size_t again : {1, 0}) {  // the first cut leaves no time to read it
        server.cut();
        peer.forget();
        peer.enter();
        EXPECT_EQ(peer.receivedScripts("s2cShowDialog").size(), again);
        Clock::advance(6);
        peer.send(C2S_HEARBEAT);
    }
}

TEST_F(TaskServer, WhoSpeaksInATalkStandsBesideTheTasksNpcAndLeadsToIt) {
    peer.enter();
    for (const int task : {2004, 17111, 17726, 17825, 17834, 18012}) {
        const StoryTaskRow& row = *StoryTaskConf::getDataById(task);
        standAtTask(task, NpcInfoConf::getDataById(row.firstNpcId)->mapId);
        const Value record = peer.receivedScripts("S7").back();
        std::set<std::string> present{record["20"]["6"].toText()}, speaking;
        for (const Value& other : record["21"].items()) {
            present.insert(other["6"].toText());
            peer.forget();
            peer.send(C2S_TALKTO, Value::table({{"id", other["1"]}}));
            EXPECT_THAT(peer.receivedScripts("S23"), ElementsAre(Value::table({{"1", task}, {"2", row.firstNpcId}})));
        }
        if (!record["21"].items().empty()) {  // whoever is tapped: the task goes on
            peer.forget();
            peer.script("c2s_confirm_talk", Value::table({{"tid", task}, {"nid", record["21"].items().back()["1"]}}));
            EXPECT_TRUE(!peer.receivedScripts("S7").empty() || !peer.received(S2C_FIGHT_BEGIN).empty())
                << "during " << task;
        }
        for (const StoryTalkRow& line : StoryTalkConf::getStoryTalkMsg(row.taskTalkid)) {
            if (!line.npcname.empty()) speaking.emplace(line.npcname);
        }
        EXPECT_THAT(present, IsSupersetOf(speaking)) << "during " << task;
    }

    standAtTask(17604, 1005);
    EXPECT_THAT(peer.receivedScripts("S7").back()["21"].items(), IsEmpty()) << "who comes after the patrol";
    tasks::reachGoal(server.player(), *tasks::planOf(17604));
    const Value prince = peer.receivedScripts("S7").back()["21"][1];
    EXPECT_EQ(prince["6"], "伯邑考");
    EXPECT_TRUE(areNear({prince["4"].toInt(), prince["5"].toInt()}, peer.role().place.cell, 12));
}

TEST_F(TaskServer, WhoseBagWasFullAfterTheFightHandsInWithoutFightingOrTalkingAgain) {
    constexpr int kAmbush = 18012, kChild = 418012;
    peer.enter();
    standAtTask(kAmbush, NpcInfoConf::getDataById(kChild)->mapId);
    const auto keeper = std::exchange(server.itemKeeper, {[](auto&, auto&, auto&) { return "背包已满"; }, {}});
    tasks::reachGoal(server.player(), *tasks::planOf(kAmbush));
    for (const bool hasRoom : {false, true}) {
        if (hasRoom) server.itemKeeper = keeper;
        peer.forget();
        peer.send(C2S_TALKTO, Value::table({{"id", kChild}}));
        EXPECT_THAT(peer.receivedScripts("s2cNpcTask"), IsEmpty());
        EXPECT_EQ(storyTask() != kAmbush, hasRoom);
    }
}

TEST_F(TaskServer, TheMeadowStandsUnderWaterUntilTheDragonKingsTakeItBack) {
    peer.enter();
    for (const auto& [task, flooded] : {std::pair(17825, true), {17833, true}, {17834, true}, {17899, false}}) {
        standAtTask(task, 1007);
        const auto beside = peer.receivedScripts("S7").back()["21"].items();
        EXPECT_EQ(std::ranges::count(beside, Value(TaskNpcConf::kFloodBody), [](const Value& npc) { return npc["3"]; }),
                  flooded)
            << "during " << task;
    }
}

TEST_F(TaskServer, NobodyStandsInTownBeforeTheStoryHasBroughtHimThere) {
    server.options.inhabited = true;
    const auto seesTheGeneral = [](Peer& visitor) {
        const Value objects = visitor.received(S2C_ADDOBJECT_ALL).at(0);
        return std::ranges::any_of(objects.items(), [](const Value& each) { return each[g_OBJ_ID].toInt() == 140037; });
    };
    peer.enter();
    constexpr int kHisActivityOpens = 35;
    server.player().role.level = kHisActivityOpens - 1;
    for (const auto& [task, present] : {std::pair(17033, true), {17031, false}}) {
        standAtTask(task, 1011);
        peer.forget();
        server.world.transfer(server.player(), kStartPlace);
        peer.send(C2S_CHANGEMAP_OK);
        EXPECT_EQ(seesTheGeneral(peer), present) << "during " << task;
    }
    peer.forget();
    grant(server.player(), {.exp = expConf::barOf(kHisActivityOpens - 1)});
    EXPECT_TRUE(seesTheGeneral(peer)) << "when he is needed";

    for (const auto& [level, present] : {std::pair(1, false), {22, false}, {23, true}}) {
        server.options.startLevel = level;
        Peer newcomer(server, valueToString("路人", level));
        newcomer.enter();
        EXPECT_EQ(seesTheGeneral(newcomer), present) << "at level " << level;
    }
}

TEST_F(TaskServer, AnAchievementIsClaimedOnce) {
    server.options.startLevel = 30;
    peer.enter();
    const int64_t gold = peer.role().coinsOf(g_COINS_COIN);
    for (const int id : {2, 2, 3, 4711}) peer.script("sendTaskPrize", Value::table({{"taskID", id}}));
    EXPECT_EQ(peer.role().coinsOf(g_COINS_COIN), gold + 50);
    const Value told = peer.receivedScripts("s2cTaskList").back()["base"];
    EXPECT_EQ(std::ranges::count(told.items(), Value::table({{"i", 2}, {"p", 30}, {"s", -1}})), 1);
}

TEST_F(TaskServer, AnAchievementStaysReachedWhenItsThingIsUsedUp) {
    constexpr int kStone = 2025, kFirstStone = 10;
    peer.enter();
    grant(server.player(), Goods::item(kStone));
    server.settle();
    ASSERT_TRUE(pay(server.player(), Goods::item(kStone)));
    peer.script("sendTaskPrize", Value::table({{"taskID", kFirstStone}}));
    EXPECT_EQ(countOf(peer.role(), 2001), 1);
}

TEST_F(TaskServer, TasksBeyondADailyGoalCountForTheNextAlsoOnAnotherDay) {
    peer.enter();
    peer.role().states.restore(
        peer.role().states.saved().set("goals", Value::table({{"day", "2025-06-15"}, {"tasksDone", 13}})));
    peer.script("sendTaskPrize", Value::table({{"taskID", g_TASK_DAILY}}));
    EXPECT_EQ(peer.role().states.saved()["goals"]["tasksDone"], 3);
}

TEST_F(TaskServer, AFightCountsForAllOfTheTeamWhoHaveTheTask) {
    server.options.startLevel = 40;
    Peer mate(server, "路人乙");
    peer.enter(), mate.enter();
    Player &leader = server.player("路人甲"), &follower = server.player("路人乙");
    const auto plans = tasks::storyPlans();
    const tasks::Plan& plan = *std::ranges::find_if(
        plans, [](const tasks::Plan& one) { return one.level > 20 && one.goal == tasks::Goal::Fight; });
    for (Player* player : {&leader, &follower}) {
        player->role.place.mapId = NpcInfoConf::getDataById(plan.goalNpc())->mapId;
        jumpToStoryTask(*player, plan.id);
    }
    joinTeam(foundTeam(leader, {}), follower);
    peer.script("c2s_confirm_talk", Value::table({{"tid", plan.id}, {"nid", plan.goalNpc()}}));
    ASSERT_TRUE(isFighting(follower));
    win(leader, {&peer, &mate});
    for (const Player* player : {&leader, &follower})
        EXPECT_TRUE(isPast(*player, plan.id) || tasks::isReached(*player, plan)) << player->role.name;
}

TEST_F(TaskServer, ATaskThatCameWhileHisLinkWasLostBeginsWithItsSceneWhenHeIsBack) {
    peer.enter();
    peer.disconnect();
    tasks::accept(server.player(), *tasks::planOf(20107));
    for (const size_t times : {1, 0}) {
        peer.forget();
        peer.enter();
        EXPECT_THAT(peer.receivedScripts("S1"), SizeIs(times));
    }

    Clock::advance(1);  // his client hangs, though its link stands, and is ended
    tasks::accept(server.player(), *tasks::planOf(17407));
    for (const size_t times : {1, 0}) {
        peer.forget();
        peer.enter();
        EXPECT_THAT(peer.receivedScripts("S1"), SizeIs(times));
    }
}

TEST_F(TaskServer, ATaskThatBeginsWithTheEndOfHisFightIsToldOnceToWhoHasComeBackIntoIt) {
    constexpr int kFight = 2008;
    const int foe = tasks::planOf(kFight)->goalNpc();
    peer.enter();
    standAtTask(kFight, NpcInfoConf::getDataById(foe)->mapId);
    peer.script("c2s_confirm_talk", Value::table({{"tid", kFight}, {"nid", foe}}));
    ASSERT_TRUE(isFighting(server.player()));
    peer.disconnect();
    peer.enter();
    peer.forget();
    win(server.player(), {&peer});
    EXPECT_NE(storyTask(), kFight);
    EXPECT_THAT(peer.receivedScripts("S1"), SizeIs(1));
}

TEST_F(TaskServer, WhoFollowsReadsOnceWhatOfHisLeadersStoryIsNotHis) {
    constexpr int kOwnTalk = 20101, kFirstFight = 2008;
    server.options.startLevel = 40;
    Peer mate(server, "路人乙");
    peer.enter(), mate.enter();
    Player &leader = server.player("路人甲"), &follower = server.player("路人乙");
    const auto goTo = [&](int task) {
        const int mapId = NpcInfoConf::getDataById(tasks::planOf(task)->goalNpc())->mapId;
        for (Player* player : {&leader, &follower}) player->role.place.mapId = mapId;
        jumpToStoryTask(leader, task);
    };
    const auto confirmTalk = [&](int task) {
        peer.script("c2s_confirm_talk", Value::table({{"tid", task}, {"nid", tasks::planOf(task)->goalNpc()}}));
    };
    const auto hears = [&] {
        std::vector<std::string> notices;
        for (const Value& notice : mate.received(S2C_SYSTEM_MSG_ME)) notices.push_back(notice["data"].toText());
        mate.forget();
        return notices;
    };
    goTo(kOwnTalk);
    jumpToStoryTask(follower, kOwnTalk);
    joinTeam(foundTeam(leader, {}), follower);
    hears();
    confirmTalk(kOwnTalk);
    EXPECT_THAT(hears(), ElementsAre("你也要与引路仙子交谈，可在队伍面板暂时离队，再回归队伍"));

    for (Player* player : {&leader, &follower}) player->role.state<battle::AutoFight>().on = true;
    for (const bool first : {true, false}) {
        goTo(kFirstFight);
        peer.forget();
        confirmTalk(kFirstFight);
        EXPECT_THAT(peer.received(S2C_FIGHT_AUTO), IsEmpty()) << "who learns commands";
        EXPECT_THAT(mate.received(S2C_FIGHT_AUTO), SizeIs(1));
        win(leader, {&peer, &mate});
        EXPECT_EQ(std::ranges::count(hears(), "你只是随队相助，可在队伍面板暂时离队，去做自己的任务"), first);
    }
}

// Without a weapon or a raised skill, with either pet, and with the star generals that the story has brought.
TEST_F(TaskServer, TheStorysFightsAreWonWithoutACommandYetNotAtOnce) {
    std::array<int, 2> fights{}, won{};  // the others, and those that end a chapter
    for (const int job : {1, 3, 5, 7, 9, 13}) {
        const std::string name = valueToString("侠客", job);
        Peer hero(server, name);
        hero.enter();
        Player& player = server.player(name);
        player.role.job = job;
        for (const tasks::Plan& plan : tasks::storyPlans()) {
            int rounds = 0;
            constexpr int kFights = 5;
            for (uint64_t seed = 0; seed < kFights && !plan.foes.empty(); ++seed) {
                const std::vector<battle::Fighter> party = partyOf(player);
                battle::Battle fight({party, tasks::foesOf(plan, party)}, seed, 30);
                for (fight.open(); !fight.isOver(); fight.playRound()) {
                    fight.beginRound();
                    for (const battle::Fighter& one : fight.fighters) {
                        if (one.owner) fight.commands[one.index] = {battle::Command::What::CastBest};
                    }
                }
                ++fights[tasks::endsChapter(plan)], won[tasks::endsChapter(plan)] += fight.winner() == 0;
                rounds += fight.round;
            }
            if (!plan.foes.empty()) EXPECT_GE(rounds, 2 * kFights) << "job " << job << ", task " << plan.id;
            const Goods reward = tasks::rewardOf(player.role, plan);
            grant(player, {.exp = reward.exp});
            for (const ItemAmount& item : reward.items) {
                const auto* row = ItemTipsTypeConf::getDataByItemId(item.id);
                if (row && ItemsConf::getItemsDataByItemId(item.id)->type == g_ITEM_TYPE_UNLOCK_HELPER)
                    grantGeneral(player, row->targetId);
            }
            if (plan.goal == tasks::Goal::ChoosePet) {
                const Pet* pet = grantPet(player, tasks::kFirstPets[job % 4 / 2], player.role.level);
                hero.send(C2S_PET_RECALL, Value::table({{"oid", pet->oid}}));
            }
            if (const Pet* pet = fightingPetOf(player.role)) grantPetExp(player, pet->oid, 1'000'000'000);
            hero.forget();
        }
        EXPECT_EQ(player.role.level, 60);
    }
    EXPECT_GE(won[0] * 100, fights[0] * 90);
    EXPECT_GE(won[1] * 100, fights[1] * 40);  // he wears nothing, not even a weapon
    EXPECT_LT(won[1] * 100, fights[1] * 85);
}

}  // namespace
}  // namespace vuro::server
