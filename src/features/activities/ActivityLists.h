#pragma once

#include <vector>

#include "config/activities/ActivityConf.h"

// What the calendar lists, in which order, and what each entry offers.
namespace vuro {

struct ActivityLists {
    std::vector<int> curListData, xsListData;  // ids: the daily activities; the timed ones and the festivals
    int tuiJianId = 0;                         // the recommended one

    static ActivityLists ofToday();
    static ActivityLists comingSoon();
};

enum class EntryMode { Locked, Time, Text, Done, Go, Blank, Opened, NotStarted, Ended };
EntryMode entryModeOf(const ActivityRow& row);

}  // namespace vuro
