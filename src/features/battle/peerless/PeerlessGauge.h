#pragma once

#include <deque>

#include "engine/widget/Widget.h"
#include "features/battle/records/BattleMessages.h"

// The energy for peerless skills: ten cells for the own side, which follow the server one change after the other.
namespace vuro::TCombatUI {

inline constexpr int maxws = 10;

struct Gauge {
    int mevalue = 0;    // as drawn
    int remevalue = 0;  // as reported
    int othervalue = 0;
    int committed = 0;             // by the choice in the overlay; these cells blink
    std::deque<int> wsEffectList;  // changes in cells; the first one plays
};

Gauge& gauge();

void SetWSValue(const GaugeChange& change);
void settleGauge();  // drops the changes, and shows what was reported
void SetMeValueTxt();
void CreateShowWS(int amount);
void CombatUIMews(TouchPhase phase);

}  // namespace vuro::TCombatUI
