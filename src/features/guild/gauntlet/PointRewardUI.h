#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The result of a stage of the guild gauntlet.
class PointRewardUI final : public Page<PointRewardUI> {
public:
    PointRewardUI();

    void setData(const Value& result) { rewardData = result; }
    void showSample() override;

private:
    void AfterCreate() override;

    Value rewardData;
};

}  // namespace vuro
