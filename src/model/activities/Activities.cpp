/*
 * Keeps the server's word on activities, festivals and liveness in one `state` object and tells
 * the rest of the program through the signals of events(). The c2s_ functions send the requests;
 * the setters, applyNotice, addClaims and withdraw take in what comes back. They change the state
 * before they fire the matching signal, so a listener reads the new values. A flag per list keeps
 * a request from being repeated until a reset, or a message that makes the list stale, clears it.
 */
#include "model/activities/Activities.h"

#include <algorithm>
#include <utility>

#include "core/func/Times.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"

namespace vuro::Activities {

namespace {

// Reset replaces this object whole, so a field added here is cleared with the rest. That includes
// the request flags, after which the lists can be asked for again.
struct State {
    ActivityStates data;
    std::map<int, FestivalActivity> jrData;
    std::set<int> finishEventsData, hyRewardLogTb;
    std::optional<ActivityNotice> eventOnTimeTb;
    int hyTotal = 0;
    bool opFlag = false;
    bool getDailyEventListB = false, getEventListB = false, getWellOpenEventListB = false;
    bool getLivenessB = false, getLivenessRewardLogB = false;
} state;

// The flag is set on sending, not on the answer, so a second call while the answer is under way
// sends nothing.
void askOnce(bool& asked, const char* request) {
    if (!std::exchange(asked, true)) NetSendScript(request);
}

void askTimedListAgain() {
    state.getEventListB = false;
    c2s_getEventList();
}

// A limit decides by count alone: with a limit of 3, count 3 is complete and count 2 is not,
// whatever the status. Without a limit, only a timed activity in status 7 or 8 is complete. An id
// that the table lacks is not.
bool isComplete(int id, const ActivityState& activity) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    if (!row) return false;
    if (row->totalCnt != ActivityRow::kNoLimit) return activity.count >= row->totalCnt;
    return activity.type == ActivityRow::kTimed && (activity.status == ev_status_7 || activity.status == ev_status_8);
}

void store(int id, ActivityState activity, int type) {
    // The type must be set before isComplete, which reads it.
    activity.type = type;
    activity.completeFlag = isComplete(id, activity);
    state.data[id] = activity;
}

// A run ends when the status leaves 6, or when it is still 6 but the end time differs: 1000 before
// and 2000 now means that the next run has already begun. An old record without an end time can't
// show this.
bool endsRun(const ActivityState& before, const ActivityState& now) {
    if (before.status != ev_status_6) return false;
    return now.status != ev_status_6 || (before.evEnd && now.evEnd != before.evEnd);
}

void changed() {
    events().listsChanged();
    checkRedCircle();
}

}  // namespace

Events& events() {
    static Events signals;
    return signals;
}

const ActivityState* getActivityDataById(int id) {
    const auto found = state.data.find(id);
    return found == state.data.end() ? nullptr : &found->second;
}

int64_t getActivityLeftTimeById(int id) {
    const ActivityState* activity = getActivityDataById(id);
    if (!activity || activity->status != ev_status_6) return 0;
    const int64_t now = Func::getCurServerTime();
    // A missing end counts as now, and a past one is raised to now, so the result is never
    // negative: at 500, an end of 620 gives 120 and one of 480 gives 0.
    return std::max(activity->evEnd.value_or(now), now) - now;
}

bool checkActivityOpenById(int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    return row && row->level <= OwnPlayer::getInstance().getSelfLevel();
}

const std::map<int, FestivalActivity>& jrData() { return state.jrData; }

std::optional<ActivityRow> buildJrHdConfById(int id) {
    const auto found = state.jrData.find(id);
    if (found == state.jrData.end()) return std::nullopt;
    return found->second.row(id);
}

std::optional<ActivityRow> rowOf(int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    // A table row of the festival type is passed over, so the server's record describes it;
    // without such a record there is no row.
    if (row && row->type != ActivityRow::kFestival) return *row;
    return buildJrHdConfById(id);
}

bool isFinished(int id) { return state.finishEventsData.contains(id); }

int hyTotal() { return state.hyTotal; }
bool isClaimed(int step) { return state.hyRewardLogTb.contains(step); }
bool checkHydjlRedCircle() { return std::ranges::any_of(lqhyjlTb, isClaimable); }

bool getEventListB() { return state.getEventListB; }
bool opFlag() { return state.opFlag; }

void setOpFlag() {
    state.opFlag = true;
    checkRedCircle();
}

void c2s_getDailyEventList() { askOnce(state.getDailyEventListB, "c2s_getDailyEventList"); }

void c2s_getEventList() {
    NetSendScript("c2s_fb_info");  // the badge depends on the guild boss
    askOnce(state.getEventListB, "c2s_getEventList");
}

void c2s_getWellOpenEventList() { askOnce(state.getWellOpenEventListB, "c2s_getWellOpenEventList"); }
void c2s_getLiveness() { askOnce(state.getLivenessB, "c2s_getLiveness"); }
void c2s_getLivenessRewardLog() { askOnce(state.getLivenessRewardLogB, "c2s_getLivenessRewardLog"); }
void c2s_getLivenessReward(int step) { NetSendScript("c2s_getLivenessReward", Value::table({{"phase", step}})); }
void askData() { NetSendScript("SDM_C2S_1"); }

void setDailyList(const ActivityStates& states) {
    for (const auto& [id, activity] : states) store(id, activity, ActivityRow::kDaily);
    events().listsChanged();
}

void setTimedList(const ActivityStates& states) {
    for (const auto& [id, activity] : states) {
        const ActivityState* before = getActivityDataById(id);
        // New means not known at all, or known only from the coming list, which leaves the type
        // unset.
        if (!before || !before->type) state.opFlag = false;
        // Must be worked out before store, because `before` points to the very record that store
        // overwrites. The signal waits until afterwards, so listeners see the new state.
        const bool ended = before && endsRun(*before, activity);
        store(id, activity, ActivityRow::kTimed);
        if (ended) events().runEnded(id);
    }
    changed();
}

void setComingList(const ActivityStates& states) {
    for (const auto& [id, activity] : states) state.data[id] = activity;
    events().listsChanged();
}

void applyNotice(const ActivityNotice& notice) {
    const auto known = state.data.find(notice.eventid);
    if (known == state.data.end()) {
        // There is room for one waiting notice; a later one for an unknown id replaces it.
        state.eventOnTimeTb = notice;
        return askTimedListAgain();
    }
    ActivityState& activity = known->second;
    if (notice.key == ActivityNotice::kStarted) {
        activity.status = ev_status_6;
        activity.count = activity.ln = 0;
        activity.completeFlag = false;
        events().reminderDue(notice);
    } else if (notice.key == ActivityNotice::kEnded) {
        // With the status no longer 6, a timed list that follows doesn't report the same end again
        // through endsRun.
        activity.status = ev_status_7;
        events().runEnded(notice.eventid);
    }
    changed();
}

std::optional<ActivityNotice>& eventOnTimeTb() { return state.eventOnTimeTb; }

void setFestivals(std::map<int, FestivalActivity> festivals) {
    state.jrData = std::move(festivals);
    events().listsChanged();
    events().festivalsChanged();
}

void setLiveness(int total) {
    // The exchange happens before the listeners run: going from 30 to 50 they get (30, 50), while
    // hyTotal() already gives 50.
    events().livenessChanged(std::exchange(state.hyTotal, total), total);
    checkRedCircle();
}

void addClaims(const std::set<int>& steps) {
    // Adds to the claims known so far, so a message may carry just the new steps, and a repeated
    // step does no harm.
    state.hyRewardLogTb.insert(steps.begin(), steps.end());
    events().claimsChanged();
    checkRedCircle();
}

void setFinishedEvents(std::set<int> ids) {
    state.finishEventsData = std::move(ids);
    // Both flags are cleared, as the daily and the timed list are wanted afresh even if they were
    // asked for before.
    state.getDailyEventListB = false;
    c2s_getDailyEventList();
    askTimedListAgain();
}

void withdraw(int id) {
    state.data.erase(id);
    changed();
}

void Reset() {
    // The state is emptied before the signals, so a listener finds no activities left, while the
    // old copy still supplies the ids that were running.
    const State before = std::exchange(state, {});
    for (const auto& [id, activity] : before.data) {
        if (activity.status == ev_status_6) events().runEnded(id);
    }
    changed();
}

}  // namespace vuro::Activities
