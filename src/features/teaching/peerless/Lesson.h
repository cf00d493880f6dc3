#pragma once

#include <vector>

#include "features/teaching/peerless/LessonRounds.h"

// What the scenarios share, and what each does at the turns of its fight.
namespace vuro::ShowNodouble {

struct Lesson {
    int scenario = 0;  // 0: none runs
    int guidestep = 1;
    Rounds ResultShow;
    bool testPushFight = false;  // the finishing strike is under way
};
Lesson& lesson();

inline constexpr int kStrikeCost = 2;  // of the player

void setGauge(int value, int delta, std::string key = {});
void offer(const std::vector<int>& ready, const std::vector<int>& cooling = {});  // opens the overlay
void play(std::vector<FightStep> round);                                          // closes it
void endAndReport();

struct Script {
    void (*start)();
    void (*RoundEnd)() = [] {};
    bool (*takesIcon)(int tag) = [](int) { return true; };
    void (*fightPressed)() = [] {};
    void (*ClickNextStep)() = [] {};
};
extern const Script kOpeningScript, kDuelScript, kFullScript;

}  // namespace vuro::ShowNodouble
