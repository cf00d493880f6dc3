/*
 * Picks lines from the rows configured for the fight's monster group and shows them over the
 * fighters. Each trigger runs through CheckFightTalking, which tests the row's kind and parameters
 * and passes a match to speak. The round's number must be in the state before talkAtRoundStart is
 * called.
 */
#include "features/battle/fight/FightTalking.h"

#include <algorithm>
#include <cmath>

#include "config/combat/fight/FightTalkingConf.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

using enum FightTalkingRow::Trigger;
using Parameters = std::span<const int>;

// Who holds a place now: one who has left stays registered on it.
TFighter* enemyAt(int place) {
    TFighter* found = nullptr;
    for (TFighter* fighter : TFighter::all()) {
        // A later fighter on the same place replaces the one found only if that one is marked
        // deaddelete; otherwise the first stays.
        if (fighter->isOnOtherSide() && fighter->loc == place && (!found || found->life.deaddelete)) found = fighter;
    }
    return found;
}

void speak(const FightTalkingRow& row) {
    // Side 0 is the player's own role; any other side speaks from the listed places of the enemy,
    // skipping empty ones.
    if (row.side == 0) {
        if (TFighter* me = combat().MeIndex ? TFighter::Get(*combat().MeIndex) : nullptr)
            me->marks.setTalkInfo(row.desc);
        return;
    }
    for (const int place : row.pos) {
        if (TFighter* speaker = enemyAt(place)) speaker->marks.setTalkInfo(row.desc);
    }
}

template <class Test>
void CheckFightTalking(FightTalkingRow::Trigger kind, Test holds) {
    for (const FightTalkingRow& row : FightTalkingConf::getInfoByGroup(combat().begin.group)) {
        if (row.mtype == kind && holds(Parameters(row.param))) speak(row);
    }
}

bool isWounded(Parameters param) {
    // The parameter counts places from 0, but loc counts from 1.
    const TFighter* fighter = param.size() == 2 ? enemyAt(param[0] + 1) : nullptr;
    if (!fighter || fighter->maxhp <= 0) return false;
    // The threshold is in hundredths of a percent, rounded up to a whole percent: 2950 gives 30,
    // so 300 of 1000 health matches and 310 doesn't.
    return std::abs(100.0 * double(fighter->curhp) / double(fighter->maxhp)) <= std::ceil(param[1] / 100.0);
}

}  // namespace

void talkAtRoundStart() {
    CheckFightTalking(kRound, [](Parameters param) { return !param.empty() && param[0] == combat().bout; });
    CheckFightTalking(kHeadcount, [](Parameters param) {
        return param.size() == 1 && param[0] == std::ranges::count_if(TFighter::all(), &TFighter::isOnOtherSide);
    });
    CheckFightTalking(kLowHealth, isWounded);
}

void talkAtAttack(int place, int64_t skillId) {
    CheckFightTalking(kSkillUsed,
                      [=](Parameters param) { return param.size() == 2 && param[0] == place && param[1] == skillId; });
}

}  // namespace vuro
