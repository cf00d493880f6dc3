#pragma once

namespace vuro {

// Asks how often vitality was bought today; the answer opens the tip.
void askToBuyVitality();
void runVitalityCallback();  // the answer has come

void buyAddVitalityTips();  // when vitality comes back, and a button that buys some

}  // namespace vuro
