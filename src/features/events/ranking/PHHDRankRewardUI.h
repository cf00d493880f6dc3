/*
 * Declares the page that lists what each band of positions wins. It takes the tiers by value and
 * moves them into the list, so the page does not depend on the event record they came from.
 */
#pragma once

#include "features/events/ranking/RankCells.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What each band of positions wins in a ranking event.
class PHHDRankRewardUI final : public Page<PHHDRankRewardUI> {
public:
    PHHDRankRewardUI() : Page("PHHDRankRewardUI") {}

    void showUI(std::vector<RankRewardTier> tiers) {
        if (Show()) listRankTiers(get("listPanel"), get("unitPanel"), std::move(tiers), false);
    }

    void showSample() override {
        showUI({{"1", {{643, 10}, {5101, 3}, {303, 5}}},
                {"2", {{643, 6}, {5101, 2}}},
                {"3", {{643, 3}, {5101, 1}}},
                {"4~10", {{641, 10}}}});
    }
};

}  // namespace vuro
