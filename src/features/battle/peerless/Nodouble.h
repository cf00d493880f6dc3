#pragma once

#include "features/battle/peerless/PeerlessChoice.h"

// The overlay in which the player chooses whose peerless skills this round brings, and in which order.
namespace vuro::Nodouble {

void ShowUI(const PeerlessOffer& offer);
void Close();

void SetSelect(int key);  // chooses, or takes the choice back
void followEnergy();      // a comrade may have spent what the last ones chosen need
void MakeResut();         // sends the choice, and closes
void SetConfirm(bool enabled);
// Submits by itself after a count-down on the fight button, and before the round's last second.
void addTimer(int secondsLeft = 8);

void ShowNodoubleTipsInfo(Node& icon, int key);  // starts the long press that opens the fighter's tip

}  // namespace vuro::Nodouble
