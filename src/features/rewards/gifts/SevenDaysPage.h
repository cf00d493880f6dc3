#pragma once

namespace vuro {

// Sends the claim, or tells the player why not.
void claimSevenDaysGift(int day);

}  // namespace vuro
