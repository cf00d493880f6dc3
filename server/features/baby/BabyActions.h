#pragma once

#include "server/features/baby/Baby.h"

// What the requests do to a baby. Each refuses with a notice.
namespace vuro::server::baby {

using Action = void(Player&, Baby&, const Value& request);

Action rename, setFight, feed, train, changeSpecialty, make, spendPoints, setAutoPlan, washPoints;  // Raising.cpp
Action learn, setPlan, forget;                                                                      // Lessons.cpp
Action raiseTamingSkill, chooseCombatSkill, raiseCombatSkill, learnFromCard, raiseToSuperSkill;     // BabySkills.cpp
Action mergeBooks, mergeAllBooks;                                                                   // Books.cpp

void followAutoPlan(const Role& role, Baby& baby);

bool isLessonOver(const Baby& baby);
void finishLessons(Player& player, Baby& baby);  // all that are over by now, one after the other
void sitExam(Baby& baby, int course);

}  // namespace vuro::server::baby
