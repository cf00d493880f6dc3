/*
 * Declares a hub page over one LoginEvent, held by reference and not owned, so the event must
 * outlive the page and the claims its rows make.
 */
#pragma once

#include "features/events/login/LoginEvent.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"

namespace vuro {

// The days of a login event.
class LoginPage final : public HubPage {
public:
    LoginPage(std::string layout, LoginEvent& event) : HubPage(std::move(layout)), event_(event) {}

private:
    void AfterCreate() override;
    void refresh() override;
    void lqBtnClick(int day) const;

    LoginEvent& event_;
    RewardList list_;
};

}  // namespace vuro
