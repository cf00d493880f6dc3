#pragma once

#include <vector>

#include "engine/scene/Node.h"

// The small icons at the right edge: who uses a peerless skill in this round, from the bottom up.
namespace vuro {

namespace TCombatUI {

// Places count from 1.
Vec2 getIconEndPos(int place);      // on the command layer
Vec2 getIconMoveEndPos(int place);  // in the open overlay
void arrangeColumn();               // it stands aside while the command panel needs the edge

}  // namespace TCombatUI

void wushuangskills(const std::vector<int64_t>& indexes);  // the server's echo; 0 leaves a place empty

namespace Nodouble {

void putInColumn(const Ref<Node>& icon, int place);
void SelectMoveOut(int key);  // it and those before it go, and the rest move up
void RemoveSelectIcon();

}  // namespace Nodouble

}  // namespace vuro
