/*
 * Answers what the pending command is from its selection mode; modes that don't belong to the pet,
 * the catch included, count as the role's.
 */
#include "features/battle/fight/PendingCommand.h"

#include "core/constants/Objects.h"
#include "features/battle/records/FightResultItem.h"

namespace vuro {

using namespace TCombatUI;

void PendingCommand::returnToAttack() {
    int& mode = content_.listType;
    // Only the picker modes fall back; automatic and catch modes stay as they are.
    if (mode == kRoleSkill || mode == kRoleItem) mode = kRoleAttack;
    if (mode == kPetSkill || mode == kPetItem) mode = kPetAttack;
}

int PendingCommand::kind() const {
    const int mode = content_.listType;
    const bool ofPet = mode == kPetSkill || mode == kPetAuto || mode == kPetAttack || mode == kPetItem;
    return ofPet ? OBJECT_SUMMONER : OBJECT_HUMAN;
}

bool PendingCommand::hasSkill() const {
    // A missing skill counts as 0, thus as none.
    return content_.SkillId.value_or(0) > 0 && content_.SkillId != kNormalAttackSkill;
}

}  // namespace vuro
