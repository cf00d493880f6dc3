#pragma once

#include "features/chest/ChestData.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What a draw has brought: the items fly out of the chest one by one, and new pets then get their tip.
class ChestReward final : public Page<ChestReward> {
public:
    ChestReward();

    void showPrizes(int box, std::vector<ChestData::Prize> prizes);
    void showItem();  // goes on with the next
    void showSample() override;

private:
    Vec2 rewardpos(int index) const;
    void flyOut(int index);

    std::vector<ChestData::Prize> prizes_;
    int shown_ = 0;
};

}  // namespace vuro
