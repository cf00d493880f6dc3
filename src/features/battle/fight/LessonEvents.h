#pragma once

#include <functional>

#include "base/Signal.h"

namespace vuro {

// What a fight and its command interface tell features/teaching. Each is named after the operation that answers it.
struct LessonEvents {
    // In any fight; a `kind` is OBJECT_HUMAN or OBJECT_SUMMONER.
    struct Hints {
        Signal<int /*kind*/> CheckCmdBtn;
        Signal<int /*kind*/, bool /*targetChosen*/> SetGuideFight;
        Signal<> ClearCmdGuide, DeleteFightGuide;
    } Guide;

    // In a teaching fight.
    struct Bouts {
        Signal<int> testFight;
        Signal<> RoundEnd, SelectPlayer, SetSkillGuide, ClearSkillGuide, SetGuideFight, DeleteFightGuide;
    } ShowCombat;

    // A lesson of the peerless skills answers false to have the overlay ignore a tap.
    struct Peerless {
        std::function<bool(int iconTag)> CheckTestFight = [](int) { return true; };
        std::function<bool()> CheckTestFightBtn = [] { return true; };
        Signal<> ClickNextStep;
    } ShowNodouble;
};

inline LessonEvents& lessons() {
    static LessonEvents events;
    return events;
}

}  // namespace vuro
