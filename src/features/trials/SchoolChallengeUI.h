#pragma once

#include <array>

#include "ui/page/BasePage.h"

namespace vuro {

// The week's challenge tasks of one, two and three stars.
class SchoolChallengeUI final : public Page<SchoolChallengeUI> {
public:
    SchoolChallengeUI();

    void showWith(const Value& state);
    void setData(const Value& state);  // ignored while it is closed
    void showSample() override;

private:
    void AfterCreate() override;
    void sendRequest(std::optional<int> state, int difficulty) const;

    std::array<std::optional<int>, 3> states_;
    int task_id = 0;
};

}  // namespace vuro
