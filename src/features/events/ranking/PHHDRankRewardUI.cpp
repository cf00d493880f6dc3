/*
 * Opens the reward page of a ranking event and lists its tiers with their bands as text, without
 * medals. The list is filled only when Show succeeds.
 */
#include "features/events/ranking/PHHDRankRewardUI.h"

#include "features/events/ranking/RankCells.h"

namespace vuro {

void PHHDRankRewardUI::showUI(std::vector<RankRewardTier> tiers) {
    if (Show()) listRankTiers(get("listPanel"), get("unitPanel"), std::move(tiers), false);
}

void PHHDRankRewardUI::showSample() {
    showUI({{"1", {{643, 10}, {5101, 3}, {303, 5}}},
            {"2", {{643, 6}, {5101, 2}}},
            {"3", {{643, 3}, {5101, 1}}},
            {"4~10", {{641, 10}}}});
}

}  // namespace vuro
