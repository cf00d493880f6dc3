#pragma once

#include <optional>
#include <string_view>

#include "base/Signal.h"

namespace vuro {

// What the layers below the features have to tell the home screen. Features use features/home/Home.h.
struct HomeSignals {
    Signal<bool> visibilityWanted;
    Signal<bool, std::optional<int>> layoutWanted;  // see Home::ProcHomeUIWin
    Signal<bool> mapShown;                          // false: a battle has taken its place
    Signal<bool> guildWarShown, leaveButtonShown;
    Signal<bool> pinched;                  // all but the head is to be folded away, or to come back
    Signal<> rowWanted, mapButtonsWanted;  // to be unfolded
    Signal<> flightChanged;                // the own mount, or whether the player may fly
    Signal<std::string_view> buttonPressed;
    Signal<bool> activityMarked;  // the red dot of that button, and the shortcuts: the bar of a fight copies both
    Signal<> shortcutsChanged;
};

inline HomeSignals homeSignals;

}  // namespace vuro
