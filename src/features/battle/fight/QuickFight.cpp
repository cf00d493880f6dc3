/*
 * Decides which attacks may play together in a quick fight. The batch remembers who attacks and
 * who is attacked; a further step is admitted only if its attacks don't clash with these or with
 * one another. The queue asks admits before it plays a step and then adds the step's attacks
 * itself.
 */
#include "features/battle/fight/QuickFight.h"

#include <algorithm>

#include "features/battle/fight/CombatState.h"
#include "features/battle/records/Actor.h"

namespace vuro {

namespace {

// An attack whose two fighters stand on the field, or null.
const result::Attack* stagedAttack(const FightResultItem& item) {
    const auto* attack = std::get_if<result::Attack>(&item);
    return attack && Actor::Get(attack->atk.attacker) && Actor::Get(attack->atk.target) ? attack : nullptr;
}

}  // namespace

// A fight without a type counts as 0 and so isn't quick.
bool TCombat::CheckFightQuick() { return combat().begin.mFightType.value_or(0) & g_FIGHT_SUBTYPE_QUICK_FIGHT; }

bool TCombat::CheckFightSpeedUp() { return CheckFightQuick() && combat().m_bSPEEDUP; }

void QuickFightBatch::AddFightQuick(const FightStep& step) {
    for (const FightResultItem& item : step) {
        if (const auto* attack = stagedAttack(item)) add(attack->atk);
    }
}

bool QuickFightBatch::admits(const FightStep& step) const {
    // The first item must be an attack that can be staged; later items of other kinds don't stand
    // in the way.
    if (step.empty() || !stagedAttack(step.front())) return false;
    // Attacks are added to a copy, so they are also checked against earlier ones of the same step,
    // and asking leaves the batch unchanged.
    QuickFightBatch grown = *this;
    for (const FightResultItem& item : step) {
        const auto* attack = stagedAttack(item);
        if (!attack) continue;
        if (grown.CheckQuickFightStatus(attack->atk.attacker) || grown.CheckQuickFightHurt(attack->hurt) ||
            grown.CheckQuickFightUseItem(attack->atk))
            return false;
        grown.add(attack->atk);
    }
    return true;
}

double QuickFightBatch::stagger(int joined, int most) {
    const int tried = std::min(joined + 1, most);
    // With most = 5, no joined step adds nothing, two add 3 * 0.15 = 0.45 s, and five add 0.6 s,
    // the limit.
    return tried > 1 ? std::min(tried, 4) * 0.15 : 0;
}

void QuickFightBatch::add(const AttackRecord& attack) {
    attackers_.insert(attack.attacker);
    targets_.insert(attack.target);
}

// Two attackers may hit one target, but a blow that kills or revives somebody already in the batch
// has to wait for its own step.
bool QuickFightBatch::CheckQuickFightHurt(const HurtList& hurt) const {
    return std::ranges::any_of(hurt, [this](const HurtEntry& entry) {
        return CheckQuickFightStatus(entry.id) &&
               std::ranges::any_of(entry.dmg, [](const DamageRecord& record) { return record.dead || record.reborn; });
    });
}

bool QuickFightBatch::CheckQuickFightUseItem(const AttackRecord& attack) const {
    return attack.itemId > 0 && targets_.contains(attack.target);
}

}  // namespace vuro
