#pragma once

#include "features/battle/commands/CommandState.h"

// The server fights for the player. A request changes nothing here: only the state that comes back does.
namespace vuro::TCombatUI {

enum AutoCell { kCancelAuto = 1, kPetAction, kRoleAction, kSetUp };  // their tags

void SetAutoFight(const AutoFightState& state);
void SetAutoBtn();
bool offersAutoSetUp();

void AutoBtnChick(AutoCell cell);
void SelBtnChick();

void requestAuto(int kind, bool on);
void requestAutoAction(int kind, int64_t action);

}  // namespace vuro::TCombatUI
