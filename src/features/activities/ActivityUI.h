#pragma once

#include "features/activities/ActivityLists.h"
#include "ui/list/TableViewWrap.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The calendar: the day's activities or those that open soon, above the chests that liveness earns.
class ActivityUI final : public Page<ActivityUI> {
public:
    ActivityUI();

    void rchdBtn();  // the tab of today
    void jjkqBtn();  // and of what opens soon
    void askForAll();
    bool showsToday() const { return showsToday_; }

    void showSample() override;

private:
    void AfterCreate() override;

    TableViewWrap* makeList(std::string_view panel, std::string_view pattern, std::vector<int>& ids);
    void fillEntry(Node& entry, int id);
    void turnTo(bool today);
    void changeListType();
    void cjBtnClick(int id);

    void setHyPro();
    void showRewardItem();
    void setHyjlStatus();

    bool showsToday_ = true;
    ActivityLists lists_;
    Weak<TableViewWrap> listView, xsListView;
};

// The row of tabs that the calendar and the weekly table share.
void showCalendarTabs(const Node& page, std::string_view current);

}  // namespace vuro
