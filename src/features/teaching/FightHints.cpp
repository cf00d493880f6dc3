/*
 * Points the tutorial's highlight at the command to give and then at the enemy to hit. The hints
 * for the current bout come from the guide table, with separate columns for the player and his
 * pet. In both steps the first row that matches something present in the fight wins.
 */
#include "features/teaching/FightHints.h"

#include "core/constants/Objects.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/guide/Guide.h"
#include "features/teaching/FightPointers.h"

namespace vuro::Guide {

namespace {

const TFighter* GetActorByPos(int side, int position) {
    for (const TFighter* fighter : TFighter::all()) {
        // The table counts positions from 0 and loc from 1, so position 0 finds loc 1.
        if (fighter->nDir == side && fighter->loc == position + 1) return fighter;
    }
    return nullptr;
}

}  // namespace

void CheckCmdBtn(int kind) {
    const bool ofPet = kind == OBJECT_SUMMONER;
    // A pet without skills gets no hint.
    if (!combat().isLive() || (ofPet && !TCombatUI::CheckPetHasSkill())) return;
    for (const GuideFightRow* row : fightHints(ofPet, combat().bout)) {
        const int code = ofPet ? row->petcmd : row->mecmd;
        Node* button = FightPointers::commandButton(code);
        // A row whose button isn't on the panel is passed over in favour of the next.
        if (!button) continue;
        return FightPointers::pointAtButton(*button, code == E_AUTO ? "请选择自动"
                                                     : ofPet        ? "请选择召唤兽技能"
                                                                    : "请选择技能");
    }
}

void SetGuideFight(int kind, bool targetChosen) {
    if (!combat().isLive()) return;
    // The old mark goes first, so it also disappears when a target has already been chosen.
    ClearCmdGuide();
    if (targetChosen) return;
    const bool ofPet = kind == OBJECT_SUMMONER;
    for (const GuideFightRow* row : fightHints(ofPet, combat().bout)) {
        if (const TFighter* enemy = GetActorByPos(OTHER_SIDE, ofPet ? row->pettarget : row->metarget))
            return FightPointers::pointAtFighter(enemy->sevindex, GuidestepRow::kRight);
    }
}

void ClearCmdGuide() {
    if (combat().isLive()) RemoveEffect();
}

}  // namespace vuro::Guide
