#pragma once

#include <optional>
#include <vector>

#include "model/rewards/RewardHub.h"

// The three groups into which the hub's entries fall. The selected one is always that of the shown entry.
namespace vuro::RewardHub {

inline constexpr int kRecommendTab = 1, kWelfareTab = 2, kDiscountTab = 3;

// A type without a tab is logged, counts as welfare, and is listed nowhere.
std::optional<int> getDataIdTabExist(int type);
int getDataIdTab(int type);
int getSelTabIndex();

std::vector<HubEntry> entriesOfTab(int tab);
bool isTabRed(int tab);

}  // namespace vuro::RewardHub
