#pragma once

#include "base/Value.h"
#include "model/rewards/RewardItem.h"

// The fund is bought once, with money, and then pays at each of its levels.
namespace vuro::GrowthFund {

bool isBought();
ClaimState stateOf(int level);
bool checkRedCircle();    // some level can be claimed
bool checkIsCloseCzjj();  // all are claimed

void askData();  // only when the server has offered the fund
void claim(int level);

void CZJJ_S2C_1(const Value& funds);
void leaveHubWhenDone();
void reset();

}  // namespace vuro::GrowthFund
