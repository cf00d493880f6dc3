#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// An entry of the activity calendar.
struct ActivityRow {
    static constexpr int kLivenessChests = -1, kDaily = 0, kTimed = 1, kFestival = 2;  // `type`
    static constexpr int kNoLimit = -1;                                                // `totalCnt`
    using Rewards = SmallList<int, 40>;

    int id = 0;
    std::string_view name;
    int type = kDaily;
    int level = 0;
    int weight = 0, index = 0;  // the calendar's order, then `id`
    int teamType = 0;           // 0 any, 1 alone, 2 in a team
    std::string_view rwxsTxt;   // the same in words
    int refreshType = 0;        // counted by the day (0) or the week (1)
    int totalCnt = 0;
    int perHyValue = 0, totalHyValue = 0;  // liveness points: each time, at most
    int tuiJianNum = 0;                    // the highest is recommended
    int taskTuiJianCnt = 0;
    std::string_view openTime, openDesc;  // the second stands in for the first
    std::string_view hdsjTxt, djxsTxt;    // time and level, for the detail window
    std::string_view descContent;         // rich text
    std::string_view icon, rewardTypeIcon;
    int shape = 0;             // number of a stage picture
    std::string_view dumpUrl;  // link key of the join button; may be empty
    int factionFlag = 0;
    std::string_view tipsDesc1, tipsDesc2, tipsDesc3;  // reminders for the notice kinds 1, 3 and 4
    int tipsTime1 = 0, tipsTime2 = 0, tipsTime3 = 0;   // their seconds; 0: none
    Rewards reward;                                    // item ids
};

namespace ActivityConf {

std::span<const ActivityRow> data();
const ActivityRow* getDataById(int id);
const ActivityRow& livenessChests();  // its rewards are the chests for 20, 40 … 100 points

}  // namespace ActivityConf

}  // namespace vuro
