#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Counts the combat power up to its new value, over whatever is open; but it waits while somebody speaks.
class DegreeTips final : public Page<DegreeTips> {
public:
    DegreeTips() : Page("DegreeTips") {}

    // A gain that doesn't count yet is added to the next. Without force, nothing shows over the equipment guide.
    void showByDegree(int64_t oldPower, int64_t newPower, bool force = false);
    void initData(int64_t oldPower, int64_t newPower);
    void showSample() override;

    static Rect place();  // in the window, whether it shows or not

private:
    void AfterCreate() override;
    void Reset() override;
    void showIncrease(int64_t increase, int64_t newPower);
    void showNumber(int64_t value);

    std::optional<int64_t> unseenFrom_;  // where the first gain began that nobody has seen count yet
};

}  // namespace vuro
