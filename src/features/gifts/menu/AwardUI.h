#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The older menu of rewards: each entry opens a window of its own.
class AwardUI final : public Page<AwardUI> {
public:
    AwardUI() : Page("AwardUI") {}
    void showSample() override;

private:
    void AfterCreate() override;
};

}  // namespace vuro
