#pragma once

// A teaching fight: the client plays it from its tables, and takes one command in each bout.
namespace vuro::ShowCombat {

void testFight(int test);  // on the open battle scene
void SelectPlayer();       // the command is complete: the bout plays
void RoundEnd();

// Each bout takes one of the role's buttons, and names it for every other.
bool takesButton(int code);
bool takesTarget();  // the bout's command has been chosen
void skillPicked();
bool takesAutoButton();

void SetSkillGuide();  // points at the bout's button
void SetGuideFight();  // and at its target

}  // namespace vuro::ShowCombat
