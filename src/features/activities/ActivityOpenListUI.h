#pragma once

#include "config/activities/ActivityOpenListConf.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The weekly table. It lies over the calendar, as its third tab.
class ActivityOpenListUI final : public Page<ActivityOpenListUI> {
public:
    ActivityOpenListUI();

private:
    void AfterCreate() override;

    Ref<Node> makeLine(const ActivityOpenListConf::Row& row, int number) const;
    void backToCalendar(bool today);

    int wday = 1;  // 1 Sunday … 7 Saturday
};

}  // namespace vuro
