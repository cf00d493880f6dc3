#pragma once

#include "model/activities/ActivityRecords.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Reminds of an activity that starts, and offers to go there. It goes away by itself.
class ActivityTipsUI final : public Page<ActivityTipsUI> {
public:
    ActivityTipsUI();

    // Unless the player is busy or has done it. A fight ends and its verdict is read first.
    void showTips(const ActivityNotice& notice, bool hasWaited = false);
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override { data = nullptr; }
    void Reset() override;

    void setData(const ActivityRow& row, const ActivityNotice& notice);
    void go();

    const ActivityRow* data = nullptr;
};

}  // namespace vuro
