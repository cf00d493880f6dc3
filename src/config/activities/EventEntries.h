/*
 * Holds two tables of dated events that share the date fields of EventWindow and differ in their
 * hours: one set for every day, or one set for each numbered day.
 */
#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

// Events that run between two dates.
namespace vuro {

struct EventWindow {
    int index, eventId;
    std::string_view eventName, beginDate, endDate, uiBeginDateTime, uiEndDateTime;
};

namespace DateEventEntryConf {

struct Row : EventWindow {
    // One text can hold several spans of hours, parted by "|".
    SmallList<std::string_view, 1> timeStr;  // the hours of every day
};

inline constexpr Row data[] = {
    {{1, 10001, "火力PK", "2015/1/25", "2015/1/30", "2015/1/25 0:00", "2015/1/30 0:00"},
     {"10:00:00-11:00:00|19:00:00-20:00:00"}},
};

constexpr const Row* getDataByIndex(int index) { return Table::numbered(data, index); }

// The first match wins and an unknown id gives null. Id 10001 also stands in the day table, so an
// id alone does not tell which table is meant.
constexpr const Row* getDataById(int eventId) {
    const Row* found = std::ranges::find(data, eventId, &Row::eventId);
    return found == std::end(data) ? nullptr : found;
}

}  // namespace DateEventEntryConf

namespace DayEventEntryConf {

struct Row : EventWindow {
    // The day numbers start at 0.
    SmallList<std::string_view, 2> dayTimeStr;  // a day's number, "_", its hours
};

inline constexpr Row data[] = {
    {{1, 10001, "开服活动", "2015/1/27", "2015/1/30", "2015/1/27 0:00", "2015/1/30 0:00"},
     {"0_10:00:00-11:00:00|19:00:00-20:00:00", "1_10:00:00-11:00:00|19:00:00-20:00:00"}},
};

constexpr const Row* getDataByIndex(int index) { return Table::numbered(data, index); }

}  // namespace DayEventEntryConf

}  // namespace vuro
