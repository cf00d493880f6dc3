#include "server/features/battle/rules/Casting.h"

#include <algorithm>
#include <cmath>

#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "server/features/battle/rules/Tactics.h"

namespace vuro::server::battle {

namespace {

using enum Change::What;
using enum Attr;
using Tag = Change::Tag;
using Manner = Attack::Manner;

constexpr double kBlowFactor = 1.5, kSpiritFactor = 1.5;
constexpr int kHitRateAPercent = 250;  // that it adds to the critical chance

// Per cent.
constexpr int kSpread = 8;
constexpr int kCriticalChance = 5, kCriticalBonus = 50;
constexpr int kMostDodging = 60, kMostRelief = 75;
constexpr int kDefendRelief = 50, kFuryBonus = 25, kFollowerBonus = 10, kRecoilShare = 30;
constexpr int kWeakBelow = 35;
constexpr int kCurseChance = 90, kLeastSealChance = 5, kMostSealChance = 95;
constexpr int kMinionShare = 40, kMinionScale = 70;

constexpr int kMostMinions = 2;

double percentOf(const Fighter& fighter, Attr rate) { return attributeNow(fighter, rate) / 10; }
double more(double percent) { return 1 + percent / 100; }
double less(double percent) { return 1 - std::min<double>(percent, kMostRelief) / 100; }
int64_t points(double amount) { return std::max<int64_t>(std::llround(amount), 1); }
int64_t shareOf(int64_t amount, double percent) { return points(static_cast<double>(amount) * percent / 100); }

int amountOf(const Fighter& fighter, Effect effect) {
    const Status* status = statusWith(fighter, effect);
    return status ? status->amount : 0;
}

// The share of a blow that gets through the defence.
double through(double attack, double defence) { return attack / std::max(attack + defence, 1.0); }

bool isGainedByAttacking(int statusId) { return StatusConf::getBeforeAttack(statusId) == 1; }

class Casting {
public:
    Casting(Round& round, Fighter& caster, const Skill& skill, Manner manner)
        : round_(round), caster_(caster), skill_(skill), manner_(manner) {}

    void play(Fighter& target, const std::vector<int>& followers, bool isFree);

    bool isMelee() const { return rule_.deed == Deed::Strike && row_.atkType % 3 == 1; }
    Fighter* victim = nullptr;  // of the last blow that landed

private:
    std::vector<Fighter*> chooseTargets(Fighter& main);
    void affect(Fighter& target);

    void hit(Fighter& target);
    Fighter& standIn(Fighter& target);
    bool dodges(const Fighter& target);
    double damageTo(const Fighter& target);
    void conduct(Fighter& struck, int64_t damage);
    void afflict(Fighter& struck);
    void reckon();

    void give(Fighter& target, int statusId, double amount = 0);
    void tryToHarm(Fighter& target, int statusId, double chance, double amount = 0);
    void cleanse(Fighter& target);
    void dispel(Fighter& target);
    void summon();
    void swap(const std::vector<Fighter*>& pair);

    Round& round_;
    Dice& dice_ = round_.battle.dice;
    Fighter& caster_;
    const Skill skill_;
    const Manner manner_;
    const SkillRow& row_ = SkillsConf::getSkillById(skill_.id);
    const SkillRule rule_ = ruleOf(skill_.id);
    const bool physical_ = rule_.deed == Deed::Strike;
    const bool oneByOne_ = row_.atkType > 3 || skill_.id == kMeleeAttack;
    double strength_ = strengthOf(skill_, caster_);
    int64_t dealt_ = 0, recoil_ = 0;
    bool killed_ = false;
};

std::vector<Fighter*> Casting::chooseTargets(Fighter& main) {
    std::vector<Fighter*> targets{&main};
    if (rule_.targets == 1) return targets;
    for (Fighter* other : targetsFor(round_.battle, caster_, skill_)) {
        if (other != &main && std::ssize(targets) < rule_.targets) targets.push_back(other);
    }
    return targets;
}

void Casting::play(Fighter& target, const std::vector<int>& followers, bool isFree) {
    const std::vector<Fighter*> targets = chooseTargets(target);
    Attack attack{.manner = manner_,
                  .skill = skill_.id,
                  .attacker = caster_.index,
                  .followers = followers,
                  .oneByOne = oneByOne_};
    for (const Fighter* one : targets) attack.targets.push_back(one->index);
    if (!isFree) {
        caster_.attributes[JN] -= attack.manaPaid = manaCost(skill_, caster_);
        caster_.attributes[HP] -= attack.lifePaid = lifeCost(skill_, caster_);
    }
    round_.begin(attack);
    strength_ *= more(kFollowerBonus * static_cast<double>(followers.size()));

    // Shown before the blow, where an end of the same status would be shown out of order: so it is never renewed.
    if (isGainedByAttacking(rule_.status) && !caster_.status(rule_.status)) give(caster_, rule_.status);
    if (rule_.deed == Deed::Swap) swap(targets);
    for (Fighter* one : targets) affect(*one);
    reckon();
    std::erase_if(round_.log.steps.back().hurts, [](const Hurt& hurt) { return hurt.changes.empty(); });
    round_.settle();
}

void Casting::affect(Fighter& target) {
    switch (rule_.deed) {
        case Deed::Strike:
        case Deed::Spell:
            for (int blow = 0; blow < rule_.hits && target.stands(); ++blow) hit(target);
            return;
        case Deed::Heal: {
            const double power = strength_ + attributeNow(caster_, JS);
            caster_.healed +=
                round_.changeLife(target, points(power * more(percentOf(caster_, ZLXG) + percentOf(target, ZLIAO))));
            return give(target, rule_.status);
        }
        case Deed::Revive: return round_.revive(target, shareOf(target.maxLife(), strength_));
        case Deed::Bless: return give(target, rule_.status, strength_);
        case Deed::Curse: return tryToHarm(target, rule_.status, kCurseChance, strength_);
        case Deed::Seal: return tryToHarm(target, rule_.status, strength_);
        case Deed::Cleanse: return cleanse(target);
        case Deed::Dispel: return dispel(target);
        case Deed::Summon: return summon();
        case Deed::Swap: return;
    }
}

// A guardian takes the single blows that are meant for its ward.
Fighter& Casting::standIn(Fighter& target) {
    const Status* guarded = statusWith(target, Effect::Guarded);
    Fighter* guardian = guarded && physical_ && rule_.targets * rule_.hits == 1 && manner_ != Manner::Counter
                            ? round_.battle.find(guarded->giver)
                            : nullptr;
    return guardian && guardian->stands() && !statusWith(*guardian, Effect::Hold) ? *guardian : target;
}

bool Casting::dodges(const Fighter& target) {
    if (!physical_ || manner_ == Manner::Peerless || statusWith(target, Effect::Hold)) return false;
    const double chance = 100 * through(attributeNow(target, SB), attributeNow(caster_, MZ));
    return dice_.chance(
        std::min<double>(chance + amountOf(target, Effect::Evade) + amountOf(target, Effect::Double), kMostDodging));
}

double Casting::damageTo(const Fighter& target) {
    const double attack = attributeNow(caster_, physical_ ? GJ : JS);
    const double defence =
        attributeNow(target, physical_ ? FS : JR) * less(caster_.trait(physical_ ? Trait::Pierce : Trait::SpellPierce));
    const double force = physical_ ? attack * kBlowFactor * strength_ / 100 : strength_ + attack * kSpiritFactor;

    double bonus = percentOf(caster_, physical_ ? WLA : FSA) + dice_.between(-kSpread, kSpread);
    if (caster_.furious) bonus += kFuryBonus;
    if (target.lifePercent() < kWeakBelow) bonus += caster_.trait(Trait::Finisher);
    double relief =
        percentOf(target, physical_ ? WLS : FSS) + amountOf(target, Effect::Shield) + target.trait(Trait::Taunt);
    if (target.defends) relief += kDefendRelief;
    return force * through(attack, defence) * more(bonus) * less(relief);
}

void Casting::hit(Fighter& target) {
    Fighter& struck = standIn(target);
    const bool covers = &struck != &target;
    if (oneByOne_) round_.beginEntry(struck);
    if (!covers && dodges(struck)) return round_.note(struck, {Dodges});
    if (const Status* ward = covers ? nullptr : statusWith(struck, Effect::Ward)) {
        round_.note(struck, {physical_ || oneByOne_ ? Parries : Absorbs});
        return round_.removeStatus(struck, ward->id);
    }

    double damage = damageTo(struck) * (covers ? less(amountOf(target, Effect::Guarded)) : 1);
    Tag tag = struck.defends ? Tag::Blocked : caster_.furious ? Tag::Furious : Tag::None;
    const double plainChance = physical_ ? kCriticalChance + attributeNow(caster_, MZ) / kHitRateAPercent : 0;
    if (!struck.defends && dice_.chance(plainChance + percentOf(caster_, ZLV) +
                                        percentOf(caster_, physical_ ? WHJL : FZJL) - percentOf(struck, ZK))) {
        damage *= more(std::max(kCriticalBonus + percentOf(caster_, BS) - percentOf(struck, BJ), 0.0));
        tag = Tag::Critical;
    }
    const int64_t lost = -round_.changeLife(struck, -points(damage), {.tag = tag, .covers = covers ? target.index : 0});
    victim = &struck;
    dealt_ += lost;
    killed_ |= !struck.stands();
    const int recoils = physical_ ? (isMelee() && !caster_.trait(Trait::Sneak) ? struck.trait(Trait::Recoil) : 0)
                                  : struck.trait(Trait::SpellRecoil);
    if (dice_.chance(recoils)) recoil_ += shareOf(lost, kRecoilShare);
    if (struck.stands()) afflict(struck);
    if (rule_.targets == 1) conduct(struck, lost);
}

// Part of the blow leaps to another who is charged as the struck one is.
void Casting::conduct(Fighter& struck, int64_t damage) {
    const Status* charge = statusWith(struck, Effect::Conduct);
    if (!charge) return;
    for (Fighter* other : round_.battle.standing(struck.side)) {
        if (other == &struck || !other->status(charge->id)) continue;
        const int64_t leap = std::min(shareOf(damage, charge->amount), other->life() - 1);
        if (leap > 0) caster_.dealt -= round_.changeLife(*other, -leap, {.tag = Tag::Lingering, .cause = charge->id});
        return;
    }
}

void Casting::afflict(Fighter& struck) {
    if (rule_.status && !isGainedByAttacking(rule_.status) && dice_.chance(rule_.chance)) give(struck, rule_.status);
    if (!physical_) return;
    for (const Trait trait : {Trait::Venom, Trait::Cripple, Trait::Stagger}) {
        if (!dice_.chance(caster_.trait(trait))) continue;
        round_.note(struck, {.what = ShowsSkill, .id = skillBehind(caster_, trait)});
        give(struck, statusBroughtBy(trait));
    }
}

// What the blows give back to the caster. A recoil never kills.
void Casting::reckon() {
    caster_.dealt += dealt_;
    const double drain = rule_.drain + (physical_ ? percentOf(caster_, XX) : 0);
    if (dealt_ > 0 && drain > 0) round_.changeLife(caster_, shareOf(dealt_, drain), {.tag = Tag::Drained});
    if (const int glee = killed_ ? caster_.trait(Trait::Glee) : 0)
        round_.changeMana(caster_, shareOf(caster_.maxMana(), glee));
    if (const int64_t recoil = std::min(recoil_, caster_.life() - 1); recoil > 0) {
        round_.beginEntry(caster_);
        round_.changeLife(caster_, -recoil, {.tag = Tag::Recoil});
    }
}

void Casting::give(Fighter& target, int statusId, double amount) {
    if (statusId == 0) return;
    const StatusRule& rule = statusRule(statusId);
    if (rule.isSeal() && statusWith(target, Effect::Immunity)) return round_.note(target, {Immune});
    round_.addStatus(target, {.id = statusId,
                              .rounds = rule.rounds,
                              .amount = amount > 0 ? static_cast<int>(amount) : rule.amount,
                              .giver = caster_.index});
}

void Casting::tryToHarm(Fighter& target, int statusId, double chance, double amount) {
    const bool seals = statusRule(statusId).isSeal();
    if (seals) chance += percentOf(caster_, FL) - percentOf(target, FK);
    if (dice_.chance(std::clamp<double>(chance, kLeastSealChance, kMostSealChance)))
        return give(target, statusId, amount);
    round_.note(target, {seals ? SealMisses : CurseMisses});
}

void Casting::cleanse(Fighter& target) {
    if (statusWith(target, Effect::Hold) || statusWith(target, Effect::Silence)) round_.note(target, {BreaksFree});
    for (const Status& status : std::vector(target.statuses)) {
        if (statusRule(status.id).harms()) round_.removeStatus(target, status.id);
    }
    give(target, rule_.status);
}

void Casting::dispel(Fighter& target) {
    const size_t before = target.statuses.size();
    for (const Status& status : std::vector(target.statuses)) {
        if (statusRule(status.id).harms() || status.rounds == kLasting || isGainedByAttacking(status.id)) continue;
        round_.removeStatus(target, status.id);
    }
    if (target.statuses.size() == before) round_.note(target, {DispelMisses});
}

void Casting::summon() {
    Battle& battle = round_.battle;
    const auto serves = [&](const Fighter* other) { return other->summoner == caster_.index; };
    if (std::ranges::count_if(battle.standing(caster_.side), serves) >= kMostMinions)
        return round_.note(caster_, {HasNoRoom});

    Fighter young{.name = "小喽啰",
                  .level = caster_.level,
                  .body = caster_.kind == Kind::Monster ? caster_.body : 1000204,
                  .scale = kMinionScale,
                  .state = State::Left,
                  .summoner = caster_.index};
    for (const Attr attr : {GJ, FS, JS, JR, LQ, MZ, SB}) young.attributes[attr] = caster_.attributes[attr] * 2 / 3;
    young.attributes[HP] = young.attributes[MHP] = shareOf(caster_.maxLife() / kMostMinions, kMinionShare);
    Fighter& minion = battle.enlist(std::move(young), caster_.side);
    if (!battle.place(minion)) return round_.note(caster_, {HasNoRoom});
    round_.enter(minion);
    round_.note(caster_, {.what = Summons, .fighters = {minion.index}});
}

void Casting::swap(const std::vector<Fighter*>& pair) {
    if (pair.size() < 2) return round_.note(*pair[0], {CurseMisses});
    std::swap(pair[0]->loc, pair[1]->loc);
    round_.note(*pair[0],
                {.what = Swaps, .fighters = {pair[0]->index, pair[1]->index}, .locs = {pair[0]->loc, pair[1]->loc}});
}

bool isFreeToAct(const Fighter& fighter) { return fighter.stands() && !statusWith(fighter, Effect::Hold); }

void strike(Round& round, Fighter& attacker, Fighter& target, Manner manner) {
    Casting(round, attacker, {kMeleeAttack}, manner).play(target, {}, true);
}

// At most one blow answers or follows a melee attack.
void followUp(Round& round, Fighter& attacker, Fighter& victim) {
    Dice& dice = round.battle.dice;
    if (!victim.stands()) {
        Fighter* next =
            dice.chance(attacker.trait(Trait::Pounce)) ? bestTarget(round.battle, attacker, {kMeleeAttack}) : nullptr;
        if (next) strike(round, attacker, *next, Manner::Pounce);
    } else if (isFreeToAct(victim) && !attacker.trait(Trait::Sneak) && dice.chance(victim.trait(Trait::Counter))) {
        strike(round, victim, attacker, Manner::Counter);
    } else if (dice.chance(attacker.trait(Trait::Chase))) {
        strike(round, attacker, victim, Manner::Chase);
    }
}

}  // namespace

void useSkill(Round& round, Fighter& caster, const Skill& skill, Fighter& target, Manner manner,
              const std::vector<int>& followers) {
    Casting casting(round, caster, skill, manner);
    casting.play(target, followers, false);
    if (manner == Manner::Peerless || !casting.victim || !isFreeToAct(caster)) return;
    if (casting.isMelee()) return followUp(round, caster, *casting.victim);
    if (ruleOf(skill.id).deed == Deed::Spell && target.stands() &&
        round.battle.dice.chance(caster.trait(Trait::Recast))) {
        Casting(round, caster, skill, Manner::Chase).play(target, {}, true);
    }
}

}  // namespace vuro::server::battle
