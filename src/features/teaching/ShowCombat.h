#pragma once

// A teaching fight: the client plays it from its tables, and takes one command in each bout.
namespace vuro::ShowCombat {

void testFight(int test);  // on the open battle scene
void SelectPlayer();       // the command is complete: the bout plays
void RoundEnd();

void SetSkillGuide();  // points at the bout's button
void ClearSkillGuide();
void SetGuideFight();  // and at its target
void DeleteFightGuide();

}  // namespace vuro::ShowCombat
