#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Offers to play on, to quit, or to sign in with another account.
class ExitUI final : public Page<ExitUI> {
public:
    ExitUI();

    void playOn();  // unless it is too late

private:
    enum class Goal { Quit, SwitchAccount };

    void AfterCreate() override;
    void BeforeClose() override;

    void askToLeave(Goal goal);
    void leave(Goal goal);
};

}  // namespace vuro
