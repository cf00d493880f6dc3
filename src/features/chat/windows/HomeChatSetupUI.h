#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Chooses the channels of the home screen's chat strip.
class HomeChatSetupUI final : public Page<HomeChatSetupUI> {
public:
    HomeChatSetupUI();

private:
    void AfterCreate() override;
    void BeforeClose() override;
};

}  // namespace vuro
