#include "server/features/battle/rules/Tactics.h"

#include <algorithm>

#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

namespace {

constexpr int kSkillChance = 55, kHealBelow = 65;  // per cent
constexpr int kTauntPull = 50, kHiddenPush = 50, kHasItAlready = 200;

bool suffers(const Fighter& fighter) {
    return std::ranges::any_of(fighter.statuses, [](const Status& status) { return statusRule(status.id).harms(); });
}

// The lower, the sooner.
int rankAsTarget(Dice& dice, const SkillRule& rule, const Fighter& target) {
    if (rule.deed == Deed::Heal) return target.lifePercent();
    if (rule.deed == Deed::Cleanse) return suffers(target) ? 0 : 1;
    const bool onlyGivesStatus = rule.deed == Deed::Bless || rule.deed == Deed::Curse || rule.deed == Deed::Seal;
    return dice.between(0, 99) - (target.trait(Trait::Taunt) ? kTauntPull : 0) +
           (target.trait(Trait::Hidden) ? kHiddenPush : 0) +
           (onlyGivesStatus && target.status(rule.status) ? kHasItAlready : 0);
}

}  // namespace

bool canAimAt(const Fighter& caster, const Skill& skill, const Fighter& target) {
    const SkillRule rule = ruleOf(skill.id);
    if (rule.helps() != (target.side == caster.side) || target.lurks) return false;
    if (rule.deed == Deed::Summon) return &target == &caster;
    if (rule.status && statusRule(rule.status).effect == Effect::Guarded && &target == &caster) return false;
    return target.state == (rule.deed == Deed::Revive ? State::Lying : State::Standing);
}

std::vector<Fighter*> targetsFor(Battle& battle, const Fighter& caster, const Skill& skill) {
    std::multimap<int, Fighter*> ranked;
    for (Fighter& other : battle.fighters) {
        if (canAimAt(caster, skill, other)) ranked.emplace(rankAsTarget(battle.dice, ruleOf(skill.id), other), &other);
    }
    std::vector<Fighter*> targets;
    for (const auto& [rank, target] : ranked) targets.push_back(target);
    return targets;
}

Fighter* bestTarget(Battle& battle, const Fighter& caster, const Skill& skill) {
    const auto targets = targetsFor(battle, caster, skill);
    return targets.empty() ? nullptr : targets.front();
}

Fighter* markedTarget(Battle& battle, const Fighter& caster, const Skill& skill) {
    Fighter* marked = battle.find(battle.marked[caster.side]);
    return marked && canAimAt(caster, skill, *marked) ? marked : nullptr;
}

bool canUseNow(const Battle& battle, const Fighter& fighter, const Skill& skill) {
    return isCastable(skill) && skill.readyIn <= battle.round && !statusWith(fighter, Effect::Silence) &&
           manaCost(skill, fighter) <= fighter.mana() && lifeCost(skill, fighter) < fighter.life();
}

bool isWorthUsing(Battle& battle, const Fighter& fighter, const Skill& skill) {
    const Fighter* target = bestTarget(battle, fighter, skill);
    if (!target) return false;
    switch (const SkillRule rule = ruleOf(skill.id); rule.deed) {
        case Deed::Heal: return target->lifePercent() < kHealBelow;
        case Deed::Cleanse: return suffers(*target);
        case Deed::Bless:
        case Deed::Curse:
        case Deed::Seal: return !target->status(rule.status);
        case Deed::Swap: return targetsFor(battle, fighter, skill).size() > 1;
        default: return true;
    }
}

// By what it takes from all whom it strikes; a healing that is due comes first.
int bestAttack(Battle& battle, const Fighter& fighter) {
    constexpr double kForce = 1.5;
    const double attack = kForce * attributeNow(fighter, Attr::GJ), spirit = kForce * attributeNow(fighter, Attr::JS);
    const auto foes = static_cast<int>(battle.standing(1 - fighter.side).size());
    std::pair best{attack, 0};
    for (const Skill& skill : fighter.skills) {
        if (!canUseNow(battle, fighter, skill) || !isWorthUsing(battle, fighter, skill)) continue;
        const SkillRule rule = ruleOf(skill.id);
        const double strength = strengthOf(skill, fighter);
        if (rule.deed == Deed::Heal) return skill.id;
        if (rule.deed != Deed::Strike && rule.deed != Deed::Spell) continue;
        const double force = rule.deed == Deed::Strike ? attack * strength / 100 : strength + spirit;
        best = std::max(best, std::pair{force * std::min(rule.targets, foes) * rule.hits, skill.id});
    }
    return best.second;
}

Command decide(Battle& battle, const Fighter& fighter) {
    std::vector<int> skills;
    for (const Skill& skill : fighter.skills) {
        if (canUseNow(battle, fighter, skill) && isWorthUsing(battle, fighter, skill)) skills.push_back(skill.id);
    }
    return {.id = !skills.empty() && battle.dice.chance(kSkillChance) ? battle.dice.pick(skills) : 0};
}

}  // namespace vuro::server::battle
