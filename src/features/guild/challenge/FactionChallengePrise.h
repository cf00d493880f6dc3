#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The prizes of one level of the guild challenge.
class FactionChallengePrise final : public Page<FactionChallengePrise> {
public:
    FactionChallengePrise() : Page("FactionChallengePrise") {}
    void showSample() override;

    std::optional<int> mRankLevelId;

private:
    void AfterCreate() override;

    Rows rows_;
};

}  // namespace vuro
