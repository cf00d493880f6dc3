#pragma once

// The lessons of the peerless skills, which only testers start: see Scenario in LessonRounds.h.
namespace vuro::ShowNodouble {

void testFight(int scenario);  // opens the fight; an unknown number does nothing
bool isRunning();
void forget();

void RoundEnd();
bool CheckTestFight(int iconTag);  // false: the overlay is to ignore the tap
bool CheckTestFightBtn();
void ClickNextStep();

}  // namespace vuro::ShowNodouble
