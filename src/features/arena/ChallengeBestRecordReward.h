#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The player has beaten his best rank in the arena.
class ChallengeBestRecordReward final : public Page<ChallengeBestRecordReward> {
public:
    ChallengeBestRecordReward();

    void setInfo(const Value& message);  // for the next Show
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { setInfo({}); }

    int coin_ = 0, bestBefore_ = 0, rank_ = 0;
};

}  // namespace vuro
