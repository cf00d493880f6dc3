/*
 * Builds the weekly table, one line per opening time with seven day columns, and marks the column
 * of the current day. AfterCreate reads the weekday first, because makeLine needs it for that
 * mark. The tab buttons lead back to the calendar, and a cell with an activity opens its details.
 */
#include "features/activities/ActivityOpenListUI.h"

#include "base/Clock.h"
#include "engine/widget/ScrollView.h"
#include "features/activities/ActivityDescUI.h"
#include "features/activities/ActivityUI.h"
#include "model/activities/Activities.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

constexpr int kDays = 7;

}  // namespace

ActivityOpenListUI::ActivityOpenListUI() : Page("ActivityOpenListUI") {
    // The calendar lies underneath and has to go too, or closing the table would only uncover it.
    button("btnClose", [this] {
        Close();
        ActivityUI::getInstance().Close();
    });
    button("rchdBtn", [this] { backToCalendar(true); });
    button("jjkqBtn", [this] { backToCalendar(false); });
}

void ActivityOpenListUI::AfterCreate() {
    if (ActivityUI::getInstance().IsShow()) AddMask(false, 0);
    showCalendarTabs(*bg(), "hdzlTabBtn");
    // tm_wday runs from 0 for Sunday to 6 for Saturday; one is added to match the numbering of
    // wday.
    wday = Clock::localTime(Clock::wall()).tm_wday + 1;
    for (int day = 1; day <= kDays; ++day) get(valueToString("wdayImg_", day)).setVisible(day == wday);

    const auto rows = ActivityOpenListConf::getData();
    ScrollView& list = get<ScrollView>("listView");
    const float lineHeight = get("PanelUnit1").height();
    list.setInnerSize({list.width(), lineHeight * static_cast<float>(rows.size())});
    for (int number = 1; const ActivityOpenListConf::Row& row : rows) {
        list.content().add(makeLine(row, number))->setY(list.innerSize().height - lineHeight * float(number));
        ++number;
    }
    list.jumpToTop();
    // The weekday is read only while the window is built, so a new day calls for showing it again.
    watch(Activities::events().dayTurned, [this] { Show(); });
}

Ref<Node> ActivityOpenListUI::makeLine(const ActivityOpenListConf::Row& row, int number) const {
    const Ref<Node> line = make<Node>();
    line->setName(valueToString("line", number));
    const auto addCell = [&](std::string_view pattern, int column) -> Widget& {
        Widget& cell = *line->add(get(pattern).cloneAs<Widget>(), 0, valueToString("column", column));
        cell.setVisible(true);
        // Each cell is placed by its own width, so the columns meet only if PanelUnit1 and
        // PanelUnit2 are equally wide.
        cell.setPosition(cell.width() * static_cast<float>(column), 0);
        SetChildNodeVisible(&cell, "imgBg1", number % 2 == 1);
        SetChildNodeVisible(&cell, "imgBg2", number % 2 == 0);
        return cell;
    };
    SetWidgetText(&addCell("PanelUnit1", 0), "txtTime", valueToString(row.time[0], ":", row.time[1]));

    // Day columns run from Monday to Sunday after the time in column 0: Monday, wday 2, is column
    // 1, and Sunday, wday 1, is column 7.
    const int today = wday == 1 ? kDays : wday - 1;
    for (int column = 1; const ActivityOpenListConf::Cell& activity : row.days()) {
        Widget& cell = addCell("PanelUnit2", column);
        SetChildNodeVisible(&cell, "imgNow", column++ == today);
        SetWidgetText(&cell, "txtName", activity.name);
        // The id is copied, since the handler outlives the loop's reference. Cells with id 0 stay
        // without a click.
        if (activity.id != 0) cell.onClick([id = activity.id] { ActivityDescUI::getInstance().showActivity(id); });
    }
    return line;
}

void ActivityOpenListUI::backToCalendar(bool today) {
    Close();
    ActivityUI& calendar = ActivityUI::getInstance();
    if (!calendar.IsShow() && !calendar.Show()) return;
    // Switches only when the calendar shows the other list.
    if (calendar.showsToday() != today) today ? calendar.rchdBtn() : calendar.jjkqBtn();
}

}  // namespace vuro
