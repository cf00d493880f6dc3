/*
 * Makes random fights from seeds and looks for a short list of seeds whose fights together show
 * everything the rules can bring about. setupOf recruits both sides, direct gives the commands of
 * a round, and rehearse plays a whole fight on the server's rules while the note functions record
 * what occurs as text keys. findProgramme compares these with the keys of everything(). Choices in
 * setups and commands are drawn from dice seeded by the seed, so adding, removing or reordering a
 * draw changes the fights that the seeds stand for.
 */
#include "features/battle/RandomFights.h"

#include <algorithm>

#include "config/combat/MonsterEntryConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "config/items/ItemsConf.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/battle/rules/Tactics.h"

namespace vuro::randomFights {

namespace {

using namespace server;
using namespace server::battle;

constexpr int kLevel = 40, kRounds = 4, kMostSeeds = 2000, kRoleBodies = 14;
// setupOf puts the role first on its own side, and the commands rely on finding it under this
// index. commandFor also compares it with a fighter's team.
constexpr int kRoleIndex = 1;

// The test sees a Skill made from the id alone, with its other fields at their defaults.
template <class Test>
std::vector<int> skillsThat(Test fits) {
    std::vector<int> ids;
    for (const SkillRow& row : SkillsConf::data()) {
        if (fits(Skill{row.id})) ids.push_back(row.id);
    }
    return ids;
}

struct Choices {
    std::vector<int> castable = skillsThat(isCastable), peerless = skillsThat(isPeerless),
                     normal = skillsThat(isNormalAttack);
    // Those that show.
    std::vector<int> passive = skillsThat([](const Skill& skill) {
        // A skill counts as passive if a fighter who has nothing else gains a trait or an aura
        // from it.
        const Fighter bearer{.skills = {skill}};
        return !traitsOf(bearer).empty() || !aurasOf(bearer).empty();
    });
    // Those whose outcomes need a long fight or a certain state of it.
    std::vector<int> rare = skillsThat([](const Skill& skill) {
        const Deed deed = ruleOf(skill.id).deed;
        // The comparison relies on the order of the enumerators: Cleanse and all that follow it
        // count as rare.
        return isCastable(skill) && (deed == Deed::Revive || deed >= Deed::Cleanse);
    });
    std::vector<int> remedies;

    Choices() {
        for (const ItemRow& item : ItemsConf::data()) {
            const Remedy remedy = remedyOf(item.id);
            // Items whose life, mana and damage add up to nothing are left out.
            if (item.usableInFight(0) && remedy.life + remedy.mana + remedy.damage > 0) remedies.push_back(item.id);
        }
    }
};

// Built on the first call and then shared, so the tables are searched only once.
const Choices& choices() {
    static const Choices all;
    return all;
}

class Recruiter {
public:
    // A fight has 7 to 17 recruits with three castable skills each, so it uses 21 to 51 entries in
    // a row. Starting 36 further on for each seed leads successive fights through the whole list
    // instead of leaving that to chance.
    explicit Recruiter(int seed) : dice(seed), nextSkill_(seed * 36) {}

    Fighter recruit(Kind kind, int64_t owner = 0) {
        Fighter fighter = monster(dice.pick(MonsterEntryConf::data()).id, kLevel);
        fighter.attributes = attributesAt(kLevel, 0);
        // Comes after the attributes are replaced, which would otherwise overwrite it. Starting at
        // 25 to 100 percent leaves most fighters some life to be healed.
        fighter.attributes[Attr::HP] = fighter.maxLife() * dice.between(25, 100) / 100;
        fighter.kind = kind;
        fighter.owner = owner;
        if (kind == Kind::Role) fighter.body = dice.between(1, kRoleBodies), fighter.petRoom = 1, fighter.boss = false;
        if (kind == Kind::Baby) fighter.body = dice.between(0, 1), fighter.boss = false;
        fighter.skills = {{dice.pick(choices().normal)}};
        for (int i = 0; i < 3; ++i) {
            // Castable skills are taken in turn, wrapping round at the end of the list, while
            // passive ones are drawn and may repeat.
            fighter.skills.push_back(
                {choices().castable[nextSkill_++ % choices().castable.size()], dice.between(1, 10)});
            fighter.skills.push_back({dice.pick(choices().passive)});
        }
        if (dice.chance(50)) fighter.skills.push_back({dice.pick(choices().peerless)});
        return fighter;
    }

    Dice dice;

private:
    size_t nextSkill_;
};

int anyOf(Battle& battle, Dice& dice, int side) { return dice.pick(battle.standing(side))->index; }

Command rolesCommand(Battle& battle, Dice& dice) {
    const auto benched = std::ranges::find(battle.fighters, State::Benched, &Fighter::state);
    // The chance is rolled only if someone is benched, so the bench also affects the draws that
    // follow.
    if (benched != battle.fighters.end() && dice.chance(35)) return {Command::What::CallUp, benched->index};
    return {Command::What::Catch, anyOf(battle, dice, 1)};
}

// The chances are tried in order, each only if those before it failed: the role mostly calls up or
// catches, others rarely flee, and a few defend or use an item. What remains is a skill. No value
// means that the fighter gets no command.
std::optional<Command> commandFor(Battle& battle, Dice& dice, const Fighter& fighter) {
    if (fighter.index == kRoleIndex && dice.chance(70)) return rolesCommand(battle, dice);
    if (fighter.kind != Kind::Role && dice.chance(2)) return Command{Command::What::Escape};
    if (dice.chance(4)) return Command{Command::What::Defend};
    if (dice.chance(4)) {
        const int item = dice.pick(choices().remedies);
        // Sides are 0 and 1, so 1 - side is the opponent: harmful items go there, the others to
        // the user's own side.
        return Command{Command::What::UseItem,
                       anyOf(battle, dice, remedyOf(item).damage ? 1 - fighter.side : fighter.side), item};
    }
    const Skill skill = fighter.skills.empty() ? fighter.normalAttack() : dice.pick(fighter.skills);
    // front() needs someone standing on the other side, so commands may be made only while the
    // fight isn't over. Target 0 names nobody.
    const int target = dice.chance(50) ? battle.standing(1 - fighter.side).front()->index : 0;
    // A skill that isn't castable is sent as id 0, and then only with a target or for a fighter of
    // team 1.
    if (isCastable(skill) || target > 0 || fighter.team == kRoleIndex)
        return Command{.target = target, .id = isCastable(skill) ? skill.id : 0};
    return std::nullopt;
}

// Keys read like "skill 12". everything() and the note functions must use the same kinds, or a key
// would stay missing however often it occurs.
std::string entry(std::string_view kind, int number) { return valueToString(kind, " ", number); }

void note(Occurrences& seen, const std::vector<Hurt>& hurts) {
    for (const Hurt& hurt : hurts) {
        for (const Change& change : hurt.changes) {
            seen.insert({entry("change", int(change.what)), entry("tag", int(change.tag))});
            if (change.what == Change::What::Gains) seen.insert(entry("status", change.status.id));
            if (change.covers) seen.insert("protection");
            if (StatusConf::getPowerFlyId(change.cause) > 0) seen.insert("flown change");
        }
    }
}

Occurrences everything() {
    Occurrences all{"protection", "flown change", "followers", "item", "caught", "escaped"};
    for (const SkillRow& row : SkillsConf::data()) {
        if (isCastable({row.id}) || isPeerless({row.id}) || isNormalAttack({row.id}))
            all.insert(entry("skill", row.id));
    }
    for (const StatusRow& row : StatusConf::data()) all.insert(entry("status", row.id));
    // Appears and Recoil serve as the last enumerators here; one added behind them is not looked
    // for until the bound moves. Steps need no such care, as they are counted from the variant.
    for (int what = 0; what <= int(Change::What::Appears); ++what) all.insert(entry("change", what));
    for (int tag = 0; tag <= int(Change::Tag::Recoil); ++tag) all.insert(entry("tag", tag));
    for (int deed = 0; deed < int(std::variant_size_v<Step::Deed>); ++deed) all.insert(entry("step", deed));
    for (const int manner : {0, 1, 3, 100, 102, 103}) all.insert(entry("manner", manner));
    return all;
}

}  // namespace

FightSetup setupOf(int seed, int64_t charid) {
    Recruiter recruiter(seed);
    FightSetup setup{.seed = seed, .mostRounds = kRounds, .sendsResult = false};
    auto& [own, other] = setup.sides;
    // A braced list is evaluated from left to right, so the role is recruited before the pet and
    // the draws keep their order.
    own = {recruiter.recruit(Kind::Role, charid), recruiter.recruit(Kind::Pet, charid)};
    own.emplace_back(recruiter.recruit(seed % 2 ? Kind::Pet : Kind::Baby, charid)).state = State::Benched;
    for (int left = recruiter.dice.between(1, 6); left > 0; --left) own.push_back(recruiter.recruit(Kind::General));
    for (int left = recruiter.dice.between(3, 8); left > 0; --left)
        other.push_back(recruiter.recruit(recruiter.dice.chance(25) ? Kind::Role : Kind::Monster));
    // Successive seeds go through the rare skills in turn. As its only skill, it is the one the
    // leader draws whenever it gets that far.
    other.front().skills = {{choices().rare[seed % choices().rare.size()]}};
    // One to three times the usual maximum, and filled up, so the leader lasts longer than the
    // others, who may start wounded.
    other.front().attributes[Attr::HP] = other.front().attributes[Attr::MHP] *= recruiter.dice.between(1, 3);
    return setup;
}

void direct(Battle& battle, int seed) {
    // Fresh dice for each round: seed 3 in round 2 gives 302. Commands can thus be repeated from
    // the seed and round alone, and with four rounds no two seeds share a number.
    Dice dice(seed * 100 + battle.round);
    // Every fourth index fails to take its item, so that this outcome occurs as well.
    battle.takeItem = [](const Fighter& user, int) { return user.index % 4 != 0; };
    if (dice.chance(50)) battle.energy = {kMostEnergy, kMostEnergy};
    for (const Fighter& fighter : battle.fighters) {
        battle.choosePeerless(fighter.index);
        // The fallen get no command, except the role, who may still call up or catch.
        if (!fighter.stands() && fighter.index != kRoleIndex) continue;
        if (const auto command = commandFor(battle, dice, fighter)) battle.commands[fighter.index] = *command;
    }
}

// Statuses present from the start never pass through a Gains change, so the round logs wouldn't
// show them.
void noteOpening(Occurrences& seen, const Battle& battle) {
    for (const Fighter& fighter : battle.fighters) {
        for (const Status& status : fighter.statuses) seen.insert(entry("status", status.id));
    }
}

void note(Occurrences& seen, const RoundLog& round) {
    for (const Step& step : round.steps) {
        seen.insert(entry("step", int(step.deed.index())));
        note(seen, step.hurts);
        if (const auto* attack = std::get_if<Attack>(&step.deed)) {
            seen.insert({entry("skill", attack->skill), entry("manner", int(attack->manner))});
            if (!attack->followers.empty()) seen.insert("followers");
            if (attack->item) seen.insert("item");
        }
        if (const auto* attempt = std::get_if<Catch>(&step.deed); attempt && attempt->result == Catch::Result::Caught)
            seen.insert("caught");
        if (const auto* flight = std::get_if<Escape>(&step.deed); flight && flight->succeeds) seen.insert("escaped");
    }
}

Occurrences rehearse(int seed) {
    Battle battle(setupOf(seed, 1).sides, seed, kRounds);
    Occurrences seen;
    battle.open();
    noteOpening(seen, battle);
    while (!battle.isOver()) {
        battle.beginRound();
        direct(battle, seed);
        note(seen, battle.playRound());
    }
    return seen;
}

// Tries seeds until all has occurred, and then takes the richest fights first.
Programme findProgramme() {
    Programme programme{.missing = everything()};
    std::map<int, Occurrences> tried;
    // Copied before the search below empties programme.missing; the selection needs the full list
    // again.
    Occurrences left = programme.missing;
    for (int seed = 1; seed <= kMostSeeds && !programme.missing.empty(); ++seed) {
        // The assignment yields the set stored in tried, so the loop runs over that and the fight
        // is kept for the selection.
        for (const std::string& seen : tried[seed] = rehearse(seed)) programme.missing.erase(seen);
    }
    // With fights abc, cd and ab, the first is taken, cd shrinks to d and is taken next, and ab is
    // left empty. Each choice removes at least one key from left, so the loop ends. Keys that no
    // seed showed remain in programme.missing.
    for (;;) {
        for (auto& [seed, seen] : tried)
            std::erase_if(seen, [&](const std::string& one) { return !left.contains(one); });
        // Among equals the lowest seed wins. tried can't be empty, because everything() always
        // holds its fixed keys and so at least seed 1 is rehearsed.
        const auto richest = std::ranges::max_element(tried, {}, [](const auto& fight) { return fight.second.size(); });
        if (richest->second.empty()) return programme;
        programme.seeds.push_back(richest->first);
        for (const std::string& seen : richest->second) left.erase(seen);
    }
}

}  // namespace vuro::randomFights
