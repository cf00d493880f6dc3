/*
 * Drives the camp war from its page to its prize: setting a line-up, queueing, fighting, and the
 * end of the war, which may find the player on the page, in a fight or gone. Most steps go through
 * the client's buttons, and the outcome is compared with the squad, coins and counts that the
 * server holds. Time is the shared thread: the tests jump to the end of the war's current run or
 * past a wait, and the page has to catch up. The last tests leave the page aside and check the
 * server's refusals and what formations do to a fighter's attributes.
 */
#include "features/campwar/CampWar.h"

#include "ContestGame.h"
#include "base/Json.h"
#include "config/combat/fight/ZhenfaConf.h"
#include "core/constants/Activities.h"
#include "core/constants/Battle.h"
#include "features/battle/commands/CommandState.h"
#include "features/home/Home.h"
#include "features/lineup/CampFightList.h"
#include "features/login/LoginFlow.h"
#include "model/links/Links.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/Generals.h"
#include "server/features/activities/Calendar.h"
#include "server/features/contests/Squads.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using server::Contest;

// Opens the page through the menu of its npc. A failed assertion in here ends only this helper, so
// the calling test still runs on.
void enter(ContestGame& game) {
    game.choose(140070, "参加阵营战");
    ASSERT_TRUE(game.waitFor("matchBtn"));
    game.wait(1);
}

TEST(CampWar, ALineUpIsSetAFightWonAndTheQueueJoinedAgain) {
    ContestGame game(true);
    enter(game);
    EXPECT_EQ(game.textOf("rankTxt"), "未上榜");
    const server::Squad before = squadOf(game.role(), Contest::CampWar);

    game.tap("battleArrBtn");
    game.tap("slot1");
    game.tap("general20003");
    EXPECT_TRUE(game.hears("该助战已出战"));
    game.shot("contests/lineup");
    game.tap("slot4__PanelMask");
    game.tap("general20003");
    // The steps below need the replies to have come in, so each change is given a moment before
    // the next tap.
    game.wait(0.3);
    game.shot("contests/general");
    game.tap("fightBtn");
    game.tap("btnZhenFa");
    game.tap("formation5");  // its reply still holds the old slots
    game.wait(0.3);
    game.shot("contests/formation");
    game.tap("okBtn");
    EXPECT_EQ(game.textOf("txtZF"), "方圆阵");
    game.tap("saveBtn");
    game.wait(0.3);
    const server::Squad after = squadOf(game.role(), Contest::CampWar);
    // The general of the first slot has moved to the fourth and left his old place empty, while
    // the third is untouched. This also proves that the reply to the formation has not undone the
    // unsaved move.
    EXPECT_THAT(after.generals, testing::ElementsAre(0, 0, before.generals[2], before.generals[0]));
    EXPECT_EQ(after.formation, 5);

    game.tap("matchBtn");
    ASSERT_TRUE(game.hears("取消匹配"));
    // While the player is queued the line-up is locked, so the page only answers with a notice.
    game.tap("battleArrBtn");
    EXPECT_TRUE(game.hears("正在匹配中，无法调整阵容"));
    game.shot("contests/camp");
    ASSERT_TRUE(game.waitFor("btnZhen7", 15));
    game.tap("btnZhen7");
    EXPECT_TRUE(game.hears("1级方圆阵"));
    game.shot("contests/formationInFight");
    game.fight();
    ASSERT_TRUE(game.waitFor("bgImg"));
    game.shot("contests/campResult");
    // The offer of another match runs out within these five seconds, and the page must fall back
    // to idle instead of queueing by itself.
    game.wait(5);
    EXPECT_EQ(CampWar::getInstance().state, CampWar::kIdle) << "nobody asked for another match";
    EXPECT_TRUE(game.isTold("再战一场"));
    game.tap("matchBtn");
    EXPECT_TRUE(game.hears("取消匹配", 5));
    // Wins come before fights: one of one here, and 1/2 after the defeat below.
    EXPECT_EQ(game.textOf("winTxt"), "1/1");
    EXPECT_EQ(server::timesDone(game.role(), Activities::kCampWar), 1);
    EXPECT_EQ(server::livenessOf(game.role()), 10);

    game.fight(false);
    game.tap("bgImg");
    game.wait(0.5);
    EXPECT_EQ(game.textOf("winTxt"), "1/2");
    EXPECT_EQ(CampWar::getInstance().state, CampWar::kIdle);
    // Both rows carry the player's name but only the first his charid, so rank 6 has to be shown
    // and not the 7 of the other row. The "key" table tells at which position of a row each value
    // lies.
    const auto row = [&](int rank, int64_t charid) { return Value::list({rank, game.role().name, charid}); };
    game.say("s2c_cw_rank", Value::table({{"key", Value::table({{"rank", 0}, {"name", 1}, {"charid", 2}})},
                                          {"rank1", Value::list({row(6, game.role().charid), row(7, 0)})}}));
    EXPECT_EQ(game.textOf("rankTxt"), "6") << "others have won meanwhile";

    const int64_t coins = game.role().coinsOf(g_COINS_GMONEY);
    // Jumps to one second after the end of the war's run, whatever time the fights above have
    // taken.
    game.suspend(double(server::activityRun(game.server, Activities::kCampWar).end) - Clock::wall() + 1);
    EXPECT_TRUE(game.waitFor("okBtn"));
    EXPECT_THAT(game.textOf("prizeTxt"), testing::HasSubstr("金币"));
    EXPECT_FALSE(game.sees("matchBtn"));
    EXPECT_GT(game.role().coinsOf(g_COINS_GMONEY), coins);
}

TEST(CampWar, ALineUpThatIsSavedOnASlowLineIsTheOneThatIsShownNext) {
    ContestGame game(true);
    enter(game);
    const auto open = [&] { game.tap("battleArrBtn"), game.wait(0.6); };
    const auto close = [&] { game.tap("saveBtn"), game.wait(0.6); };
    // One round passes at full speed before the line is slowed.
    open(), close();
    game.setSlow(true);
    open();
    game.tap("slot1"), game.tap("slot1__btnDel");
    close();
    // Reopened while the line is still slow, the page must show the line-up just saved and not an
    // older one. The slot freed shows as index 1, since the list counts from one and the server's
    // array from zero.
    open();
    game.setSlow(false);
    game.wait(0.6);
    EXPECT_EQ(squadOf(game.role(), Contest::CampWar).generals[0], 0);
    EXPECT_EQ(CampFightList::getInstance().getStarIndex(), 1) << "the first slot is free";
}

TEST(CampWar, WhoFightsOrHasLeftAtItsEndMissesNothing) {
    ContestGame game;
    const auto endWar = [&] {
        game.suspend(double(server::activityRun(game.server, Activities::kCampWar).end) - Clock::wall() + 1);
    };
    enter(game);
    game.tap("matchBtn");
    ASSERT_TRUE(game.waitUntil(Fights::isShown, 15));
    // The war ends during the fight, so the prize has to wait: its button may appear only once the
    // fight is over.
    endWar();
    EXPECT_FALSE(game.sees("okBtn"));
    const int64_t money = game.role().coinsOf(g_COINS_MONEY);
    game.fight();
    EXPECT_TRUE(game.isTold("这场战斗不计分，获得24000银两"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_MONEY), money + 24'000);
    ASSERT_TRUE(game.waitFor("okBtn"));
    // A late result must not bring back the offer of another match when the war is already over.
    game.say("s2cCampWarResult", Value::table({{"status", 1}}));  // of the fight that has decided it
    game.wait(5);
    EXPECT_FALSE(game.isTold("再战一场"));
    game.tap("okBtn");
    game.suspend(120);
    game.wait(1);
    EXPECT_EQ(game.textOf("winTxt"), "0/0") << "the next war has begun";
    game.tap("matchBtn");
    const int64_t before = game.role().coinsOf(g_COINS_MONEY);
    game.fight();
    EXPECT_GE(game.role().coinsOf(g_COINS_MONEY), before + 24'000) << "it is of another day";
    // Taken while the player is still in the world, because the role is read after his removal.
    // The prize of someone who has left must wait in his saved states.
    server::Role& role = game.role();
    game.server.world.remove(game.player());
    endWar();
    EXPECT_THAT(toJson(role.states.saved()), testing::HasSubstr("阵营战奖励"));
}

TEST(CampWar, ItsClockSurvivesSleepAndAnotherDateAndAnIdlePlayerIsQueued) {
    ContestGame game;
    enter(game);
    // Reads the last five characters as minutes and seconds; stoi stops at the colon, so "12:34"
    // gives 12 * 60 + 34 = 754.
    const auto secondsLeft = [&] {
        const std::string text = game.textOf("leftTimeTxt");
        return std::stoi(text.substr(text.size() - 5)) * 60 + std::stoi(text.substr(text.size() - 2));
    };
    const int start = secondsLeft();
    const size_t asked = game.sent("cw_rank");
    game.suspend(12), game.suspend(12), game.suspend(12);
    // Three sleeps of 12 seconds, each with a wait of 1.1, make 39.3.
    EXPECT_NEAR(secondsLeft(), start - 39, 1);
    EXPECT_GT(game.sent("cw_rank"), asked);

    const double wall = Clock::wall();
    // The wall clock goes back ten minutes, yet only the two seconds waited may be missing from
    // the countdown. It is set right again afterwards, with those two seconds added.
    Clock::setWall(wall - 600);
    game.wait(2);
    EXPECT_NEAR(secondsLeft(), start - 41, 1);
    Clock::setWall(wall + 2);

    EXPECT_EQ(game.sent("cw_join"), 0u);
    // Nobody taps the match button: the page itself joins the queue, once, within about a minute.
    EXPECT_TRUE(game.waitUntil([&] { return game.sent("cw_join") == 1; }, 61));
}

TEST(CampWar, ItsPageOpensAfterALoginOnTheField) {
    // A plain OnlineGame, because ContestGame enters the world in its constructor and the role has
    // to stand on the field before that.
    OnlineGame game;
    lateInTheEvening();
    game.server.options.startLevel = 50;
    Peer before(game.server, "程远山");
    before.enter();
    before.send(C2S_QUIT);
    // The quit must be dealt with before the place is set.
    game.server.settle();
    before.role().place = server::entranceOf(server::kCampWarMap).value();
    game.enterWorld();
    game.wait(2);
    EXPECT_TRUE(game.sees("matchBtn"));
}

TEST(CampWar, ItsPageWaitsForTheFightThatALoginFinds) {
    ContestGame game;
    enter(game);
    game.tap("matchBtn");
    // Back to the login with the match still asked for; the twelve seconds pass while the player
    // is out of the world.
    setLoginWin();
    Clock::advance(12);
    game.enterWorld();
    ASSERT_TRUE(game.waitUntil(Fights::isShown, 20));
    game.wait(2);
    EXPECT_FALSE(game.sees("matchBtn")) << "it lies over the fight";
    game.fight();
    EXPECT_TRUE(game.waitFor("matchBtn"));
}

TEST(CampWar, TheServerRefusesALineUpWithStrangersOrTwins) {
    ContestGame game;
    const server::Squad before = squadOf(game.role(), Contest::Arena);
    const int64_t own = before.generals[0];
    // Key "1" holds the pet and "2" the four slots of generals. The requests bring the same
    // general twice, a general 77 he doesn't own, and a pet 77 he doesn't own beside a valid
    // general; each is refused as a whole.
    for (const Value& request : {Value::table({{"1", 0}, {"2", Value::list({own, own, 0, 0})}}),
                                 Value::table({{"1", 0}, {"2", Value::list({77, 0, 0, 0})}}),
                                 Value::table({{"1", 77}, {"2", Value::list({own, 0, 0, 0})}})}) {
        NetSend(C2S_PKRANKING_SET_LINEUP, request);
        game.frames(2);
        EXPECT_EQ(squadOf(game.role(), Contest::Arena).generals, before.generals);
    }
}

TEST(CampWar, ItsFightsCountTheFormations) {
    constexpr int kCranesWings = 3;
    ContestGame game;
    enter(game);
    NetSendScript("c2s_spec_zhenfa", Value::table({{"type", 1}, {"id", kCranesWings}}));
    game.tap("matchBtn");
    ASSERT_TRUE(game.waitUntil(Fights::isShown, 15));
    // Ten times the restraint between the two formations, so a restraint of 10 would give 100.
    const int gain = 10 * ZhenfaConf::restraint(kCranesWings, TCombatUI::commands().ZhenData.at(OTHER_SIDE).id);
    const auto& fighters = server::fightOf(game.player())->battle().fighters;
    // The party is built afresh for comparison. Its members are matched by index, so they must
    // come first among the fighters and in the same order.
    for (size_t number = 0; const server::battle::Fighter& plain : partyOf(game.player(), Contest::CampWar)) {
        const server::Attributes& attributes = fighters[number++].attributes;
        for (const auto rate : {server::Attr::WLA, server::Attr::FSA})
            EXPECT_EQ(attributes[rate] - plain.attributes[rate], gain) << plain.name;
    }
}

TEST(CampWarFormations, StrengthenAndWeakenAsTheFightsTipTells) {
    // Own formation, the others' formation, expected gain. Swapping the sides of 1 and 2 or of 1
    // and 6 flips the sign, but 0 is not mirrored: {1, 0} gains 50 while {0, 3} loses nothing.
    const std::tuple<int, int, int> cases[] = {{1, 2, 100}, {2, 1, -100}, {1, 6, 50}, {6, 1, -50},
                                               {1, 0, 50},  {3, 3, 0},    {0, 3, 0}};
    for (const auto& [own, others, gain] : cases) {
        std::vector<server::battle::Fighter> party(2);
        server::restrain(party, own, others);
        for (auto& fighter : party) {
            for (const auto rate : {server::Attr::WLA, server::Attr::FSA})
                EXPECT_EQ(fighter.attributes[rate], gain) << own << " against " << others;
        }
    }
}

}  // namespace
}  // namespace vuro
