// Fights against the local server, commanded by taps.
#include "features/battle/Fights.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/peerless/PeerlessGauge.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using server::battle::Fight;
using server::battle::Fighter;
using server::battle::Kind;
using testing::Contains;
using testing::ElementsAre;
using Sent = std::vector<int64_t>;  // the code and the parameters that a command has

// These numbers also stand in widget names written out in the tests, such as "skill1001",
// "skill1102" and "item301", so a changed constant needs those strings changed too.
constexpr int kStrike = 1001, kShield = 1102, kPotion = 301, kBoar = 10001, kWolf = 10002;

// A test calls start(), taps commands for the fighters, reads them back with sent() and moves on
// with awaitRound(). The role and the pet are commanded one after the other, so the order of the
// taps decides whose command each one is.
class Commands : public testing::Test {
protected:
    explicit Commands(int level = 1) {
        game.server.options.startLevel = level;
        game.enterWorld();
    }

    server::Player& me() { return game.server.player(); }

    // Nobody falls, so that a test has as many rounds as it needs.
    static std::vector<Fighter> hardy(std::vector<Fighter> side) {
        for (Fighter& one : side) {
            // Maximum and current values get the same number, so fighters begin unhurt; the duel
            // test counts on that when it waits for curhp to drop below maxhp.
            for (const auto attribute : {server::Attr::MHP, server::Attr::HP, server::Attr::MJN, server::Attr::JN})
                one.attributes[attribute] = 90000;
        }
        return side;
    }
    // The change runs after the default skills are set and before the fight starts, so it can
    // replace them, add to them or shrink the party.
    void start(const std::function<void(std::vector<Fighter>&)>& change = [](auto&) {}) {
        std::vector<Fighter> party = hardy(server::partyOf(me()));
        party[0].skills = {{100}, {kStrike}, {kShield}};
        for (Fighter& one : party) {
            if (one.kind == Kind::Pet) one.skills = {{100}, {80400}};
        }
        // indexOf() passes over fighters that don't stand, so the second member is set to Standing
        // to be found from the first round.
        if (party.size() > 1) party[1].state = server::battle::State::Standing;
        change(party);
        // The fixed seed keeps the course of the fight repeatable from run to run.
        fight = startFight(game.server,
                           {.sides = {party, hardy({server::monster(kBoar), server::monster(kWolf)})}, .seed = 3});
        awaitRound(1);
    }
    // The round must match exactly: waiting for one that has already passed times out. Where
    // rounds advance by themselves, callers therefore count from Fights::round().
    void awaitRound(int round) {
        ASSERT_TRUE(game.waitUntil([&] { return Fights::round() == round; }, 25));
        game.wait(0.7);
    }
    // Asks the server's battle rather than the client, and returns the first standing fighter of
    // that kind. A called-up pet may have another index, so look it up again after a change.
    int indexOf(Kind kind) const {
        for (const Fighter& one : fight->battle().fighters) {
            if (one.kind == kind && one.stands()) return one.index;
        }
        throw std::runtime_error("no such fighter stands");
    }
    static Vec2 chestOf(int index) { return TFighter::Get(index)->GetXY() + Vec2{0, 40}; }
    void pick(Kind kind) {
        const int index = indexOf(kind);
        game.touch(chestOf(index));
        // A touch may open a choice instead of hitting the fighter directly; its entry carries the
        // index, for example "choose5" for fighter 5, and is tapped only if it shows.
        if (game.sees(valueToString("choose", index))) game.tap(valueToString("choose", index));
    }
    // Returns the commands received since the last call, in order of arrival, after a few frames
    // that let them reach the server.
    std::vector<Sent> sent() {
        game.frames(4);
        std::vector<Sent> commands;
        for (const Value& command : game.server.received(C2S_FIGHTCMD)) {
            Sent& numbers = commands.emplace_back();
            for (const char* field : {"fighter_index", "cmd_code", "p1", "p2", "p3"}) {
                // Absent fields are skipped, not filled in, so a list's length depends on the
                // command: a defence gives two numbers, an attack five with -1 for unused
                // parameters.
                if (command.has(field)) numbers.push_back(command[field].toInt64());
            }
        }
        // Without this the next call would report these commands again.
        game.server.requests.clear();
        EXPECT_FALSE(game.seesText("无法使用该操作"));
        return commands;
    }

    OnlineGame game{{.draw = true}};
    std::shared_ptr<Fight> fight;
};

TEST_F(Commands, RoleAndPetAttackCastProtectAndDefend) {
    grantPet(me(), 201);
    start();
    const int role = indexOf(Kind::Role), pet = indexOf(Kind::Pet), foe = indexOf(Kind::Monster);
    game.shot("commands_role");
    // Opening the skills and closing them without a choice must leave the plain attack in place,
    // so the touch on the monster sends E_ATTACK.
    game.tap("cmd4");
    game.tap("btnClose");
    pick(Kind::Monster);
    game.shot("commands_pet");
    game.tap("cmd2");
    EXPECT_THAT(sent(), ElementsAre(Sent{role, E_ATTACK, foe, -1, -1}, Sent{pet, E_DEFENCE}));
    EXPECT_TRUE(game.sees("btnWaitAuto"));

    awaitRound(2);
    game.tap("cmd4");
    const Vec2 cell = Hands::findOnScreen("skill1001")->worldBox().center();
    // A drag that ends where it began holds the finger on the cell, which shows the skill's tip
    // instead of choosing it.
    game.drag(cell, cell, 30);
    EXPECT_TRUE(game.seesText("等级:1"));
    game.shot("commands_skill_tip");
    game.tap("skill1102");
    game.shot("commands_aiming");
    // The shield refuses a monster but stays chosen, so the pet can be picked straight afterwards.
    pick(Kind::Monster);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("不能选择该目标"); }, 2));
    pick(Kind::Pet);
    game.tap("cmd4");
    game.tap("skill80400");
    pick(Kind::Monster);
    EXPECT_THAT(sent(), ElementsAre(Sent{role, E_SPELL, kShield, pet, -1}, Sent{pet, E_SPELL, 80400, foe, -1}));

    awaitRound(3);
    EXPECT_EQ(game.textOf("lastSkill__txtName"), "舍身护友");
    game.tap("cmd1");
    EXPECT_EQ(game.textOf("seltips"), "选择【普通攻击】目标");
    game.tap("btnCancelCommand");
    // The shortcut holds the skill from the round before and goes straight to aiming. Only the
    // role has been commanded by then, hence a single entry in sent().
    game.tap("lastSkill__icon");
    pick(Kind::Pet);
    EXPECT_THAT(sent(), ElementsAre(Sent{role, E_SPELL, kShield, pet, -1}));
}

TEST_F(Commands, AnItemIsUsedAPetCalledAndAMonsterCaught) {
    grant(me(), server::Goods::item(kPotion, 2));
    grantPet(me(), 201);
    // The oid is kept because E_CALLUP names the pet by it, not by 202.
    const int64_t benched = grantPet(me(), 202)->oid;
    start();
    const int role = indexOf(Kind::Role);
    game.tap("cmd5");
    game.shot("commands_items");
    game.tap("item301");
    pick(Kind::Role);
    game.tap("cmd2");
    // Only the first command is compared, as the second is the pet's defence. The last parameter
    // merely has to be positive.
    EXPECT_THAT(sent().at(0), ElementsAre(role, E_USEITEM, role, kPotion, testing::Gt(0)));

    awaitRound(2);
    game.tap("cmd6");
    game.shot("commands_pets");
    EXPECT_FALSE(game.sees("pet201"));
    game.tap("pet202");
    game.tap("cmd2");
    EXPECT_EQ(sent().at(0), (Sent{role, E_CALLUP, benched}));

    awaitRound(3);
    // The client must now point to the pet that the server has standing, which is the one just
    // called.
    EXPECT_EQ(combat().PetIndex, indexOf(Kind::Pet));
    game.tap("cmd3");
    pick(Kind::Pet);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("该目标不能被捕捉"); }, 2));
    pick(Kind::Monster);
    EXPECT_THAT(sent(), ElementsAre(Sent{role, E_CATCH, indexOf(Kind::Monster), -1, -1}));
}

TEST_F(Commands, AutoFightRepeatsTheChosenActionUntilItIsCancelled) {
    start();
    game.tap("cmd10");
    // No pet was granted here, so its action can only bring up the message.
    game.tap("btnPetAction");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("你没有出战的召唤兽"); }, 4));
    awaitRound(Fights::round() + 1);
    game.tap("btnRoleAction");
    game.tap("skill1001");
    EXPECT_TRUE(game.waitUntil([] { return TCombatUI::commands().skill_id == kStrike; }));
    game.shot("commands_auto");
    game.tap("btnCancelAuto");
    EXPECT_TRUE(game.waitFor("cmd1", 25));
}

class VeteransCommands : public Commands {
protected:
    VeteransCommands() : Commands(40) {}

    // Gathers the role's attacks from the last round; steps holding another kind of deed give a
    // null pointer and are skipped.
    std::vector<int> skillsUsed() const {
        std::vector<int> used;
        for (const auto& step : fight->lastRound().steps) {
            const auto* attack = std::get_if<server::battle::Attack>(&step.deed);
            if (attack && attack->attacker == indexOf(Kind::Role)) used.push_back(attack->skill);
        }
        return used;
    }
};

TEST_F(VeteransCommands, AutoFightUsesTheChosenSkillsInTurn) {
    constexpr int kSweep = 1002;
    start([](std::vector<Fighter>& party) {
        party.resize(1);
        party[0].skills = {{100}, {kStrike}, {kSweep}};
    });
    game.tap("cmd10");
    game.tap("btnAutoSetUp");
    for (const int skill : {kStrike, kSweep}) {
        game.tap(valueToString("auto", skill));
        game.wait(0.5);
    }
    game.shot("commands_auto_skills");
    game.tap("btnClose");
    // Two rounds on, the last round is one commanded after the choice: chosen in round 3, round 5
    // is awaited and round 4 examined.
    awaitRound(Fights::round() + 2);
    const std::vector<int> before = skillsUsed();
    awaitRound(Fights::round() + 1);
    EXPECT_THAT(before, testing::SizeIs(1));
    // Either skill may come first, so the expectation follows what was seen: after 1001 comes
    // 1002, and the other way round.
    EXPECT_THAT(skillsUsed(), ElementsAre(before == std::vector{kStrike} ? kSweep : kStrike));

    game.tap("btnRoleAction");  // leads back to the choice
    game.tap("btnClear");
    game.wait(0.5);
    game.tap("btnClose");
    awaitRound(Fights::round() + 2);
    EXPECT_THAT(skillsUsed(), testing::Not(Contains(kSweep)));
}

TEST_F(Commands, BothWaysOutLeadBackToTheMap) {
    start();
    // An escape may fail and cost a round, so it is tried up to ten times, for rounds 2 to 11.
    // Each pass waits for the end of the fight or for the button in the next round.
    for (int round = 2; Fights::isShown() && round < 12; ++round) {
        game.tap("cmd8");
        ASSERT_TRUE(
            game.waitUntil([&] { return !Fights::isShown() || (Fights::round() == round && game.sees("cmd8")); }, 25));
    }
    ASSERT_FALSE(Fights::isShown());
    EXPECT_FALSE(game.sees("CombatUI") || game.sees("btnShow"));

    start();
    game.tap("run");
    EXPECT_TRUE(game.seesText("战斗结果将会判断为失败处理，是否逃跑？"));
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }));
}

TEST_F(Commands, APeerlessSkillIsChosenPaidAndPlayed) {
    grantPet(me(), 101);
    start([](std::vector<Fighter>& party) { party.at(1).skills.push_back({10102}); });
    // Role and pet defend, up to four rounds long, until the introduction appears.
    for (int round = 2; !game.sees("skDesc") && round < 6; ++round) {
        game.tap("cmd2");
        game.tap("cmd2");
        awaitRound(round);
    }
    game.shot("commands_peerless_introduced");
    game.touch({300, 300});  // ends the introduction of the new pet
    game.wait(0.6);
    // Energy is read before the choice because choosing already takes 3 of it: from 5 the counter
    // would go to "2/10".
    const int pet = indexOf(Kind::Pet), energy = fight->battle().energy[0], place = TFighter::Get(pet)->loc;
    game.touch(chestOf(indexOf(Kind::Monster)));
    // The icon's number tells its state: at place 4 it is "icon1004" before the choice and
    // "icon2004" after it.
    game.tap(valueToString("icon", 1000 + place));
    game.wait(0.4);
    game.tap("shapebg__fight");
    game.wait(1);
    EXPECT_THAT(fight->battle().peerless, ElementsAre(pet));
    // The peerless skill doesn't use up the role's command, so both fighters still have to be
    // commanded before the round plays.
    EXPECT_FALSE(fight->battle().commands.contains(indexOf(Kind::Role)));
    EXPECT_EQ(game.textOf("mews__count"), valueToString(energy - 3, "/10"));
    EXPECT_TRUE(game.sees(valueToString("icon", 2000 + place)));
    game.shot("commands_peerless_chosen");
    game.tap("cmd2");
    game.tap("cmd2");
    EXPECT_TRUE(game.waitFor("skillBanner", 20));
    game.wait(0.4);
    game.shot("commands_peerless_played");
}

TEST_F(Commands, ADuelIsFoughtByTapsAndAnotherWatched) {
    Peer rival(game.server, "方采薇"), third(game.server, "路人甲");
    rival.enter();
    third.enter();
    const auto duel = [&](server::Player& one, server::Player& other) {
        fight = startFight(game.server,
                           {.sides = {hardy(partyOf(one)), hardy(partyOf(other))}, .type = g_FIGHT_SUBTYPE_QIECHUO});
    };
    const auto playerOf = [&](Peer& peer) -> server::Player& { return *me().server.world.find(peer.role().charid); };
    duel(me(), playerOf(rival));
    third.script("c2s_fight_view", Value::table({{"cid", me().role.charid}}));
    awaitRound(1);
    // With one fighter on each side the rival has index 2, which the checks below use as well.
    game.touch(chestOf(2));
    EXPECT_TRUE(game.waitFor("btnWaitAuto"));
    // My command alone doesn't end the phase; the round is played once the rival's arrives.
    EXPECT_EQ(fight->phase(), Fight::Phase::Commanding);
    rival.send(C2S_FIGHTCMD, Value::table({{"fighter_index", 2}, {"cmd_code", E_DEFENCE}}));
    EXPECT_TRUE(game.waitUntil([] { return TFighter::Get(2)->curhp < TFighter::Get(2)->maxhp; }));
    EXPECT_EQ(third.received(S2C_FIGHT_RESULT).size(), 1);
    fight->quit(me());
    // The rival has to be out of the first duel on the server too, since the next one starts with
    // the same player.
    ASSERT_TRUE(game.waitUntil([&] { return !Fights::isShown() && !isFighting(playerOf(rival)); }, 40));
    BasePage::CloseAll();

    duel(playerOf(rival), playerOf(third));
    watchFight(me(), playerOf(rival));
    awaitRound(1);
    game.shot("commands_watching");
    // A watcher gets no command buttons, only the one for leaving.
    EXPECT_FALSE(game.sees("cmd1"));
    game.tap("btnLeaveView");
    EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }));
}

}  // namespace
}  // namespace vuro
