#pragma once

#include <string>

#include "features/battle/commands/CommandState.h"

// A round's commands: first the role's, then the companion's; each by a button, perhaps a picker, perhaps a target.
namespace vuro::TCombatUI {

void SetOpenSlot(const CommandSlots& slots);
void SetCalledPet(const std::vector<int64_t>& petOids);
void endCommands();  // the round plays: what wasn't given can't be given any more

void SetPlayerBtn();
void SetPetBtn();
void SetSelBtn();  // the waiting panel

// The command codes that this fight offers.
struct ButtonSet {
    std::vector<int> row, column;
    bool lastSkill = true;
};
ButtonSet buttonsOf(int kind);
bool isUsable(int kind, int code);

void PlayerBtnChick(int code);
void PetBtnChick(int code);
void PlayerCacelBtnChick();
void PetCacelBtnChick();
void LastPlayerSkBtnChick();
void LastPetSkBtnChick();

// The pickers' side.
struct CallablePet {
    int id = 0;
    int64_t oid = 0;
    int level = 1;
    std::string name;
    bool baby = false;  // `id` is then its body
};
std::vector<CallablePet> GetMyPetList();  // the highest level first
bool refuseWhileCooling(int rounds);
void SetSelectSkill(int kind, int64_t skillId);
void SetSelectItem(int64_t itemId, int64_t itemOid);
void SetSelectPet(int64_t oid);
void SetSelectBaby();

void SelectPlayer(int target);
void ResetFightJiHuo();  // leaves the mode in which a tap names whom the star general helps

}  // namespace vuro::TCombatUI
