#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A picture of the baby, to be shared with a friend (tab 1) or on the timeline (tab 2).
class ShareBabyUI final : public Page<ShareBabyUI> {
public:
    ShareBabyUI();

    void SelTab(int tab);

private:
    void AfterCreate() override;
    void share() const;

    int tab_ = 1;
};

}  // namespace vuro
