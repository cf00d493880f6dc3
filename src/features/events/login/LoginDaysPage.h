/*
 * Declares a hub page tied at construction to one LoginDays, which it holds by reference and does
 * not own, so the event must outlive the page.
 */
#pragma once

#include "features/events/login/LoginDays.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"

namespace vuro {

// The days of a login event.
class LoginDaysPage final : public HubPage {
public:
    LoginDaysPage(std::string layout, LoginDays& event) : HubPage(std::move(layout)), event_(event) {}

private:
    void AfterCreate() override;
    void refresh() override;
    void lqBtnClick(int day) const;

    LoginDays& event_;
    RewardList list_;
};

}  // namespace vuro
