#include "features/battle/Fights.h"
#include "features/guild/GuildGame.h"
#include "features/social/SocialGame.h"
#include "features/story/Unseen.h"
#include "features/story/Viewer.h"
#include "features/team/TeamFriendsInviteUI.h"
#include "model/team/TeamRequests.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fight.h"
#include "server/features/contests/Contests.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Ledger.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/team/Rides.h"
#include "server/features/team/Teams.h"
#include "world/looks/MultiRiderMng.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using testing::Contains;

Team& team() { return Team::getInstance(); }
BaseObject& self() { return *ObjectManager::getSelfObject(); }

void leadHer(SocialGame& game) {
    game.offerToHer("btnInvite");
    game.other.script("c2s_team_invite_reply", about("char_id", game.me().role.charid).set("ok", 1));
    game.wait(0.5);
    ASSERT_TRUE(team().checkIsCaptain());
}

void openTeamWindow(SocialGame& game) {
    if (Home::taskTabSel() != Home::Tab::Team) game.press("tabTeam");
    game.press("tabTeam");
}

TEST(Teams, TwoFormOneWalkAndFightTogetherAndOneLeaves) {
    SocialGame game({.draw = true});
    leadHer(game);
    const Cell start = self().getPos();
    EXPECT_GE(std::abs(game.other.role().place.cell.x - start.x), 4) << "she doesn't stand in him";
    self().GotoPos(start.x + 16, start.y);
    game.wait(4);
    EXPECT_NEAR(game.other.role().place.cell.x, start.x + 12, 1);
    game.press("tabTeam");
    game.shot("social/walking");

    for (server::Player* player : {&game.me(), &game.her()}) player->role.state<server::battle::AutoFight>().on = true;
    const int64_t herExp = game.other.role().exp;
    server::fightMonsters(game.me(), {10001, 10001});
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    EXPECT_EQ(fightOf(game.her()), fightOf(game.me()));
    game.other.script("c2s_team_quit");
    EXPECT_EQ(noticeOf(game.other), "战斗中不能执行该操作");
    game.wait(1);
    game.shot("social/fight");
    game.hearScript("s2c_TDNextFightInfo", R"({"pwin": 7})");
    EXPECT_FALSE(game.sees("dungeonVerdict"));
    game.hearScript("s2c_TDNextFightInfo", R"({"pwin": 1})");
    EXPECT_TRUE(game.sees("dungeonVerdict"));
    ASSERT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 120));
    EXPECT_GT(game.other.role().exp, herExp);

    game.other.script("c2s_team_quit");
    game.wait(0.5);
    EXPECT_EQ(team().teamMember().size(), 1u);
    EXPECT_EQ(ObjectManager::getObject(game.other.oid())->leader(), nullptr);
}

TEST(Teams, EachReadsAVerdictAfterTheLastDemonHuntOfHisDay) {
    constexpr int kHunt = 1014;
    SocialGame game;
    leadHer(game);
    for (server::Player* player : {&game.me(), &game.her()}) player->role.state<server::battle::AutoFight>().on = true;
    server::countActivity(game.her(), kHunt, server::timesLeft(game.her().role, kHunt) - 1);
    server::huntDemon(game.me());
    game.press("btn_cancel");
    ASSERT_TRUE(game.waitUntil([&] { return !game.other.receivedScripts("s2cDungeonResult").empty(); }, 200));
    EXPECT_TRUE(game.waitFor("btn_sure", 60)) << "he is asked whether to hunt on";
    EXPECT_EQ(server::timesDone(game.me().role, kHunt), 1);
}

TEST(Teams, AMemberFollowsFromMapToMapStepsAwayAndInheritsTheLead) {
    SocialGame game({.draw = true});
    game.other.script("c2s_invite_join_team", about("char_id", game.me().role.charid));
    ASSERT_TRUE(game.isTold("叶小满邀请你加入队伍"));
    UIManager::callUIFunction("StoryTaskNpcUI", "setInfo", 17604);
    game.wait(0.5);
    ASSERT_TRUE(UIManager::isShow("StoryTaskNpcUI"));
    game.press("btn_sure");
    game.wait(0.5);
    EXPECT_FALSE(UIManager::isShow("StoryTaskNpcUI")) << "its end would begin a fight without her";
    const Cell start = self().getPos();
    game.other.walkTo({start.x + 16, start.y});
    game.wait(4);
    EXPECT_NEAR(self().getPos().x, start.x + 12, 1);

    const auto leadTo = [&](int mapId) {
        game.server.world.transfer(game.her(), *server::entranceOf(mapId));
        game.other.send(C2S_CHANGEMAP_OK);
        game.wait(4);
    };
    leadTo(1002);
    EXPECT_EQ(game.me().role.place.mapId, 1002);
    EXPECT_EQ(self().leader(), ObjectManager::getObject(game.other.oid()));

    openTeamWindow(game);
    game.shot("social/member");
    game.press("btnAway");
    EXPECT_EQ(self().leader(), nullptr);
    leadTo(1001);
    EXPECT_EQ(game.me().role.place.mapId, 1002);
    game.press("btnAway");
    game.wait(4);
    EXPECT_EQ(game.me().role.place.mapId, 1001);

    game.server.world.remove(game.her());
    game.wait(0.5);
    EXPECT_TRUE(team().checkIsCaptain());
    if (!game.sees("btnQuit")) openTeamWindow(game);
    game.press("btnQuit");
    EXPECT_TRUE(team().isInTeam()) << "he is asked first";
    game.press("btn_sure");
    EXPECT_FALSE(team().isInTeam());
    EXPECT_TRUE(UIManager::isShow("TeamCreateUI"));
}

TEST(Teams, OneIsFoundedAdvertisedAndAppliedTo) {
    SocialGame game({.draw = true});
    openTeamWindow(game);
    game.press("target1_2");
    game.press("btnCreate");
    EXPECT_EQ(game.textOf("txtTarget"), "队伍目标：30级剧情");
    game.other.forget();
    game.press("btnRecruit");
    EXPECT_THAT(heardBy(game.other), Contains(testing::HasSubstr("[申请入队]")));

    game.other.script("c2s_team_list", about("type", 1).set("sub_type", 2));
    game.other.script("c2s_apply_team",
                      about("id", game.other.receivedScripts("s2c_team_list").at(0)[1]["1"].toInt64()));
    game.wait(0.2);
    EXPECT_TRUE(game.isDotted("btnAppliers"));
    game.press("btnAppliers");
    game.press("entry1__btnAccept");
    EXPECT_FALSE(game.sees("entry1"));
    UIManager::closeUI("TeamApplyUI");
    game.press("seat2__btnKick");
    game.press("btn_sure");
    EXPECT_EQ(teamOf(game.her()), nullptr);

    game.press("btnAutoJoin");
    EXPECT_THAT(game.takeNotices(), Contains("你的队伍已经进入自动匹配，系统会自动为你寻找合适的战斗伙伴！"));
    game.other.script("c2s_team_match", about("flag", 1).set("type", 2).set("sub_type", 1));
    EXPECT_EQ(teamOf(game.her()), nullptr);
    game.press("btnTarget");
    game.press("target1_1");
    game.press("btnSetTarget");
    game.other.script("c2s_team_match", about("flag", 1).set("type", 1).set("sub_type", 1));
    game.wait(3);
    game.shot("social/leader");
    game.press("seat2__btnPromote");
    game.press("btn_sure");
    EXPECT_EQ(team().getMyLeaveStatus(), 1);
}

TEST(Teams, AMateRidesAlongUntilSheStepsAway) {
    SocialGame game({.draw = true});
    leadHer(game);
    hireTwoSeater(game.me());
    game.wait(0.5);
    openTeamWindow(game);
    game.press("seat2__btnRide");
    const Value question = game.other.receivedScripts("Confirm_Ui").at(0);
    game.other.script(question["ret_fn"].toText(), about("p1", 1).set("cb", question["cb"]));
    game.press("btnClose");
    game.wait(3);
    game.shot("social/ride");
    EXPECT_EQ(MultiRiderMng::getMultiRiderTypeByOid(game.other.oid()), 2);

    game.other.script("c2s_team_leave", about("flag", 1));
    game.wait(0.5);
    EXPECT_EQ(MultiRiderMng::getMultiRiderType(&self()), -1);
    EXPECT_EQ(MultiRiderMng::getMultiRiderTypeByOid(game.other.oid()), 0);
}

TEST(Teams, ALineWithEmoticonItemAndMentionReachesTheMembersOnly) {
    SocialGame game;
    Peer outsider(game.server, "方采薇");
    outsider.enter();
    leadHer(game);
    const ChatShowRecord shown{.oid = game.other.role().state<server::Belongings>().items.begin()->second.oid,
                               .name = "宝物",
                               .funcType = g_CHAT_ITEM_TIPS};
    peerSays(game.other, 2, mentionMark("程远山") + "#12" + shown.link());
    game.wait(0.5);
    EXPECT_TRUE(game.isDotted("btnChat"));
    EXPECT_THAT(heardBy(outsider), testing::IsEmpty());

    game.press("btnChat");
    game.press("dwBtn");
    EXPECT_TRUE(game.seesText("<em4=\"12,"));
    EXPECT_TRUE(game.tapLink([] { return UIManager::isShow("EquipTips"); }));
}

TEST(Teams, AQuickTeamOpensOnItsTarget) {
    SocialGame game({.draw = true, .frame = {1024, 768}});
    offerQuickTeam(game.me(), {1004, 1});
    game.wait(0.3);
    EXPECT_TRUE(game.sees("target1004_1"));
    game.shot("social/quick-team");
    game.press("btnCreate");
    offerQuickTeam(game.me(), {8, 1});
    game.wait(0.3);
    game.shot("social/quick-target");
    game.press("btnSetTarget");
    EXPECT_EQ(game.textOf("txtTarget"), "队伍目标：野外练级");
}

TEST(Teams, WhoHasRefusedCanBeInvitedAgain) {
    SocialGame game;
    TeamFriendsInviteUI::getInstance().Show();
    game.press("btnInvite");
    game.other.script("c2s_team_invite_reply", about("char_id", game.me().role.charid).set("ok", 0));
    game.wait(31);
    game.press("btnInvite");
    game.other.script("c2s_team_invite_reply", about("char_id", game.me().role.charid).set("ok", 1));
    game.wait(0.5);
    EXPECT_TRUE(team().checkIsCaptain());
}

TEST(Teams, AStoryThatCameWhileAFollowersLinkWasLostWaitsUntilHeStepsAway) {
    SocialGame game;
    game.server.service<server::Story>().told = true;
    game.other.script("c2s_invite_join_team", about("char_id", game.me().role.charid));
    game.tap("btn_sure");
    ASSERT_TRUE(game.waitUntil([&] { return followsLeader(game.me()); }));
    game.server.cut("程远山");
    server::tasks::accept(game.me(), *server::tasks::planOf(20107));
    ASSERT_TRUE(game.waitUntil([] { return !stage::Unseen::ids().empty(); }));
    game.wait(1);
    EXPECT_TRUE(followsLeader(game.me()));
    TeamRequests::stepAway(true);
    EXPECT_TRUE(game.waitUntil(stage::awaitsViewer));
}

TEST(Teams, AnInvitationIsDroppedOnTheKavremorRoad) {
    SocialGame game;
    Home::setMapType(1001);
    game.hearScript("s2c_invite_join_team", R"({"char_id": 5, "name": "甲"})");
    game.wait(0.5);
    EXPECT_FALSE(game.sees("btn_sure"));
}

TEST(TeamsServer, AnInvitationReachesNobodyInAFightTwiceAtOnceOrSoonAfterARefusal) {
    TestServer server;
    server.options.startLevel = 60;
    Peer leader(server, "甲侠"), other(server, "乙侠");
    for (Peer* peer : {&leader, &other}) peer->enter();
    const auto invite = [&](size_t asked) {
        leader.forget();
        leader.script("c2s_invite_join_team", about("char_id", other.role().charid));
        EXPECT_EQ(other.receivedScripts("s2c_invite_join_team").size(), asked);
        other.forget();
        return noticeOf(leader);
    };
    ASSERT_TRUE(server::fightMonsters(server.player("乙侠"), {10020}));
    EXPECT_EQ(invite(0), "对方正在战斗中");
    other.send(C2S_QUIT_FIGHT);
    for (const size_t asked : {1, 0}) EXPECT_EQ(invite(asked), "已发出组队邀请，等待对方回应");
    other.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 0));
    EXPECT_EQ(invite(0), "组队邀请被拒，需要等待30秒！");
    Clock::advance(31);
    EXPECT_EQ(invite(1), "已发出组队邀请，等待对方回应");

    ASSERT_TRUE(server::fightMonsters(server.player("乙侠"), {10020}));
    other.disconnect();
    other.enter();
    EXPECT_TRUE(isFighting(server.player("乙侠")));
    EXPECT_THAT(other.receivedScripts("s2c_invite_join_team"), testing::IsEmpty());
    other.send(C2S_QUIT_FIGHT);
    server.settle();
    EXPECT_EQ(other.receivedScripts("s2c_invite_join_team").size(), 1u);
}

TEST(TeamsServer, WhoStillFightsWhenHisLeaderTravelsCatchesUp) {
    TestServer server;
    server.options.startLevel = 60;
    Peer leader(server, "甲侠"), member(server, "乙侠");
    for (Peer* peer : {&leader, &member}) peer->enter();
    leader.script("c2s_invite_join_team", about("char_id", member.role().charid));
    member.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
    server::Player& follower = server.player("乙侠");
    ASSERT_TRUE(server::fightMonsters(follower, {10020}));
    member.forget();
    server.world.transfer(server.player("甲侠"), *server::entranceOf(1002));
    leader.send(C2S_CHANGEMAP_OK);
    EXPECT_TRUE(followsLeader(follower) && isFighting(follower));
    EXPECT_EQ(noticeOf(member), "");
    member.send(C2S_QUIT_FIGHT);
    server.settle();
    EXPECT_EQ(member.role().place.mapId, 1002);
    member.send(C2S_CHANGEMAP_OK);
    EXPECT_TRUE(followsLeader(follower));
}

TEST(TeamsServer, WhoJoinsFromAnInstanceReadsWhyHeDoesNotFollowBeforeHeHasLeftIt) {
    TestServer server;
    server.options.startLevel = 60;
    Peer leader(server, "甲侠"), member(server, "乙侠");
    for (Peer* peer : {&leader, &member}) peer->enter();
    server.world.transfer(server.player("乙侠"), *server::entranceOf(2003));
    member.send(C2S_CHANGEMAP_OK);
    leader.script("c2s_invite_join_team", about("char_id", member.role().charid));
    member.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
    EXPECT_EQ(noticeOf(member), "离开副本后才能回归队伍");
    server.world.transfer(server.player("乙侠"), *server::entranceOf(1002));
    member.send(C2S_CHANGEMAP_OK);
    EXPECT_TRUE(followsLeader(server.player("乙侠")));
    EXPECT_EQ(member.role().place.mapId, leader.role().place.mapId);
}

class Follower : public testing::Test {
protected:
    Follower() {
        Clock::driveByHand();
        server.options.startLevel = 60;
        for (Peer* peer : {&leader, &member}) peer->enter();
        leader.script("c2s_invite_join_team", about("char_id", member.role().charid));
        member.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
        member.forget();
    }

    void bring(Peer& peer, server::Place place) {
        server.world.transfer(server.player(peer.role().name), place);
        peer.send(C2S_CHANGEMAP_OK);
    }
    bool follows() { return followsLeader(server.player("乙侠")); }

    TestServer server;
    Peer leader{server, "甲侠"}, member{server, "乙侠"};
};

TEST_F(Follower, WaitsForALeaderWhoIsWhereHeCannotBeAndFollowsHimAgain) {
    foundGuild(server, leader);
    const std::pair<server::Place, const char*> places[] = {
        {*server::entranceOf(2003), "队长正在单人副本中，暂时无法跟随"},
        {{server::kGuildMap, {48, 48}}, "队长在帮派领地，加入帮派后才能跟随"},
        {{server::kHouseMap, {142, 30}}, "队长在自己的房屋里，暂时无法跟随"}};
    for (const auto& [place, reason] : places) {
        const int before = member.role().place.mapId;
        bring(leader, place);
        EXPECT_EQ(noticeOf(member), reason);
        member.script("c2s_team_leave", about("flag", 0));
        EXPECT_EQ(noticeOf(member), reason);
        EXPECT_FALSE(follows());
        EXPECT_EQ(member.role().place.mapId, before);
        bring(leader, *server::entranceOf(1002));
        member.send(C2S_CHANGEMAP_OK);
        EXPECT_TRUE(follows());
        EXPECT_EQ(member.role().place.mapId, 1002);
    }

    // But for who has gone his own way.
    bring(leader, places[0].first);
    member.forget();
    bring(member, *server::entranceOf(1005));
    EXPECT_EQ(noticeOf(member), "不再等候队长，可在队伍面板回归队伍");
    bring(leader, *server::entranceOf(1001));
    EXPECT_FALSE(follows());
    EXPECT_EQ(member.role().place.mapId, 1005);
    bring(member, *server::entranceOf(1002));
    bring(leader, *server::entranceOf(1003));
    EXPECT_FALSE(follows()) << "who comes by where he has waited";
}

TEST_F(Follower, WhoPassesTheTimeInAnInstanceOfHisOwnComesBackOutOfItToHisTeam) {
    const server::Place town = *server::entranceOf(1001), wilds = *server::entranceOf(1002),
                        dungeon = *server::entranceOf(2003), house{server::kHouseMap, {142, 30}};
    for (const server::Place& his : {dungeon, house}) {
        for (const server::Place& leaders : {dungeon, house}) {
            for (const bool leaderIsFirstOut : {true, false}) {
                bring(leader, leaders);
                bring(member, his);
                if (leaderIsFirstOut) bring(leader, wilds);
                EXPECT_EQ(member.role().place.mapId, his.mapId) << "nobody is fetched out of there";
                bring(member, town);
                if (!leaderIsFirstOut) bring(leader, wilds);
                member.send(C2S_CHANGEMAP_OK);
                EXPECT_TRUE(follows()) << his.mapId << ' ' << leaders.mapId << ' ' << leaderIsFirstOut;
                EXPECT_EQ(member.role().place.mapId, wilds.mapId);
            }
        }
    }

    bring(leader, house);
    bring(member, *server::entranceOf(server::kGauntletMap));
    bring(leader, wilds);
    EXPECT_FALSE(follows()) << "who fights for his guild";
}

TEST_F(Follower, ReadsThatHisLeaderHasLostHisLinkAndGoesOnAlone) {
    const std::string_view gone = "队长掉线了，可在队伍面板暂时离队，先行一步";
    ASSERT_TRUE(server::fightMonsters(server.player("乙侠"), {10020}));
    member.forget();
    leader.disconnect();
    server.settle();
    EXPECT_EQ(noticeOf(member), "") << "he still fights";
    member.send(C2S_QUIT_FIGHT);
    server.settle();
    EXPECT_EQ(noticeOf(member), gone);
    server.settle();
    EXPECT_EQ(noticeOf(member), "") << "once is enough";
    member.script("c2s_team_leave", about("flag", 1));
    EXPECT_FALSE(follows());
    leader.enter();
    member.script("c2s_team_leave", about("flag", 0));
    EXPECT_TRUE(follows());
    for (int second = 0; second < server.options.heartbeatSeconds + 6; ++second) Clock::advance(1), server.settle();
    EXPECT_EQ(noticeOf(member), gone) << "the link stands, but its client is frozen";
}

TEST_F(Follower, TakesOverTheApplicantsAndWhoWaitsWhenTheLeaderLeaves) {
    Peer third(server, "丙侠"), applicant(server, "丁侠");
    for (Peer* peer : {&third, &applicant}) peer->enter();
    leader.script("c2s_invite_join_team", about("char_id", third.role().charid));
    third.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
    bring(leader, *server::entranceOf(2003));
    EXPECT_FALSE(followsLeader(server.player("丙侠")));
    applicant.script("c2s_apply_team", about("id", teamOf(server.player("甲侠"))->id));
    leader.send(C2S_QUIT);
    EXPECT_TRUE(followsLeader(server.player("丙侠")));
    ASSERT_EQ(member.receivedScripts("s2c_add_team_applier").size(), 1u);
    member.script("c2s_team_reply", about("oid", applicant.oid()).set("ok", 1));
    EXPECT_TRUE(followsLeader(server.player("丁侠")));
}

TEST_F(Follower, TellsTheOthersWhenHeStepsAwayAndComesBack) {
    const auto toldToBoth = [&](int away) {
        member.script("c2s_team_leave", about("flag", away));
        return noticeOf(leader) + noticeOf(member);
    };
    EXPECT_EQ(toldToBoth(1), "乙侠暂时离开了队伍你暂时离开了队伍");
    EXPECT_EQ(toldToBoth(1), "");
    EXPECT_EQ(toldToBoth(0), "乙侠回到了队伍你回到了队伍");
}

TEST_F(Follower, StepsAwayInAFightAndIsNotInTheNext) {
    ASSERT_TRUE(server::fightMonsters(server.player("甲侠"), {10001}));
    ASSERT_TRUE(isFighting(server.player("乙侠")));
    member.script("c2s_team_leave", about("flag", 1));
    EXPECT_FALSE(follows());
    member.script("c2s_team_leave", about("flag", 0));
    EXPECT_EQ(noticeOf(member), "战斗中不能执行该操作") << "nobody is moved in a fight";
    for (Peer* peer : {&member, &leader}) peer->send(C2S_QUIT_FIGHT);
    server.settle();
    ASSERT_TRUE(server::fightMonsters(server.player("甲侠"), {10001}));
    EXPECT_FALSE(isFighting(server.player("乙侠")));
}

TEST_F(Follower, ReadsWhichLevelKeepsHimFromHisGuildsBattlefield) {
    server::Guild& guild = foundGuild(server, leader);
    server::admit(server, guild, server::memberFor(member.role()));
    member.role().level = 44;
    bring(leader, *server::entranceOf(server::kGuildWarMap));
    EXPECT_EQ(noticeOf(member), "队长正在为帮派出战，45级才能跟随");
    bring(leader, *server::entranceOf(1001));
    member.forget();
    server::enterGauntlet(server.player("甲侠"));
    leader.send(C2S_CHANGEMAP_OK);
    EXPECT_EQ(member.received(S2C_SYSTEM_MSG_ME).size(), 1u) << "once is enough";
    EXPECT_EQ(noticeOf(member), "队长正在为帮派出战，50级才能跟随");
}

TEST_F(Follower, WaitsOutsideTheAcademyForALeaderWhoStillFightsThere) {
    server::enterAcademy(server.player("甲侠"));
    for (Peer* peer : {&leader, &member}) peer->send(C2S_CHANGEMAP_OK);
    const auto pass = [&](int seconds) {
        for (Peer* peer : {&leader, &member}) peer->send(C2S_HEARBEAT);
        Clock::advance(seconds);
        server.settle();
    };
    pass(3);
    for (const int away : {1, 0}) member.script("c2s_team_leave", about("flag", away));
    EXPECT_TRUE(follows()) << "who has stepped away there can come back";
    leader.script("missionFight", Value::table({{"chap", 1}, {"id", 0}}));  // alone
    ASSERT_TRUE(isFighting(server.player("甲侠")));
    for (auto& one :
         const_cast<std::deque<server::battle::Fighter>&>(fightOf(server.player("甲侠"))->battle().fighters))
        one.attributes[server::Attr::HP] = one.attributes[server::Attr::MHP] = 1'000'000'000;
    const int academy = member.role().place.mapId;
    for (int beats = 0; beats < 30 && member.role().place.mapId == academy; ++beats) pass(10);
    ASSERT_TRUE(isFighting(server.player("甲侠")));
    member.forget();
    member.send(C2S_CHANGEMAP_OK);
    EXPECT_EQ(noticeOf(member), "队长正在问道书院，暂时无法跟随");
    leader.send(C2S_QUIT_FIGHT);
    server.settle();
    for (Peer* peer : {&leader, &member}) peer->send(C2S_CHANGEMAP_OK);
    EXPECT_TRUE(follows());
}

TEST(TeamsServer, WhoLooksForTheSameFindsEachOtherAndIsNotJoinedByOneWhoIsGone) {
    Clock::driveByHand();
    TestServer server;
    server.options.startLevel = 60;
    std::deque<Peer> peers;
    const auto seek = [&](const char* name, int subType) -> Peer& {
        Peer& peer = peers.emplace_back(server, name);
        peer.enter();
        peer.script("c2s_team_match", about("flag", 1).set("type", 1).set("sub_type", subType));
        return peer;
    };
    const auto sizeOfTeam = [&](const char* name) {
        const server::Team* team = teamOf(server.player(name));
        return team ? team->members.size() : 0;
    };
    Peer& gone = seek("甲侠", 2);
    server.cut("甲侠");
    seek("乙侠", 1), seek("丙侠", 2);
    EXPECT_EQ(sizeOfTeam("丙侠"), 0u);
    for (const char* name : {"丁侠", "戊侠", "己侠"}) seek(name, 2);
    EXPECT_EQ(sizeOfTeam("丙侠"), 4u);
    EXPECT_EQ(sizeOfTeam("乙侠") + sizeOfTeam("甲侠"), 0u);
    gone.enter();
    server.settle();
    EXPECT_EQ(sizeOfTeam("甲侠"), 5u) << "he is back, and still looks for one";
    EXPECT_FALSE(teamOf(server.player("甲侠"))->autoJoin);
    seek("庚侠", 2), seek("辛侠", 2);
    EXPECT_EQ(sizeOfTeam("辛侠"), 2u);
}

TEST(TeamsServer, ChecksEveryRightAndSeatsFive) {
    TestServer server;
    server.options.startLevel = 60;
    std::deque<Peer> peers;
    for (const char* name : {"甲侠", "乙侠", "丙侠", "丁侠", "戊侠", "己侠"}) peers.emplace_back(server, name).enter();
    Peer &leader = peers[0], &member = peers[1], &late = peers[5];
    late.script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
    EXPECT_EQ(noticeOf(late), "邀请已失效");
    for (int i = 1; i <= 5; ++i) leader.script("c2s_invite_join_team", about("char_id", peers[i].role().charid));
    for (int i = 1; i <= 5; ++i)
        peers[i].script("c2s_team_invite_reply", about("char_id", leader.role().charid).set("ok", 1));
    EXPECT_EQ(noticeOf(late), "队伍已满");

    for (const char* request : {"c2s_team_kick", "c2s_team_leader", "c2s_team_target", "c2s_team_command",
                                "c2s_team_reply", "c2s_team_match"}) {
        member.script(request, about("oid", peers[2].oid()).set("op", 1).set("ok", 1).set("flag", 1));
        EXPECT_EQ(noticeOf(member), "只有队长才能这样做") << request;
    }
    const std::tuple<const char*, Value, const char*> refusals[] = {
        {"c2s_team_kick", about("oid", late.oid()), "对方不是你的队员"},
        {"c2s_team_leave", about("flag", 1), "队长不能暂离"},
        {"c2s_team_target", about("type", 11).set("sub_type", 1), "该目标需要70级"},
        {"c2s_team_reply", about("oid", late.oid()).set("ok", 1), "申请已失效"},
        {"c2s_fight_pk", about("cid", member.role().charid), "不能与队友切磋"},
        {"c2s_ride_member", about("type", 3).set("oid", member.oid()), "现在无法邀请对方同骑"}};
    for (const auto& [request, data, notice] : refusals) {
        leader.script(request, data);
        EXPECT_EQ(noticeOf(leader), notice);
    }

    peers[4].script("c2s_team_leave", about("flag", 1));
    leader.script("c2s_team_command", about("op", 1));
    ASSERT_TRUE(server::fightMonsters(server.player("甲侠"), {10001}));
    EXPECT_TRUE(isFighting(server.player("丁侠")));
    EXPECT_FALSE(isFighting(server.player("戊侠")));
    member.send(C2S_FIGHTCMD, about("cmd_code", 101).set("p1", 1).set("command", "集火"));
    EXPECT_EQ(noticeOf(member), "只有队长才能指挥");
    EXPECT_THAT(leader.receivedScripts("S100"), testing::IsEmpty());
}

}  // namespace
}  // namespace vuro
