#pragma once

#include "config/activities/ActivityConf.h"
#include "ui/page/BasePage.h"

namespace vuro {

// One activity in detail.
class ActivityDescUI final : public Page<ActivityDescUI> {
public:
    ActivityDescUI() : Page("ActivityDescUI") {}

    void showActivity(int id);  // nothing for one that is unknown
    void showSample() override { showActivity(2003); }

private:
    void AfterCreate() override { AddMask(true); }
    void setData(const ActivityRow& row);
};

}  // namespace vuro
