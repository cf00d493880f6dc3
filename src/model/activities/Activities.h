#pragma once

#include <array>
#include <set>

#include "base/Signal.h"
#include "core/constants/Activities.h"
#include "model/activities/ActivityRecords.h"

// What the server says about the day's activities, and the liveness that they have earned.
// A pointer, and the texts of a festival's row, hold until the next message is handled.
namespace vuro::Activities {

inline constexpr int showOpenLevel = 10;  // how far above the player's level "soon" reaches
inline constexpr std::array lqhyjlTb{20, 40, 60, 80, 100};

struct Events {
    Signal<> listsChanged;             // any state, or the festivals
    Signal<> festivalsChanged;         // the server has sent their list
    Signal<int, int> livenessChanged;  // from, to
    Signal<> claimsChanged;
    Signal<int> runEnded;  // the id of a timed activity; also when its next run follows at once
    Signal<const ActivityNotice&> reminderDue;
    Signal<> badgeStale;
    Signal<> dayTurned;
};
Events& events();

const ActivityState* getActivityDataById(int id);
int64_t getActivityLeftTimeById(int id);  // seconds; 0 unless it runs
bool checkActivityOpenById(int id);       // the player has its level, whether or not it runs

const std::map<int, FestivalActivity>& jrData();
std::optional<ActivityRow> buildJrHdConfById(int id);
std::optional<ActivityRow> rowOf(int id);  // the table's, or else a festival's
bool isFinished(int id);                   // and so needs no reminder

int hyTotal();
bool isClaimed(int step);
inline bool isClaimable(int step) { return step <= hyTotal() && !isClaimed(step); }
bool checkHydjlRedCircle();  // some step is claimable

// For whoever changes what the badge of the activity button depends on. It is worked out with the next frame.
inline void checkRedCircle() { events().badgeStale(); }
bool getEventListB();  // the timed list has been asked for
bool opFlag();         // the player has gone to a timed activity since the last new one came
void setOpFlag();

// Each list is asked for once between two resets.
void c2s_getDailyEventList();
void c2s_getEventList();
void c2s_getWellOpenEventList();
void c2s_getLiveness();
void c2s_getLivenessRewardLog();
void c2s_getLivenessReward(int step);
void askData();  // what can be swept; the answer opens that window

// What the server says.
void setDailyList(const ActivityStates& states);
void setTimedList(const ActivityStates& states);
void setComingList(const ActivityStates& states);
void applyNotice(const ActivityNotice& notice);
std::optional<ActivityNotice>& eventOnTimeTb();  // a notice that waits for the timed list
void setFestivals(std::map<int, FestivalActivity> festivals);
void setLiveness(int total);
void addClaims(const std::set<int>& steps);
void setFinishedEvents(std::set<int> ids);
void withdraw(int id);
void Reset();

}  // namespace vuro::Activities
