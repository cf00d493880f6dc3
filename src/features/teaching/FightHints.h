#pragma once

// In the fights of certain tasks the tutorial shows which command to give and whom to hit.
// A `kind` is OBJECT_HUMAN or OBJECT_SUMMONER.
namespace vuro::Guide {

void CheckCmdBtn(int kind);
void SetGuideFight(int kind, bool targetChosen);
void ClearCmdGuide();

}  // namespace vuro::Guide
