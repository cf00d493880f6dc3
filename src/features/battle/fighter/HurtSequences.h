#pragma once

#include "config/combat/SkillsConf.h"
#include "features/battle/records/DamageRecord.h"

// How the hurts of an attack are staged. All is queued on the attacker; entries of missing fighters are skipped.
namespace vuro {

class TFighter;

struct AttackOptions {
    bool rushes = true;  // to each target; else it strikes from its place
    bool bNextPursueAttack = false, bNextFightBack = false;

    bool bRushBackNext() const { return bNextPursueAttack || bNextFightBack; }
};
struct SequenceTimes {
    double total = 0;
    double back = 0;  // the part of it in which somebody walks home
};
struct Protection {
    int protectedIndex = 0, protector = 0;  // 0: nobody
};

// All targets together, after a blow that the caller has queued, and CheckStatusBeforeAttack before that.
double ShowHurt(TFighter& attacker, const SkillRow& skill, const TFighter& target, const HurtList& hurt,
                double hurtDelay);
// The whole attack, target by target: by hand, and with projectiles.
SequenceTimes ShowOneHurt(TFighter& attacker, const SkillRow& skill, TFighter& target, const HurtList& hurt,
                          const AttackOptions& options);
double ShowMultiHurt(TFighter& attacker, const SkillRow& skill, const HurtList& hurt);

double CheckStatusBeforeAttack(TFighter& attacker, const HurtList& hurt);
bool CheckFanzhengByHurt(const HurtList& hurt);
Protection CheckHurtTXJ(const HurtList& hurt);

}  // namespace vuro
