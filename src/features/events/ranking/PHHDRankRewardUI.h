#pragma once

#include "features/events/ranking/RankEvents.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What each band of positions wins in a ranking event.
class PHHDRankRewardUI final : public Page<PHHDRankRewardUI> {
public:
    PHHDRankRewardUI() : Page("PHHDRankRewardUI") {}

    void showUI(std::vector<RankRewardTier> tiers);
    void showSample() override;
};

}  // namespace vuro
