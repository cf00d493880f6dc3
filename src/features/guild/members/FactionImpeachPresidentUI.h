#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Starting and supporting the removal of a leader who stays away. The rules are the server's.
class FactionImpeachPresidentUI final : public Page<FactionImpeachPresidentUI> {
public:
    FactionImpeachPresidentUI();

    void setInfo(const Value& info);
    void showSample() override;

private:
    void AfterCreate() override;
    void countDown(const std::string& label, int64_t endsAt);

    int status_ = 0;
};

}  // namespace vuro
