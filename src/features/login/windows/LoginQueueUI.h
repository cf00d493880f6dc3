#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The wait for a place on a full server.
class LoginQueueUI final : public Page<LoginQueueUI> {
public:
    LoginQueueUI();

    void SetData(const Value& reply);  // shows it, and asks again after a while
    void showSample() override;
};

}  // namespace vuro
