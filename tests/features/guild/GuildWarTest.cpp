/*
 * Plays the guild war through the client and checks it against the server's Match and its
 * Battlefield. A test enters from the schedule, skips the preparation, attacks units and then
 * follows points, verdict, pay and records; attacks made before the preparation is over start no
 * fight. Time is moved by skip rather than waited for, and some tests wound units or record
 * results directly on the server to reach a state quickly. The last tests feed data straight into
 * GuildWar and GuildLeague without a match.
 */
#include "model/guild/GuildWar.h"

#include "core/constants/Tasks.h"
#include "features/activities/ActivityLists.h"
#include "features/chat/ChatLinks.h"
#include "features/guild/GuildFights.h"
#include "model/activities/ActivityRecords.h"
#include "model/guild/GuildLeague.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Foes.h"
#include "server/features/guild/war/League.h"
#include "server/features/guild/war/Match.h"
#include "ui/page/BasePage.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using server::Match;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using Kind = server::WarUnit::Kind;

class War : public GuildFights {
public:
    using GuildFights::GuildFights;

    // Needs the schedule window open. It ends with the prompt holding CheckBox1 on screen, which
    // callers answer or cancel. A failed ASSERT here leaves only this method, not the test that
    // called it.
    void enter() {
        click("btnEnter");
        ASSERT_TRUE(waitFor("CheckBox1"));
        wait(1);
    }
    // Takes the player to a unit and asks to fight it. A unit's oid is the first unit's plus its
    // place in field.units, found by subtracting addresses, so the third unit has kFirstUnitOid +
    // 2; this holds only because unitOf refers into that same vector. He is set down six cells to
    // the left, since units too far off refuse to be attacked. Whether a fight begins is left to
    // the caller to check, and a match must be running.
    void attack(Kind kind, int side, int lane = 0) {
        const server::Battlefield& field = server::matchOf(server.player())->field;
        const server::WarUnit& unit = field.unitOf(kind, side, lane);
        const int64_t oid = Match::kFirstUnitOid + (&unit - field.units.data());
        server.world.transfer(server.player(), {server::kGuildWarMap, {unit.cell.x - 6, unit.cell.y}});
        NetSend(C2S_TALKTO, Value::table({{"oid", oid}, {"action", g_NPCTALKTOACTION_FIGHT}}));
        settle();
    }
    bool fights() { return server::isFighting(server.player()); }
};

TEST(GuildWar, IsPlayedFromItsCountDownThroughARevivalIntoTheRecords) {
    War game;
    game.openCard(g_Faction_LianSai);
    EXPECT_EQ(game.textOf("PanelPairings__unit1__txtFacName1"), "玉虚宫");
    game.shot("war-schedule");
    game.say("S41", Value::table({{"1", server::kGuildWarActivity}, {"2", ActivityNotice::kStarted}}));
    EXPECT_FALSE(UIManager::isShow("ActivityTipsUI")) << "it asks whether to go where he is";
    game.enter();
    game.click("CheckBox1");
    game.click("btnSure");
    EXPECT_EQ(game.sent("CFM_C2S_Show"), 1u);
    game.click("PanelMove");
    EXPECT_EQ(game.textOf("txtTitle"), "战场兵线");
    UIManager::closeUI("FactionFightGuide");
    game.settle();
    EXPECT_THAT(game.textOf("txtTitleTs"), StartsWith("准备中 00:00:"));
    EXPECT_TRUE(game.seesText("目标-抢夺龙虎"));
    game.attack(Kind::Guard, 1);
    EXPECT_FALSE(game.fights());
    game.shot("war-camp");

    game.skip(Match::kPreparation);
    EXPECT_THAT(game.textOf("txtTitleTs"), StartsWith("比赛中"));
    // General and commander are covered while the guards stand, and side 0 is his own. One check
    // after all three attacks is enough, as a fight begun by any of them would still be going on.
    for (const Kind covered : {Kind::General, Kind::Commander}) game.attack(covered, 1);
    game.attack(Kind::Guard, 0);
    EXPECT_FALSE(game.fights());

    game.server.world.transfer(game.server.player(), {server::kGuildWarMap, {92, 52}});
    game.wait(1);
    game.touch({640 + 10 * kCellPixels, 400});
    game.wait(2);
    game.shot("war-lane");
    game.click("btnFight");
    ASSERT_TRUE(game.waitFor("btnBPLS"));
    game.wait(1);
    game.click("btnBPLS");
    EXPECT_EQ(game.textOf("txtFactionL"), "玉虚宫");
    EXPECT_EQ(game.textOf("txtFactionR"), "梅山七圣");
    EXPECT_FALSE(game.sees("txtFValue") || game.sees("btnOpen"));
    game.shot("war-battle");
    game.wait(0.5);
    game.click("btnBPLS");
    EXPECT_FALSE(game.sees("txtFactionL"));
    // Giving up the fight counts as a defeat: back on the map he has to wait for his revival, and
    // until then he can attack nobody.
    NetSend(C2S_QUIT_FIGHT, Value::table());
    game.awaitMap();
    ASSERT_TRUE(game.waitFor("btnFH"));
    game.shot("war-fallen");
    game.attack(Kind::Guard, 1);
    EXPECT_FALSE(game.fights());
    const int64_t gold = game.role().coinsOf(g_COINS_COIN);
    game.click("btnFH");
    EXPECT_TRUE(game.seesText("缺少复活丹，是否花费2个元宝立即复活？"));
    game.click("btn_sure");
    EXPECT_FALSE(game.sees("btnFH"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), gold - 2);

    game.click("warGoal2");
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }, 60)) << "the way to the beast ends in no fight";
    game.fightOn();
    EXPECT_TRUE(game.isTold("“玉虚宫”抢得龙虎，全帮攻击提高30%，持续90秒"));
    EXPECT_EQ(game.textOf("txtMeValue"), "个人积分 30");
    game.click("btnOpen");
    game.wait(0.5);
    EXPECT_TRUE(game.sees("PanelDLTime") && game.sees("PanelLBuff__buff1__PanelTime"));
    game.shot("war-situation");

    // Enough strength to win the remaining fights. Beating the guard uncovers the general and the
    // commander behind it, and the commander's fall decides the match.
    game.might = 100'000;
    game.click("btnOpen");
    game.wait(1);
    game.click("warGoal1");
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }, 60)) << "the way to the guard ends in no fight";
    game.fightOn();
    // Renamed in the middle of the match: the verdict must bear the new name, not the one the
    // match began with.
    game.guild().name = "玉虚阁";
    for (const Kind kind : {Kind::General, Kind::Commander}) game.attack(kind, 1, 0), game.fightOn();
    game.wait(2);
    EXPECT_EQ(game.textOf("txtVerdict"), "“玉虚阁”赢得了本场联赛");
    EXPECT_THAT(game.textOf("txtLineUp"), HasSubstr("杨戬"));
    game.shot("war-verdict");
    game.click("btnOk");
    EXPECT_EQ(game.textOf("txtTitleTs"), "比赛已结束");
    EXPECT_FALSE(ObjectManager::getObject(Match::kFirstSoldierOid)) << "a soldier stands on the decided field";
    EXPECT_EQ(Guild::GetMyContri(), 200);
    EXPECT_EQ(server::timesDone(game.role(), 2009), 1);
    EXPECT_EQ(server::livenessOf(game.role()), 10);
    game.skip(Match::kLingering + 1);
    ASSERT_TRUE(game.waitUntil([] { return !UIManager::isShow("FactionFightUI"); }));
    game.wait(1);

    game.open("FactionFightDZ");
    EXPECT_TRUE(game.sees("PanelPairings__unit1__imgStatus1"));
    game.click("btnTab2");
    EXPECT_EQ(game.textOf("txtMyRank") + "/" + game.textOf("txtMyJF"), "1/3");
    game.click("btnTab3");
    game.settle();
    EXPECT_EQ(game.textOf("txtMyAcpCnt"), "8");
    game.click("btnXL");
    game.shot("war-history");
    // tm_mon counts from zero, so one is added to get the number in the button's name.
    game.click(valueToString("btnMonth", Clock::localTime(Clock::wall()).tm_mon + 1));
    game.settle();
    EXPECT_EQ(game.textOf("txtMyWinCnt") + "/" + game.textOf("txtMyAcpCnt"), "1/1");
    game.click("btnTab1");
    // The schedule has been asked for once in the whole test; coming back to the first tab uses
    // what is already there.
    EXPECT_EQ(game.sent("CFM_C2S_Schedule"), 1u);
    game.click("btnEnter");
    EXPECT_FALSE(server::matchOf(game.server.player()));
}

TEST(GuildWar, EndsByTheClockAndAMemberWhoLeavesTheGuildIsShownOut) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.skip(Match::kPreparation);
    game.attack(Kind::Guard, 1);
    ASSERT_TRUE(game.fights());
    // Takes half the life of the foes, as if he had struck it off, so that there is a share to
    // count when the clock ends the fight. battle() is read-only here, hence the const_cast.
    for (const auto& one : server::fightOf(game.server.player())->battle().fighters) {
        if (one.side == 1) const_cast<server::battle::Fighter&>(one).attributes[server::Attr::HP] /= 2;
    }
    game.skip(Match::kDuration);
    EXPECT_TRUE(server::matchOf(game.server.player())->isDecided());
    EXPECT_FALSE(game.fights()) << "the verdict lies over a fight";
    EXPECT_EQ(Guild::GetMyContri(), 80) << "what he had struck by then counts";
    game.ask("c2s_faction_quit");
    EXPECT_NE(game.role().place.mapId, server::kGuildWarMap);
}

TEST(GuildWar, WhoHasLeftEarlyMayGoBackUntilItIsDecided) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.skip(Match::kPreparation);
    game.might = 100'000;
    game.attack(Kind::Guard, 1);
    game.fightOn();
    game.ask("c2s_instance_leave");
    // Worked out anew at each call, because the same activity must change from Go to Done as soon
    // as the match is decided.
    const auto mode = [] { return entryModeOf(*ActivityConf::getDataById(server::kGuildWarActivity)); };
    game.wait(2);
    EXPECT_EQ(mode(), EntryMode::Go);
    game.skip(Match::kDuration);
    game.wait(2);
    EXPECT_EQ(mode(), EntryMode::Done);
}

TEST(GuildWar, TheVerdictEndsTheWaitForARevival) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.click("btnCancel");
    game.skip(Match::kPreparation);
    game.attack(Kind::Guard, 1);
    NetSend(C2S_QUIT_FIGHT, Value::table());
    game.awaitMap();
    ASSERT_TRUE(game.waitFor("btnFH"));
    OnClickLink(R"({"type":2,"oid":5})", LinkSurface::Ticker);
    game.settle();
    EXPECT_TRUE(game.sees("btnFH")) << "a pet's link closed it";
    server::Battlefield& field = server::matchOf(game.server.player())->field;
    auto& commander = const_cast<server::WarUnit&>(field.unitOf(Kind::Commander, 1));
    // Fells the commander for side 0 directly on the field, past the units that cover it. That
    // brings the verdict while the player still waits to be revived.
    field.hurt(commander, server::WarUnit::kFullLife, 0, static_cast<int64_t>(Clock::wall()));
    ASSERT_TRUE(game.waitFor("txtVerdict", 15));
    EXPECT_FALSE(UIManager::isShow("FactionFightDead"));
}

TEST(GuildWar, TheBoardStandsOnTheMapAndWaitsForTheBattlesEnd) {
    War game(Game::Options{});
    const auto followPetLink = [&] {
        OnClickLink(R"({"type":2,"oid":5})", LinkSurface::Ticker);
        game.settle();
    };
    game.open("FactionFightDZ");
    game.enter();
    game.click("btnCancel");
    game.skip(Match::kPreparation);
    followPetLink();
    EXPECT_TRUE(game.sees("txtTitleTs"));
    game.attack(Kind::Guard, 1);
    ASSERT_TRUE(game.waitFor("btnBPLS"));
    followPetLink();
    EXPECT_TRUE(UIManager::isShow("FightBtnUI"));
    // The connection is cut during a fight. The board must not come back on top of the battle when
    // the client returns, yet it has to stand on the map again once the fight is over.
    game.server.cut();
    ASSERT_TRUE(game.waitFor("reconnectUI"));
    ASSERT_TRUE(game.waitUntil([&] { return game.sees("btnBPLS") && !game.sees("reconnectUI"); }, 30));
    game.wait(2);
    EXPECT_FALSE(game.sees("txtTitleTs")) << "it lies over the fight";
    EXPECT_TRUE(UIManager::isShow("FightBtnUI"));
    game.fightOn();
    EXPECT_TRUE(game.sees("txtTitleTs"));
}

TEST(GuildWar, BuffsStrengthenAndAUnitsLifeCountsOnce) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.skip(Match::kPreparation);
    server::Battlefield& field = server::matchOf(game.server.player())->field;
    auto& beast = const_cast<server::WarUnit&>(field.unitOf(Kind::DragonTiger, server::WarUnit::kNeutral));
    field.hurt(beast, server::WarUnit::kFullLife, 0, static_cast<int64_t>(Clock::wall()));
    // Read before might is raised and without the war's buff, to have a base for the sum below.
    // With a plain attack of 1,000 the fighter needs (1,000 + 100,000) * 13 / 10 = 131,300; one
    // less is allowed for rounding.
    const int64_t plain = server::partyOf(game.server, game.role()).front().attributes[server::Attr::GJ];
    game.might = 100'000;
    game.attack(Kind::Guard, 1);
    const auto fight = server::fightOf(game.server.player());
    ASSERT_TRUE(fight);
    EXPECT_GE(fight->battle().fighters.front().attributes[server::Attr::GJ], (plain + game.might) * 13 / 10 - 1);
    auto& guard = const_cast<server::WarUnit&>(field.unitOf(Kind::Guard, 1));
    guard.life = server::WarUnit::kFullLife * 7 / 10;  // others have been at it
    game.fightOn();
    // A whole guard brings 20 points, so 70 percent of it leaves 14 to be earned. 20 or more would
    // mean that the part already struck off was counted again; the margin leaves room for the
    // soldiers' strikes.
    EXPECT_THAT(field.points[0], testing::AllOf(testing::Gt(0), testing::Lt(20)));
    EXPECT_EQ(guard.life, 0);
}

TEST(GuildWar, MembersOfBothGuildsHoldTheLanesAndComeBackWhenTheyAreBeaten) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.skip(Match::kPreparation);
    const server::Battlefield& field = server::matchOf(game.server.player())->field;
    // Units are reached on foot, so none may stand on a blocked cell.
    for (const server::WarUnit& unit : field.units)
        EXPECT_FALSE(server::blocksOf(server::kGuildWarMap).isBlocked(unit.cell)) << unit.cell.x << ", " << unit.cell.y;
    game.might = 100'000;
    game.attack(Kind::Member, 1);
    game.fightOn();
    EXPECT_EQ(field.unitOf(Kind::Member, 1).life, 0);
    EXPECT_GE(field.points[0], 15);
    game.skip(61);
    EXPECT_EQ(field.unitOf(Kind::Member, 1).life, server::WarUnit::kFullLife);
}

TEST(GuildWar, ATeamFightsAsOneEachEarnsWhatHeHasStruckAndTheGuildOnce) {
    War game(Game::Options{});
    Peer mate(game.server, "叶小满");
    game.takeIn(mate);
    game.teamUpWith(mate, Value::table({{"type", 5}, {"subtype", 3}}));  // as the list of the war's teams does
    server::Player& other = game.server.player("叶小满");
    // The mate has no client to choose his moves, so he fights automatically. For the same reason
    // he confirms the change of map himself further down.
    other.role.state<server::battle::AutoFight>().on = true;
    game.open("FactionFightDZ");
    game.enter();
    game.click("btnCancel");
    mate.send(C2S_CHANGEMAP_OK);
    game.skip(Match::kPreparation);
    const server::Battlefield& field = server::matchOf(other)->field;
    // Gives the mate's points, the player's own and the guild's, in this order. The first come
    // from the last news sent to the mate, the second from the text on screen after its prefix,
    // the third from the field.
    const auto scores = [&] {
        const auto scoreOf = [](const std::vector<Value>& news) { return news.back()["Score"].toInt(); };
        return std::vector<int>{scoreOf(mate.receivedScripts("CFM_S2C_Main")),
                                std::stoi(game.textOf("txtMeValue").substr(std::string("个人积分 ").size())),
                                int(field.points[0])};
    };
    const auto aLittleOver = [](int points) {  // its soldiers have struck, too
        return testing::AllOf(testing::Ge(points), testing::Lt(points + 15));
    };
    mate.walkTo({field.unitOf(Kind::Guard, 1).cell.x - 8, field.unitOf(Kind::Guard, 1).cell.y});
    server::matchOf(other)->talk(other, Match::kFirstUnitOid + (&field.unitOf(Kind::Guard, 1) - field.units.data()));
    EXPECT_FALSE(isFighting(other)) << "his leader begins";

    game.might = 100'000;
    game.attack(Kind::Guard, 1);
    EXPECT_EQ(fightOf(other), fightOf(game.server.player()));
    game.fightOn();
    // Both are credited with the guard's full 20, but the guild gets 20 once and not 40.
    EXPECT_THAT(scores(), ElementsAre(20, 20, aLittleOver(20)));

    game.attack(Kind::General, 1);
    const auto fight = fightOf(other);
    ASSERT_TRUE(fight);
    // The foes have lost half their life when the mate drops out, so he keeps 20 of the general's
    // 40 and ends at 40. The player who fights on gets all 40 and ends at 60, as does the guild.
    for (const auto& one : fight->battle().fighters) {
        if (one.side == 1) const_cast<server::battle::Fighter&>(one).attributes[server::Attr::HP] /= 2;
    }
    mate.send(C2S_QUIT_FIGHT);
    game.fightOn();
    EXPECT_THAT(scores(), ElementsAre(40, 60, aLittleOver(60)));
    game.attack(Kind::Commander, 1);
    EXPECT_TRUE(game.isTold("等队员复活之后再战"));
}

TEST(GuildWar, SoldiersMarchAndNobodyStrikesFromAfar) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.click("btnCancel");
    game.skip(Match::kPreparation + 10);
    // Gives 0 for a soldier the client doesn't know yet, so both must have a position before their
    // movement is compared. Number 0 marches to the right, number 2 to the left.
    const auto xOf = [](int64_t number) {
        const BaseObject* soldier = ObjectManager::getObject(Match::kFirstSoldierOid + number);
        return soldier ? soldier->GetPosX() : 0;
    };
    ASSERT_TRUE(game.waitUntil([&] { return xOf(0) != 0 && xOf(2) != 0; }));
    const int64_t own = xOf(0), other = xOf(2);
    game.wait(2);
    EXPECT_GT(xOf(0), own);
    EXPECT_LT(xOf(2), other);
    for (const int action : {g_NPCTALKTOACTION_FIGHT, g_NPCTALKTOACTION_DEF}) {
        NetSend(C2S_TALKTO, Value::table({{"oid", Match::kFirstUnitOid + 7}, {"action", action}}));
        EXPECT_TRUE(game.isTold("离得太远了"));
        // Gives the first refusal time to go, so that the second action is judged by a message of
        // its own.
        game.wait(5);
    }
    game.attack(Kind::Guard, 1);
    EXPECT_TRUE(game.fights());
}

// Starts a fight that has nothing to do with the match, either after leaving its map or while
// still on it, and lets the match run out. The foe's billion life points keep the fight going
// through the skip. It must neither be ended nor be covered by the verdict.
void expectOwnFightOutlastsTheMatch(bool leaves) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    if (leaves) game.ask("c2s_instance_leave");
    ASSERT_TRUE(game.waitUntil([&] { return leaves == (game.role().place.mapId != server::kGuildWarMap); }));
    game.wait(1);
    server::battle::Fighter foe = server::monster(10001);
    server::setLife(foe, 1'000'000'000, 1'000'000'000);
    startFight(game.server, {.sides = {partyOf(game.server.player()), {foe}}});
    game.skip(Match::kPreparation + Match::kDuration);
    EXPECT_TRUE(game.fights());
    EXPECT_FALSE(game.seesText("本场联赛"));
}
TEST(GuildWar, WhoHasLeftKeepsHisOwnFightWhenTheMatchIsDecided) { expectOwnFightOutlastsTheMatch(true); }
TEST(GuildWar, WhoFightsAnotherFightOnItsMapKeepsItToo) { expectOwnFightOutlastsTheMatch(false); }

TEST(GuildWar, WhoHasScoredIsPaidByMailWhenTheServerStopsWithoutHim) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.skip(Match::kPreparation);
    game.might = 100'000;
    game.attack(Kind::Guard, 1);
    game.fightOn();
    // The role is still used after its player has been taken out of the world, where only the
    // saved mailbox can bring him word. He gets the 80 he fought for.
    server::Role& role = game.role();
    game.server.world.remove(game.server.player());
    game.server.stop();
    EXPECT_THAT(toJson(role.states.saved()["mailbox"]), HasSubstr("联赛结束，获得"));
    EXPECT_EQ(server::guildOf(game.server, role)->member(role.charid)->contribution, 80) << "nobody has won yet";
}

TEST(GuildWar, ThePairingsOfAnEarlierDayComeWhenItIsPicked) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.click("btnClose");
    // Skips to 31 seconds after the end of this run, so that its day already counts as an earlier
    // one.
    game.skip(double(server::activityRun(game.server, 2009).end) - Clock::wall() + 31);
    UIManager::closeUI("ActivityTipsUI");  // the reminder of this run
    game.open("FactionFightDZ");
    EXPECT_EQ(game.sent("CFM_C2S_Date_S"), 0u);
    game.click("PanelDays__unit1__btnSel");
    EXPECT_EQ(game.sent("CFM_C2S_Date_S"), 1u);
    EXPECT_TRUE(game.sees("PanelPairings__unit1__imgStatus1"));
    // By now a further day has joined the list. The refresh that brings it must leave the picked
    // day's pairings on screen.
    game.skip(6 * 60);
    EXPECT_TRUE(game.sees("PanelDays__unit3__btnSel"));
    EXPECT_TRUE(game.sees("PanelPairings__unit1__imgStatus1")) << "the next match takes the place of the one read";
}

TEST(GuildWar, TheRankingFollowsTheResultsWhileOneReadsIt) {
    War game;
    game.openCard(g_Faction_LianSai);
    game.click("btnTab2");
    EXPECT_EQ(game.textOf("txtMyJF"), "0");
    // Records a win without playing: the pairing is marked as begun, and the winner's side is 0 if
    // the player's guild is named first, otherwise 1. The open ranking must then rise from 0 to 3
    // by itself.
    server::MatchDay& day = server::comingDay(game.server, game.guild());
    server::Pairing& pairing = *day.pairingOf(game.guild().id);
    pairing.begun = true;
    const int side = pairing.guilds[0] == game.guild().id ? 0 : 1;
    server::recordResult(game.server, game.role().serverid, day.key, pairing.guilds[0], side);
    game.hearNews();
    EXPECT_EQ(game.textOf("txtMyJF"), "3");
}

TEST(GuildWar, TheHeraldListsTheTeams) {
    War game(Game::Options{});
    game.open("FactionFightDZ");
    game.enter();
    game.click("btnCancel");
    EXPECT_EQ(game.sent("CFM_C2S_Show"), 0u);
    game.server.cut();
    ASSERT_TRUE(game.waitFor("reconnectUI"));
    ASSERT_TRUE(game.waitUntil([&] { return !game.sees("reconnectUI"); }, 30));
    game.wait(2);
    EXPECT_FALSE(game.sees("CheckBox1")) << "it has asked in this match";
    game.server.world.talkedTo(game.server.player(), Match::kHeraldOid);
    EXPECT_TRUE(game.isTold("查看参战人员"));
    BasePage::CloseAll();
    game.ask("CFM_C2S_Team");
    // The two numbers are joined as text: one team is there already, and he is the one player
    // without a team. When the mate enters it reads 12. Once the two have teamed up, at the end of
    // the loop's first pass, it reads 20, two teams and nobody alone.
    EXPECT_EQ(game.textOf("txtTeamCount") + game.textOf("txtPlayerCount"), "11");
    game.click("PanelList1__PanelTeamClick");
    EXPECT_TRUE(game.sees("PanelList1__unit5"));
    game.click("PanelList2__btnSelect");
    game.click("btnLT");
    EXPECT_TRUE(game.isTold("不能跟自己聊天哦"));
    UIManager::closeUI("FactionFightTeamTips");
    game.click("PanelList1__unit2__btnSelect");
    game.click("btnLT");
    EXPECT_TRUE(UIManager::isShow("FriendsContact"));

    Peer mate(game.server, "叶小满");
    game.takeIn(mate);
    mate.script("CFM_C2S_ENTER");
    for (const char* counts : {"12", "20"}) {  // two alone, then one team of both
        game.ask("CFM_C2S_Team");
        EXPECT_EQ(game.textOf("txtTeamCount") + game.textOf("txtPlayerCount"), counts);
        game.teamUpWith(mate);
    }
}

TEST(GuildWar, TheRevivalCountsDownToZero) {
    GuildGame game;
    game.give(server::Goods::item(90009));
    // Three pills are wanted and he has one. Each missing pill costs 2 ingots, as in the match
    // above, so the price is one pill and 4 ingots.
    game.say("CFM_S2C_ReviveCd", Value::table({{"cd", 2}, {"n", 3}}));
    game.tap("btnFH");
    EXPECT_TRUE(game.seesText("是否消耗1个复活丹和4个元宝立即复活？"));
    EXPECT_TRUE(game.waitUntil([&] { return game.textOf("txtTime") == "0 秒"; }, 3));
    game.wait(1.2);
    EXPECT_FALSE(UIManager::isShow("FactionFightDead"));

    // The countdown must follow the clock, not the number of its own ticks: of 20 seconds, 18 pass
    // at one stroke and about one more while waiting, which leaves 1.
    game.say("CFM_S2C_ReviveCd", Value::table({{"cd", 20}}));
    Clock::advance(18);  // the client was suspended
    game.wait(1.2);
    EXPECT_EQ(game.textOf("txtTime"), "1 秒");
}

TEST(GuildWar, ReadsHealthAndBuffs) {
    // Life is shown in percent of 54: 1 of 1000 is rounded up to 1, so a unit barely alive doesn't
    // look fallen, 7 of 100 gives 7, and a guard without a maximum counts as whole. Equal buffs
    // form one group with the shortest time left, here 50 out of 90 and 50. The six of 30156 are
    // shown as 4 and, having no time, with 0.
    GuildWar::SetFightData(*parseJson(R"({"31": {"40": [{"50": 1, "54": 1000}, {"50": 7, "54": 100}, {"50": 5}],
        "42": {"50": 0}, "20": [{"150": 7, "152": 90}, {"150": 7, "152": 50}]}})"));
    Value lions = Value::list();
    for (int i = 0; i < 6; ++i) lions.append(Value::table({{"150", 30156}}));
    GuildWar::SetBuffData(Value::table({{"camp", "31"}, {"buff", lions}}));
    const GuildWar::FactionFightCamp& camp = GuildWar::camps()[1];
    EXPECT_THAT(camp.guards, ElementsAre(1, 7, 100));
    EXPECT_EQ(camp.commander, 0);
    EXPECT_THAT(camp.buffGroups(), ElementsAre(testing::FieldsAre(30156, 4, 0), testing::FieldsAre(7, 2, 50)));
}

TEST(GuildWar, OrdersTheScheduleAndBeginsWithTheComingDay) {
    // The schedule runs across the turn of the year, so 12_30_1 has to come before 1_3_1 although
    // 12 is the larger number; within one day the last part decides. The index moves on to 1_3_1
    // once data for that day arrives.
    GuildLeague::SetData(*parseJson(R"({"1_3_2": {}, "1_3_1": {}, "12_30_1": {"250": 1}, "12_2_1": {"250": 1}})"));
    std::vector<std::string> keys;
    for (const auto& day : GuildLeague::days()) keys.push_back(day.key);
    EXPECT_THAT(keys, ElementsAre("12_2_1", "12_30_1", "1_3_1", "1_3_2"));
    EXPECT_EQ(GuildLeague::GetMyIndex(), 1);
    GuildLeague::SetDateData(*parseJson(R"({"1_3_1": {"251": []}})"));
    EXPECT_EQ(GuildLeague::GetMyIndex(), 2);
}

}  // namespace
}  // namespace vuro
