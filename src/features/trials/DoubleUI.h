#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The points that double the experience of the demon hunt.
class DoubleUI final : public Page<DoubleUI> {
public:
    DoubleUI();

    void setData(const Value& record);
    static void showTips(const Value& record);
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { unlock = lock = logcnt = 0; }
    void initData();
    void goToTask();

    int unlock = 0, lock = 0, logcnt = 0;  // claimed; still held
};

}  // namespace vuro
