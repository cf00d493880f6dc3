#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "base/Value.h"
#include "config/activities/ActivityConf.h"

namespace vuro {

// How far the player has come with an activity, and whether it runs.
struct ActivityState {
    int count = 0;
    int ln = 0;                    // liveness earned
    int status = 0;                // ev_status_…
    std::optional<int64_t> evEnd;  // server time
    std::optional<int> type;       // of the list that it came in; unset for one that opens soon
    bool completeFlag = false;

    static ActivityState from(const Value& record);
};

using ActivityStates = std::map<int, ActivityState>;
ActivityStates readActivityStates(const Value& list);

// An activity is about to start, starts or ends.
struct ActivityNotice {
    static constexpr int kEarly = 1, kSoon = 3, kStarted = 4, kEnded = 5;  // `key`

    int eventid = 0, key = 0, status = 0;

    static ActivityNotice from(const Value& record);
};

// What the row has to say for a notice; no seconds, no reminder.
struct ActivityReminder {
    std::string_view text;
    int seconds = 0;

    static ActivityReminder of(const ActivityRow& row, int key);
};

// An activity that only the server knows.
struct FestivalActivity {
    static constexpr int kNotStarted = 1, kRunning = 2;  // `state`; all else has ended

    std::string link, name, icon, levelText, description, timeText, rewardTypeIcon;
    int teamForm = 0, weight = 0, state = 0;
    int64_t startTime = 0;
    ActivityRow::Rewards rewards;

    static FestivalActivity from(const Value& record);
    ActivityRow row(int id) const;  // its texts point into this record
};

}  // namespace vuro
