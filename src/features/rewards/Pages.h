#pragma once

// Each gives the hub the page of its type.
namespace vuro {

void addSignPage();
void addSevenDaysPage();
void addLevelGiftsPage();
void addFirstRechargePage();
void addCumulativeRechargePage();
void addLimitedOffersPage();
void addLimitedPackPage();
void addCardPage();
void addLoginEventPage();
void addWordEventPage();
void addLuckyWheelPage();

}  // namespace vuro
