#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// A round banner of loose pictures, whose number flies in. Fights use the banner of the command layer.
namespace TBoutUI {

void ShowUI(Node* parent = nullptr, int round = 1);
void Close();

}  // namespace TBoutUI

void TBoutUIClick(int tag);
void TMPUIClick(int tag);  // opens the peerless overlay without an offer

}  // namespace vuro
