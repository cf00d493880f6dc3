#pragma once

namespace vuro {

void runVitalityCallback();  // the server has told how often vitality was bought today

void buyAddVitalityTips();  // when vitality comes back, and a button that buys some

}  // namespace vuro
