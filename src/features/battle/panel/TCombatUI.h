#pragma once

#include "engine/scene/Node.h"

// The command layer over a fight: how it is built and closed, its countdowns, and the buttons at its top.
namespace vuro::TCombatUI {

void ShowUI(Node* parent = nullptr);  // without a parent on the fight's layer
void Close();

void SetBoutValue(int round, bool restart);
void ShowCenterTimes(int seconds);  // the round's countdown
void ShowTimes(int seconds);        // the one at the bottom right
void ClearTimes(bool keepRound = false);
void closePickers();
void CloseOptUI(bool noRoundCheck = false);  // pickers, target marks, prompt and pop-ups

void SetQuit(bool offered);
void ShowFightRateBtn(bool shown);
void setSpeedUp();

inline bool bBPLS = false;  // the guild war's page was opened from the fight

}  // namespace vuro::TCombatUI
