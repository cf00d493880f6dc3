#include <gmock/gmock.h>

#include "config/combat/MonsterEntryConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "config/items/ItemsConf.h"
#include "server/features/battle/Fight.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/Wire.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/battle/rules/Tactics.h"
#include "server/features/contests/Contests.h"
#include "support/Peer.h"

namespace vuro::server::battle {
namespace {

using enum Attr;
using What = Command::What;
using testing::ElementsAre;

constexpr int kPoison = 10010, kHeld = 51010;

// Never dodges, never strikes critically, and outlasts a test.
Fighter dummy(int speed, std::vector<Skill> skills = {}, Kind kind = Kind::Monster) {
    Fighter fighter{.kind = kind, .level = 30, .attributes = attributesAt(30, 0), .skills = std::move(skills)};
    fighter.attributes[HP] = fighter.attributes[MHP] = 10'000;
    fighter.attributes[LQ] = speed;
    fighter.attributes[SB] = 0;
    fighter.attributes[ZK] = 1000;
    return fighter;
}

// Who isn't told otherwise defends.
RoundLog play(Battle& battle, std::map<int, Command> commands) {
    battle.beginRound();
    for (const Fighter& fighter : battle.fighters) commands.try_emplace(fighter.index, Command{What::Defend});
    battle.commands = std::move(commands);
    return battle.playRound();
}

template <class Deed>
std::vector<Deed> deedsOf(const RoundLog& log) {
    std::vector<Deed> deeds;
    for (const Step& step : log.steps) {
        if (const Deed* deed = std::get_if<Deed>(&step.deed)) deeds.push_back(*deed);
    }
    return deeds;
}

TEST(BattleRules, TheFasterActsFirstAndDefendingHalvesABlow) {
    Battle battle({{{dummy(10), dummy(200)}, {dummy(100), dummy(1)}}}, 1, 30);
    std::vector<int> order;
    for (const Attack& attack :
         deedsOf<Attack>(play(battle, {{1, {.target = 4}}, {2, {.target = 3}}, {3, {.target = 1}}})))
        order.push_back(attack.attacker);
    EXPECT_THAT(order, ElementsAre(2, 3, 1));
    EXPECT_NEAR(battle.find(3)->taken, 117, 10);  // attack 156 against defence 156
    EXPECT_NEAR(battle.find(4)->taken, 58, 5);
}

TEST(BattleRules, ASkillThatCannotBePaidBecomesANormalAttack) {
    Fighter caster = dummy(100, {{2201, 4}});
    caster.attributes[JN] = 23;
    Battle battle({{{caster}, {dummy(1)}}}, 1, 30);
    EXPECT_EQ(deedsOf<Attack>(play(battle, {{1, {.id = 2201}}})).at(0).manaPaid, 14);

    const RoundLog log = play(battle, {{1, {.id = 2201}}});
    EXPECT_EQ(deedsOf<Hindrance>(log).at(0).why, Hindrance::Why::NoMana);
    EXPECT_EQ(deedsOf<Attack>(log).at(0).skill, kMeleeAttack);
    EXPECT_EQ(battle.find(1)->mana(), 9);
}

TEST(BattleRules, TheBestAttackIsChosenByWhoStandsWhenItsTurnComes) {
    constexpr int kOnOne = 70001, kOnThree = 70002;
    Fighter weak = dummy(1), caster = dummy(50, {{kOnOne, 7}, {kOnThree, 7}});
    weak.attributes[HP] = 1;
    Battle battle({{{dummy(100), caster}, {dummy(1), dummy(1), weak}}}, 1, 30);
    EXPECT_EQ(deedsOf<Attack>(play(battle, {{2, {What::CastBest}}})).at(0).skill, kOnThree);
    battle.find(5)->attributes[HP] = 1;
    battle.find(4)->state = State::Left;
    EXPECT_EQ(deedsOf<Attack>(play(battle, {{1, {.target = 5}}, {2, {What::CastBest}}})).at(1).skill, kOnOne);
}

TEST(BattleRules, WhoFindsOnlyLurkingFoesWaitsWithoutAWord) {
    Fighter seen = dummy(1);
    seen.attributes[HP] = 1;
    Battle battle({{{dummy(100), dummy(50)}, {seen, dummy(1, {{80040}})}}}, 1, 30);
    const RoundLog log = play(battle, {{1, {.target = 3}}, {2, {.target = 3}}});
    EXPECT_EQ(deedsOf<Attack>(log).size(), 1u);
    EXPECT_EQ(deedsOf<Hindrance>(log).size(), 0u);
    EXPECT_EQ(deedsOf<Attack>(play(battle, {{2, {.target = 3}}})).at(0).targets, std::vector{4});
}

TEST(BattleRules, StatusesActForTheirRoundsAndNoLonger) {
    Battle battle({{{dummy(100, {{1001}})}, {dummy(1)}}}, 1, 30);
    play(battle, {{1, {.id = 1001}}});
    const int64_t afterTheBite = battle.find(2)->life();
    battle.find(2)->statuses.push_back({.id = kHeld, .addedIn = 1, .rounds = 2});

    EXPECT_EQ(deedsOf<Hindrance>(play(battle, {{2, {}}})).at(0).why, Hindrance::Why::Sealed);
    EXPECT_EQ(deedsOf<Attack>(play(battle, {{2, {}}})).size(), 1u);
    EXPECT_EQ(battle.find(2)->life(), afterTheBite - 500);
    EXPECT_EQ(battle.find(2)->status(kPoison), nullptr);
}

TEST(BattleRules, PoisonTakesNoMoreFromAFoeOfManyLives) {
    Fighter giant = dummy(1);
    giant.lives = 50;
    giant.statuses.push_back({.id = kPoison, .addedIn = 1, .rounds = 2, .amount = 5});
    Battle battle({{{dummy(100)}, {giant}}}, 1, 30);
    play(battle, {});
    EXPECT_EQ(battle.find(2)->taken, 10);
}

TEST(BattleRules, AHighHitRateMakesPhysicalBlowsCritical) {
    constexpr int kSpell = 2204;
    Fighter sure = dummy(100, {{kSpell}});
    sure.attributes[MZ] = 100'000;
    const auto isCritical = [&](int skill) {
        Battle battle({{{sure}, {dummy(1)}}}, 1, 30);
        return play(battle, {{1, {.id = skill}}, {2, {}}}).steps.at(0).hurts.at(0).changes.at(0).tag ==
               Change::Tag::Critical;
    };
    EXPECT_TRUE(isCritical(0));
    EXPECT_FALSE(isCritical(kSpell));
}

TEST(BattleRules, AnyBlowAtOneLeapsToAnotherWhoIsChargedToo) {
    constexpr int kCharged = 22020;
    for (const int skill : {kMeleeAttack, kRangedAttack}) {
        Battle battle({{{dummy(100, {{skill}})}, {dummy(1), dummy(1)}}}, 1, 30);
        for (const int foe : {2, 3})
            battle.find(foe)->statuses.push_back({.id = kCharged, .addedIn = 1, .rounds = 3, .amount = 50});
        play(battle, {{1, {.target = 2, .id = skill}}});
        EXPECT_LT(battle.find(3)->life(), battle.find(3)->maxLife()) << skill;
    }
}

TEST(BattleRules, AGuardianTakesTheBlowAndAFallenRoleCanBeRevived) {
    Fighter frail = dummy(1, {}, Kind::Role);
    frail.attributes[HP] = 1;
    Battle battle({{{frail, dummy(100, {{1102}, {4004}})}, {dummy(50, {{5203}})}}}, 1, 30);
    play(battle, {{2, {What::Cast, 1, 1102}}, {3, {What::Cast, 1}}});
    EXPECT_EQ(battle.find(1)->life(), 1);
    EXPECT_GT(battle.find(2)->taken, 0);

    play(battle, {{3, {What::Cast, 1, 5203}}});
    EXPECT_EQ(battle.find(1)->state, State::Lying) << "a spell passes the guardian";
    EXPECT_TRUE(battle.find(1)->statuses.empty());
    play(battle, {{2, {What::Cast, 1, 4004}}});
    EXPECT_EQ(battle.find(1)->life(), 2100);
}

TEST(BattleRules, StarGeneralsTurnToWhomTheirSideHasMarked) {
    Fighter weak = dummy(1);
    weak.attributes[HP] = 5000;  // whom they would choose by themselves
    Battle battle({{{dummy(90), dummy(100, {}, Kind::General)}, {weak, dummy(1), dummy(1)}}}, 1, 30);
    for (const int marked : {4, 5}) {
        battle.marked[0] = marked;
        EXPECT_EQ(deedsOf<Attack>(play(battle, {{2, {}}})).at(0).targets, std::vector{marked});
    }
    battle.find(5)->state = State::Left;
    EXPECT_NE(deedsOf<Attack>(play(battle, {{2, {}}})).at(0).targets, std::vector{5});

    constexpr int kPunches = 10202;
    for (const int marked : {2, 3}) {
        Battle other({{{dummy(90, {{kPunches}})}, {dummy(1), dummy(1)}}}, 1, 30);
        other.marked[0] = marked;
        other.beginRound();
        other.energy[0] = kMostEnergy;
        ASSERT_TRUE(other.choosePeerless(1));
        EXPECT_EQ(deedsOf<Attack>(other.playRound()).at(0).targets, std::vector{marked}) << "a peerless skill, too";
    }
}

TEST(BattleRules, CatchingNamesItsObstacle) {
    using enum Catch::Result;
    const std::tuple<Fighter, int, int, Catch::Result> cases[] = {
        {monster(10006), 50, 1, Forbidden},
        {monster(10015), 29, 1, CannotCarry},
        {monster(10001, 16), 10, 1, LevelTooLow},
        {monster(10001), 10, 0, NoRoom},
    };
    for (const auto& [prey, level, room, result] : cases) {
        Fighter role = dummy(1000, {}, Kind::Role);
        role.level = level, role.petRoom = room;
        Battle battle({{{role}, {prey}}}, 1, 30);
        EXPECT_EQ(deedsOf<Catch>(play(battle, {{1, {What::Catch, 2}}})).at(0).result, result);
        EXPECT_TRUE(battle.find(2)->stands());
    }
}

TEST(BattleRules, TheSeedAloneDecidesAndTheChallengedWinsWhenTheRoundsRunOut) {
    const auto course = [](uint64_t seed) {
        Battle battle({{{monster(10019, 60), monster(10018, 60)}, {monster(10020), monster(10017, 60)}}}, seed, 3);
        Value rounds;
        while (!battle.isOver()) battle.beginRound(), rounds.append(stepTable(battle.playRound().steps));
        EXPECT_EQ(battle.round, 3);
        EXPECT_EQ(battle.winner(), 1);
        return rounds;
    };
    EXPECT_EQ(course(5), course(5));
    EXPECT_NE(course(5), course(6));
}

TEST(BattleRules, AgreeWithTheTables) {
    for (const StatusRow& status : StatusConf::data()) EXPECT_NO_THROW(statusRule(status.id)) << status.id;
    for (const SkillRow& row : SkillsConf::data()) {
        if (row.mtype == 2 || row.id == kUseItem) continue;
        const SkillRule rule = ruleOf(row.id);
        EXPECT_EQ(rule.helps(), row.target.entry(2) == 2) << row.id;
        EXPECT_EQ(rule.deed == Deed::Revive, row.target.entry(5) == 9) << row.id;
        EXPECT_TRUE(rule.status == 0 || StatusConf::getStatusInfo(rule.status)) << row.id;
        const auto says = [&](std::string_view words) { return row.desc.find(words) != std::string_view::npos; };
        const int named = says("所有") || says("全队") ? kEveryone : says("三名") ? 3 : says("两名") ? 2 : 1;
        EXPECT_EQ(rule.targets, named) << row.id;
    }
    for (const ItemRow& item : ItemsConf::data()) {
        const Remedy remedy = remedyOf(item.id);
        EXPECT_TRUE(item.fight.empty() || remedy.life + remedy.mana + remedy.damage > 0) << item.id;
    }
}

// Up to level 10 a role fights alone; from then on monsters grow with its party.
TEST(BattleRules, ARoleWithoutGearBeatsAnOrdinaryMonsterOfItsLevel) {
    TestServer server;
    for (const MonsterRow& row : MonsterEntryConf::data()) {
        if (row.boss || row.id < 10000) continue;
        int wins = 0, rounds = 0;
        for (int job = 1; job <= 14; ++job) {
            const Role role{.charid = 1, .job = job, .level = std::min(row.level, 10)};
            Battle battle({partyOf(server, role), {monster(row.id, role.level)}}, job, 30);
            while (!battle.isOver()) battle.beginRound(), battle.playRound();
            wins += battle.winner() == 0;
            rounds += battle.round;
        }
        EXPECT_GE(wins, 11) << row.name;
        EXPECT_THAT(rounds / 14, testing::AllOf(testing::Ge(2), testing::Le(8))) << row.name;
    }
}

TEST(BattleRules, EveryClassHasASkillThatBeatsItsFreeBlow) {
    TestServer server;
    for (const int level : {12, 30, 60}) {
        for (int job = 1; job <= 14; ++job) {
            Role role{.charid = 1, .job = job, .level = level};
            server.roleCreated(role);
            Battle battle({{{partyOf(server, role).front()}, {dummy(1)}}}, 1, 30);
            battle.beginRound();
            EXPECT_NE(bestAttack(battle, *battle.find(1)), 0) << "job " << job << ", level " << level;
        }
    }
}

TEST(BattleRules, EveryPetCanAttackWithASkill) {
    for (const PetRow& pet : PetsConf::data()) {
        const auto attacks = [](int skill) {
            const Deed deed = ruleOf(skill).deed;
            return isCastable({skill}) && (deed == Deed::Strike || deed == Deed::Spell);
        };
        EXPECT_TRUE(!pet.visible || std::ranges::any_of(pet.ActiveSkills, attacks)) << pet.name;
    }
}

TEST(BattleRules, MenAndWomenOfASchoolMeetTheSameSenior) {
    TestServer server;
    server.options.startLevel = 30;
    std::vector<std::string> foes[2];
    for (const int job : {3, 4}) {
        Peer peer(server, valueToString("弟子", job), 101, job);
        peer.enter();
        peer.script("ZYTZ_join", Value::table({{"p1", 3}}));
        Player& player = server.player(valueToString("弟子", job));
        fightSchoolChallenge(player);
        for (const Fighter& one : fightOf(player)->battle().fighters) {
            if (one.side == 1) foes[job - 3].push_back(one.name);
        }
    }
    EXPECT_EQ(foes[0], foes[1]);
    EXPECT_GT(foes[0].size(), 1u);
}

}  // namespace
}  // namespace vuro::server::battle
