/*
 * Checks the calendar of activities from its entries to the fights and quiz behind them, along
 * with reminders, badges, chests and the turn of the day. The client tests play a role against a
 * test server: some walk, talk and fight for real, others use say and sayJson to feed the client a
 * message and so put it into a state that would be hard to reach. The tests of CalendarServer do
 * without a client and question the server through a Peer, on a clock that moves only when told.
 */
#include "core/state/FightState.h"
#include "engine/world/SceneManager.h"
#include "features/activities/ActivityGame.h"
#include "features/activities/ActivityLists.h"
#include "features/activities/Joining.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/links/Links.h"
#include "server/Maps.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/tasks/Ledger.h"
#include "support/Noon.h"
#include "world/map/MapClass.h"
#include "world/walk/OwnWalk.h"

namespace vuro {
namespace {

using testing::ElementsAre;

constexpr int kQuiz = 2003;

TEST(Calendar, AnEntryLeadsToItsNpcAndTheWonFightIsCounted) {
    OnlineGame game;
    game.server.options.startLevel = 50;
    game.server.options.inhabited = true;
    game.enterWorld();
    game.tap("btnActivity");
    game.tap("activity1001__cjBtn");
    EXPECT_FALSE(UIManager::isShow("ActivityUI"));
    // The limit leaves time for the walk: the entry only sends the role off, and the talk opens on
    // arrival.
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("西岐任务：驱赶城外的野兽"); }, 20));
    game.tap("btnindex2__btnSel");
    ASSERT_TRUE(game.waitUntil([&] { return fightState().inFight; }));
    game.tap("cmd10");
    // The point is expected in the client, so this also waits for the server's message after the
    // fight is won.
    ASSERT_TRUE(game.waitUntil([] { return Activities::hyTotal() == 1; }, 90));
    EXPECT_EQ(Activities::getActivityDataById(1001)->count, 1);
}

// A role of level 60 has done what an errand asks, and still holds it.
struct ErrandIsDone : OnlineGame {
    const server::tasks::Plan& errand;

    // The plan is looked up without a check, so the id must be one that the server knows.
    explicit ErrandIsDone(int id) : errand(*server::tasks::planOf(id)) {
        server.options.startLevel = 60;
        server.options.inhabited = true;
        enterWorld();
        // Accepting and reaching the goal go straight through the server, which saves playing the
        // errand. What remains is handing it in.
        server::tasks::accept(server.player(), errand, server::tasks::Arrival::Resumed);
        server::tasks::reachGoal(server.player(), errand);
    }
    // Becomes false once the errand has been handed in, as the server then finds no held plan for
    // its id.
    bool isHeld() { return server::tasks::heldPlan(server.player(), errand.id); }
};

TEST(Calendar, WhoComesForAnActivityMayChooseBetweenItAndAFinishedErrand) {
    ErrandIsDone game(30041);
    game.wait(0.5);
    FuncKey::goTo("npc_140001");
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("去问道书院应试"); }, 20));
    // Coming to the npc must not hand in the errand by itself, because the role may have come for
    // the activity. Only the choice below does it.
    EXPECT_TRUE(game.isHeld());
    game.tap("btnindex1__btnSel");
    EXPECT_TRUE(game.waitUntil([&] { return !game.isHeld(); }));
}

TEST(Calendar, WhoIsAskedAnswersAndTheErrandGoesOnOnceThatIsRead) {
    ErrandIsDone game(30042);
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("小店概不赊账"); }));
    // The answer has to stay until it is read. Nothing may close it by time, and the errand goes
    // on only after the touch.
    game.wait(10);
    EXPECT_TRUE(game.seesText("小店概不赊账"));
    game.touch({640, 60});
    EXPECT_TRUE(game.waitUntil([&] { return !game.isHeld(); }, 30));
}

TEST(Calendar, AFollowerSharesInATeamsActivityButNotInASoloOne) {
    ActivityGame game(60);
    Peer mate(game.server, "路人甲");
    mate.enter();
    // The player leads and the mate follows, so both are drawn into whatever the player starts.
    server::joinTeam(server::foundTeam(game.server.player(), {}), game.server.player("路人甲"));
    game.wait(1);
    for (const int id : {server::kWinePool, server::kOutlawHunt}) {
        server::startErrand(game.server.player(), id);
        ASSERT_TRUE(game.waitUntil([&] { return fightState().inFight; }));
        // Tapped in the first fight only. The second one is won without it.
        if (id == server::kWinePool) game.tap("cmd10");
        ASSERT_TRUE(game.waitUntil([&] { return server::timesDone(game.role(), id) == 1; }, 300));
        // The next errand starts only after the fight has been left.
        ASSERT_TRUE(game.waitUntil([&] { return !fightState().inFight; }));
    }
    EXPECT_EQ(server::timesDone(mate.role(), server::kWinePool), 1);
    // The mate fought in the hunt and gets its result as well, but the hunt counts only for the
    // one who started it.
    EXPECT_EQ(server::timesDone(mate.role(), server::kOutlawHunt), 0);
    EXPECT_EQ(mate.receivedScripts("s2cDungeonResult").size(), 2u) << "both were won";
}

TEST(Calendar, EntriesAreOrderedRecommendedAndOfferWhatTheirStateAllows) {
    ActivityGame game(50, {.draw = true});
    // Drops what the server sent on entering, so that the lists below come from these messages
    // alone.
    Activities::Reset();
    // 777 is in no table and must drop out without harm. 1001 has been done 20 times out of 20,
    // which moves it to the end of the list.
    game.sayJson("s2c_getDailyEventList", R"({"1001": {"count": 20, "ln": 20}, "1005": {"count": 1, "ln": 3},
        "1009": {}, "1019": {}, "1041": {}, "1042": {}, "2022": {"count": 99}, "777": {}})");
    // The states are mixed on purpose: 2003 and 2004 have the same status, and only the count
    // makes one Done and the other Opened.
    game.sayJson("s2c_getEventList", R"({"currTime": 5, "2001": {"status": 7}, "2003": {"status": 6, "count": 1},
        "2004": {"status": 6}, "2008": {"status": 6}, "2012": {"status": 8, "count": 1}})");
    // The festival entries carry their own text. In 31 the picture points out of its folder and
    // one of the three rewards is no number.
    game.sayJson("S48", R"({"31": {"4": "元宵灯会", "18": 2, "2": "ui_BackpackUI", "8": "../x", "9": 10, "11": 5,
        "15": "103<>x<>5001"}, "32": {"4": "踏青", "18": 1, "17": 200}, "33": {"18": 3, "17": 300}})");
    const ActivityLists lists = ActivityLists::ofToday();
    EXPECT_THAT(lists.curListData, ElementsAre(1005, 1009, 2022, 1019, 1001));
    // What can be entered comes first (31, 2008), then 2004 and the entries that are not open, and
    // what is done comes last (2003, 2012).
    EXPECT_THAT(lists.xsListData, ElementsAre(31, 2008, 2004, 32, 33, 2001, 2003, 2012));
    EXPECT_EQ(lists.tuiJianId, 1019);

    using enum EntryMode;
    for (const auto& [id, mode] : {std::pair(1001, Done),
                                   {1009, Go},
                                   {1041, Blank},
                                   {1042, Locked},
                                   {2022, Go},
                                   {2001, Time},
                                   {2003, Done},
                                   {2004, Opened},
                                   {2008, Go},
                                   {2012, Done},
                                   {31, Go},
                                   {32, NotStarted},
                                   {33, Ended}}) {
        EXPECT_EQ(entryModeOf(*Activities::rowOf(id)), mode) << id;
    }

    // The window asks for the daily list when it opens, and a real answer would overwrite the one
    // made up above.
    game.server.replaceScript("c2s_getDailyEventList", [](auto&&...) {});
    game.open("ActivityUI");
    EXPECT_EQ(game.textOf("activity2022__cntLabel"), "无限");
    EXPECT_EQ(game.textOf("activity1005__hyLabel"), "3/15");
    EXPECT_FALSE(game.sees("activity31__cntLabel"));
    // 2008 can be entered by its state, but the dot also asks whether this role could take part.
    EXPECT_FALSE(game.hasDot("activity2008__cjBtn")) << "without a guild";
    game.shot("activities/mixed");
    game.click("activity31__iconImg");
    EXPECT_EQ(game.textOf("hdsjLabel") + game.textOf("rwxsLabel") + game.textOf("djxsLabel"), "全天开启单人10级");
    // Of 103, x and 5001 the two numbers are left, so two items are shown.
    EXPECT_EQ(Hands::findOnScreen("itemPanel")->childCount(), 2u);
    // The name with ../ in it is dropped, so no file outside the folder is asked for.
    EXPECT_EQ(Activities::rowOf(31)->icon, "");
    const Value rich = Value::table({{"15", "1<>2<>3<>4<>5<>6<>7<>8<>9<>10"}});
    EXPECT_EQ(FestivalActivity::from(rich).rewards.size(), 10u);
    game.touch({30, 360});
    game.wait(0.3);
    game.sayJson("s2c_stopEvent", R"({"id": 1005})");
    EXPECT_FALSE(game.sees("activity1005"));

    // Scrolls until an entry near the end is on screen. The message below changes states only, and
    // refilling the list must keep this place.
    game.drag({1007, 260}, {1007, 460});
    game.wait(0.5);
    ASSERT_TRUE(game.sees("activity2003"));
    game.sayJson("s2c_getEventList", R"({"currTime": 6, "2001": {"status": 6}, "2003": {"status": 6, "count": 1},
        "2004": {"status": 6}, "2008": {"status": 7}, "2012": {"status": 8, "count": 1}})");
    EXPECT_TRUE(game.sees("activity2003")) << "the list jumps to its top when an activity ends";
}

TEST(Calendar, WhatOpensSoonMovesOverWithTheLevelAndTheWeeklyTableLeadsBack) {
    ActivityGame game(25, {.draw = true});
    game.click("btnActivity");
    game.shot("activities/today");
    // At level 25 an activity for level 26 is not in today's list yet. It appears under what opens
    // soon.
    EXPECT_FALSE(game.sees("activity1017") || game.sees("activity2021"));
    game.click("hdzlTabBtn");
    game.click("line4__column3");
    EXPECT_EQ(game.textOf("hdsjLabel"), ActivityConf::getDataById(kQuiz)->hdsjTxt);
    game.close("ActivityDescUI");
    game.click("jjkqBtn");
    // What opens soon is shown within the calendar, not in a window of its own.
    EXPECT_FALSE(UIManager::isShow("ActivityOpenListUI"));
    EXPECT_EQ(game.textOf("activity1017__openDesc"), "26级开启");
    EXPECT_FALSE(game.sees("activity1027")) << "ten levels ahead";
    game.shot("activities/soon");

    while (game.role().level < 26) server::grant(game.server.player(), {.exp = 1000});
    game.click("rchdBtn");
    game.drag({270, 280}, {270, 400});
    game.wait(1);
    // The new level alone must bring the entry over. The window has stayed open since level 25.
    EXPECT_TRUE(game.sees("activity1017__cjBtn"));
    game.click("hdzlTabBtn");
    game.click("btnClose");
    EXPECT_FALSE(UIManager::isShow("ActivityUI"));
}

TEST(Calendar, AtMidnightTheDescriptionStaysInFront) {
    ActivityGame game;
    game.click("btnActivity");
    game.click("activity1001__bgImg_1");
    // The message renews the list while the description lies over it. If the list came to the
    // front, btnClose would close the calendar and the entry would be gone.
    game.say("s2c_reloadEvent", Value::table());
    game.click("btnClose");
    EXPECT_FALSE(UIManager::isShow("ActivityDescUI"));
    EXPECT_TRUE(game.sees("activity1001__cjBtn"));
}

TEST(Calendar, OneRuleLightsTheBadgeForChestsAndRunningActivities) {
    ActivityGame game;
    EXPECT_TRUE(game.hasDot("btnActivity")) << "the quiz runs";
    game.sayJson("s2c_getLivenessRewardLog", R"({"20": 1})");
    // Chest 20 is marked as fetched, yet the dot stays, since the running quiz is a reason of its
    // own.
    EXPECT_TRUE(game.hasDot("btnActivity"));
    game.click("btnActivity");
    EXPECT_TRUE(game.hasDot("rchdBtn"));
    // One visit is enough: after it the quiz no longer lights the badge, even though nothing was
    // answered.
    game.click("activity2003__cjBtn");
    game.close("AnswerUI");
    EXPECT_FALSE(game.hasDot("btnActivity"));
    // With chest 20 fetched, the next is due at 40, so 39 leaves the badge dark and 40 lights it.
    for (const auto& [total, lit] : {std::pair(39, false), {40, true}}) {
        game.say("S3", Value::table({{"ln", total}}));
        EXPECT_EQ(game.hasDot("btnActivity"), lit) << total;
    }
    game.sayJson("S48", R"({"10019": {}})");
    EXPECT_NE(HomeShortcuts::unit(10), nullptr);
    // The message carries the whole list, so an empty one takes the shortcut away again.
    game.sayJson("S48", "{}");
    EXPECT_EQ(HomeShortcuts::unit(10), nullptr);
}

TEST(Calendar, TheTurnOfTheDayRenewsAnOpenCalendar) {
    ActivityGame game;
    // 25 rounds are counted, but the activity pays for 20 at most, so the total shown is 20, just
    // enough for the first chest.
    server::countActivity(game.server.player(), 1001, 25);
    game.open("ActivityUI");
    game.click("itemPanel_1");
    EXPECT_EQ(game.textOf("hydTxt"), "20");
    EXPECT_TRUE(game.sees("itemPanel_1__hydYlqImg"));
    // The window stays open over midnight. Points, counts and the mark on the chest must all start
    // anew without it being opened again.
    game.turnDay();
    EXPECT_EQ(game.textOf("hydTxt"), "0");
    EXPECT_EQ(game.textOf("activity1001__cntLabel"), "0/20");
    EXPECT_FALSE(game.sees("itemPanel_1__hydYlqImg"));
    // So much time can only be left if the end of the quiz has moved on to the new day.
    EXPECT_GT(Activities::getActivityLeftTimeById(kQuiz), 11 * 3600);
}

TEST(Calendar, JoiningIsRefusedWithItsReason) {
    ActivityGame game(60);
    // Both must hold: the call reports failure, and the player is told why.
    const auto refuses = [&](int id, std::string_view reason) {
        return !goToActivity(*ActivityConf::getDataById(id)) && game.isTold(reason);
    };
    EXPECT_TRUE(refuses(1016, "你还没有加入帮派"));
    // Puts the role into an instance, which it may not leave for another activity. The quiz is the
    // exception, as it needs no other place.
    game.server.world.transfer(game.server.player(), *server::entranceOf(2003));
    game.wait(3);
    EXPECT_TRUE(refuses(1001, kNotInInstance));
    game.sayJson("S41", R"({"1": 2003, "2": 4})");
    // In an instance the reminder stays away, although the quiz could be opened there by hand.
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
    EXPECT_TRUE(goToActivity(*ActivityConf::getDataById(kQuiz)));
}

TEST(Calendar, ALeaderWhoFightsIsNotToldToSetOut) {
    ActivityGame game(60);
    server::foundTeam(game.server.player(), {});
    ASSERT_TRUE(server::fightMonsters(game.server.player(), {10020}));
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    // Both activities are for a team led by the player, so being a follower can't be the reason
    // here. The fight has to be named before any advice on where to go.
    for (const int id : {1009, 1042}) game.wait(4), goToActivity(*ActivityConf::getDataById(id));
    EXPECT_TRUE(game.isTold("战斗中不能执行该操作"));
    EXPECT_FALSE(game.isTold("请到清河县", 1));
}

TEST(Calendar, AFollowerIsRefusedAllButTheQuiz) {
    ActivityGame game(60);
    // Without a team the player is refused as well, but is offered the window to found one.
    EXPECT_FALSE(goToActivity(*ActivityConf::getDataById(1042)));
    EXPECT_TRUE(UIManager::isShow("TeamCreateUI"));
    game.close("TeamCreateUI");
    Peer leader(game.server, "路人甲");
    leader.enter();
    // This time the other one leads and the player follows.
    server::joinTeam(server::foundTeam(game.server.player("路人甲"), {}), game.server.player());
    game.wait(1);
    // An activity for single players and those for teams give a follower different reasons, and
    // the latter name the activity.
    for (const auto& [id, reason] : {std::pair(1001, "队员不能进行该操作"),
                                     {1009, "剿灭幻魔只能组队进行，并且由队长执行"},
                                     {1042, "挑战地煞星只能组队进行，并且由队长执行"}}) {
        EXPECT_FALSE(goToActivity(*ActivityConf::getDataById(id)));
        EXPECT_TRUE(game.isTold(reason));
    }
    game.sayJson("S41", R"({"1": 2001, "2": 4})");
    game.click("btn_sure");
    // The refusal leaves the reminder open. The next one, for the quiz, takes its place and may be
    // accepted.
    EXPECT_TRUE(game.isTold(ObjectMng::kNotWhileFollowing) && UIManager::isShow("ActivityTipsUI"));
    game.sayJson("S41", R"({"1": 2003, "2": 4})");
    game.click("btn_sure");
    EXPECT_TRUE(UIManager::isShow("AnswerUI"));
}

TEST(Calendar, TheHuntLeadsToPhantomsThatFightWhenTouched) {
    ActivityGame game(40, {.draw = true});
    game.server.options.inhabited = true;
    game.click("btnActivity");
    game.drag({640, 300}, {640, 520});
    game.wait(1);
    game.click("activity1009__cjBtn");
    ASSERT_TRUE(game.isTold("已经传送到剿灭幻魔的地图了"));
    game.wait(1);
    game.shot("activities/hunt");
    const auto phantoms = [] {
        auto objects = ObjectMng::allObjects();
        // Phantoms are told from the other objects on the map by the name they show.
        std::erase_if(objects, [](const auto& object) { return object->mShowName != "幻魔"; });
        return objects;
    };
    ASSERT_EQ(phantoms().size(), 3u);
    // Aims 60 pixels above the object's position, so that the touch lands on its figure.
    game.touch(SceneManager::getInstance().toWorld(phantoms().front()->position() + Vec2(0, 60)));
    game.tap("btnFight");
    ASSERT_TRUE(game.waitUntil([&] { return fightState().inFight; }));
    game.tap("cmd10");
    EXPECT_TRUE(game.waitUntil([] { return Activities::hyTotal() == 5; }, 90));
    // Only the phantom that was fought disappears, so two of three are left for the next fight.
    EXPECT_TRUE(game.waitUntil([&] { return phantoms().size() == 2; })) << "the beaten one is gone";
    UIManager::closeUI("ChallengeWin");
    game.wait(1);
    game.shot("activities/huntOn");
}

TEST(Reminder, CountsDownWhateverTheClockDoesAndIsReplacedByTheNext) {
    ActivityGame game;
    // The second field says what kind of notice it is. Kind 1 opens no question, while kind 4 asks
    // whether to go.
    game.sayJson("S41", R"({"1": 2003, "2": 1})");
    EXPECT_FALSE(game.sees("btn_sure"));
    game.sayJson("S41", R"({"1": 2003, "2": 4})");
    EXPECT_EQ(game.textOf("BitmapLabel_41"), "取消(29)");
    game.shiftWall(-3600);
    game.suspend(9);
    // Setting the wall clock back an hour changes nothing. What counts is the time that passed: 9
    // seconds and twice the wait of 1.1 make 11.2, which takes 29 down to 18.
    EXPECT_EQ(game.textOf("BitmapLabel_41"), "取消(18)");

    // An activity that the client doesn't know is asked for first.
    const size_t asked = game.sent("c2s_getEventList");
    Activities::withdraw(2001);
    game.sayJson("S41", R"({"1": 2001, "2": 4})");
    EXPECT_EQ(game.sent("c2s_getEventList"), asked + 1);
    EXPECT_EQ(game.textOf("msg"), "阵营战已经开始，是否前往？");
    // Just before the 30 seconds are over the button shows no number any more, and a second later
    // the window closes by itself.
    game.wait(29.3);
    EXPECT_EQ(game.textOf("BitmapLabel_41"), "取 消");
    game.wait(1);
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));

    game.sayJson("s2c_finishEvents", R"({"2003": 1})");
    // The news of a finished activity makes the client ask for the list again, the second time
    // since the count was taken.
    EXPECT_EQ(game.sent("c2s_getEventList"), asked + 2);
    game.sayJson("S41", R"({"1": 2003, "2": 4})");
    // The quiz is finished for this role, so its reminder is left out.
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI"));
}

TEST(CalendarServer, ChestsArePaidOnceAndRoundsRemindOnceADay) {
    stopClocksAtNoon();
    Clock::setWall(double(server::allDay(int64_t(Clock::wall())).begin + 3600));
    TestServer server({.startLevel = 50});
    // Rounds of 4 seconds with 2 seconds between them. Looked at every 2 seconds, that gives on at
    // 2, off at 4, on at 6 and 8, off at 10 and on at 12.
    server::offerActivity(server, 2001, server::inRounds(4, 2));
    Peer peer(server, "路人甲");
    peer.enter();
    server::countActivity(server.player(), 1001, 20);
    // Forgets the messages from entering and counting, so the list below holds only the answers to
    // the requests.
    peer.forget();
    // With 20 points only step 20 may pay, and only once. The others are no chest or not reached
    // yet, and the repeated 20 must bring no second answer.
    for (const int step : {0, -20, 10, 40, 120, 20, 20})
        peer.script("c2s_getLivenessReward", Value::table({{"phase", step}}));
    EXPECT_THAT(peer.receivedScripts("s2c_getLivenessRewardLog"), ElementsAre(Value::table({{"20", 1}})));

    std::vector<bool> running;
    for (int step = 0; step < 6; ++step) {
        Clock::advance(2);
        server.settle();
        running.push_back(server::isActivityRunning(server, 2001));
    }
    EXPECT_THAT(running, ElementsAre(true, false, true, true, false, true));
    std::vector<int> keys;
    for (const Value& notice : peer.receivedScripts("S41")) {
        if (notice["1"].toInt() == 2001) keys.push_back(notice["2"].toInt());
    }
    // Kind 5 comes at the end of a round, at 4 and 10 seconds, and kind 4 at the start at 6. The
    // start at 12 sends none, since the role has been reminded today.
    EXPECT_THAT(keys, ElementsAre(5, 4, 5));
}

TEST(CalendarServer, AChestThatNobodyHasFetchedComesByMail) {
    stopClocksAtNoon();
    TestServer server({.startLevel = 50});
    Peer peer(server, "路人甲");
    peer.enter();
    // Twenty points make the first chest due, and nobody asks for it before the day ends.
    server::countActivity(server.player(), 1001, 20);
    Clock::advance(24 * 3600);
    server.settle();
    // The mail is the latest letter in the saved mailbox.
    const Value chest = peer.role().states.saved()["mailbox"]["letters"].entries().back().value["mail"];
    EXPECT_EQ(chest["title"].toText(), "活跃度奖励");
    // The chest's reward is the second item of the letter, so index 1 is meant.
    EXPECT_EQ(chest["goods"]["items"][1]["id"].toInt(), ActivityConf::livenessChests().reward[0]);
}

}  // namespace
}  // namespace vuro
