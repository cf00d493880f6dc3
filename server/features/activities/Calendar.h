#pragma once

#include <functional>

#include "base/Signal.h"
#include "server/Goods.h"
#include "server/Player.h"

// The calendar lists the rows of ActivityConf that a feature has offered, counts them and pays liveness for them.
//
//     offerActivity(server, 2001, inRounds(10 * 60, 2 * 60));  // in the feature's registration
//     if (!requireActivity(player, 2001)) return;              // at its entrance
//     countActivity(player, 2001);                             // when he has done it once
namespace vuro::server {

// In seconds of the wall clock; `end` lies outside.
struct ActivityRun {
    int64_t begin = 0, end = 0;

    bool covers(int64_t time) const { return begin <= time && time < end; }
    bool operator==(const ActivityRun&) const = default;
};

// The run that goes on at that time, or else the next one.
using ActivitySchedule = std::function<ActivityRun(int64_t now)>;
ActivityRun allDay(int64_t now);
ActivitySchedule inRounds(int openSeconds, int pauseSeconds);  // the first begins when the server starts

// Only a timed row heeds its schedule.
void offerActivity(Server& server, int id, ActivitySchedule schedule = allDay);
bool isActivityOffered(Server& server, int id);
ActivityRun activityRun(Server& server, int id);
bool isActivityRunning(Server& server, int id);

// False, with a notice, below the row's level and between two runs. The count is the caller's to check.
bool requireActivity(Player& player, int id);

// Today, or this week where the row counts so. Liveness is paid for the row's `totalCnt` times at most.
int timesDone(const Role& role, int id);
int timesLeft(const Role& role, int id);
bool hasEverDone(const Role& role, int id);
Goods countActivity(Player& player, int id, int times = 1);  // what he has been given for it on top, for the verdict
int livenessOf(const Role& role);

struct CalendarEvents {
    Signal<Player&, int, Goods&> counted;              // the activity's id, and what listeners have given him for it
    Signal<Player&> dayTurned;                         // for each player at midnight, and at his login
    Signal<const Player&, Value&> listingFestivals;    // features set their records, by id
    std::map<int, bool (*)(const Role&)> isOver;       // of activities that can be done once and for all, by id
    std::map<int, bool (*)(const Player&)> mayGoBack;  // to one that is counted already
};

}  // namespace vuro::server
