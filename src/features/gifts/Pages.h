#pragma once

// Each gives the hub the pages of its types.
namespace vuro {

void addDailyPacksPage();
void addDailyLimitedPage();
void addGrowthFundPage();
void addGiftCodePage();
void addWeeklyPages();
void addOnlineRewardsPage();
void addFestivalGiftPage();

}  // namespace vuro
