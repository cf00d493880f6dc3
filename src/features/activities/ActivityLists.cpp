/*
 * Chooses which activities the calendar lists, sorts them, picks the one to recommend and tells
 * what each entry offers. ofToday and comingSoon walk the config table, keep rows by level and
 * known state, and let add split them into daily and timed lists. entryModeOf is asked separately
 * for each row and takes the player's level first, then the rules of the row's type.
 */
#include "features/activities/ActivityLists.h"

#include <algorithm>
#include <tuple>

#include "core/platform/ShareSDKInterface.h"
#include "model/activities/Activities.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

namespace {

using namespace Activities;

constexpr int kSharing = 1041;

int ownLevel() { return OwnPlayer::getInstance().getSelfLevel(); }

// The id comes last to break ties, so entries of equal weight and index keep a fixed order.
auto tableOrder(int id) {
    const ActivityRow row = rowOf(id).value_or(ActivityRow{});
    return std::tuple(row.weight, row.index, id);
}

// A festival counts as running and not completed.
auto orderOfToday(int id) {
    const ActivityState* state = getActivityDataById(id);
    // false sorts before true, and completion weighs more than running: an unfinished activity
    // that is not running (false, true) comes before a completed one that runs (true, false).
    return std::tuple(state && state->completeFlag, state && state->status != ev_status_6, tableOrder(id));
}

void add(ActivityLists& lists, const ActivityRow& row) {
    if (row.type == ActivityRow::kDaily) lists.curListData.push_back(row.id);
    if (row.type == ActivityRow::kTimed) lists.xsListData.push_back(row.id);
}

void sort(ActivityLists& lists, auto order) {
    std::ranges::sort(lists.curListData, {}, order);
    std::ranges::sort(lists.xsListData, {}, order);
}

// Needs ids that have both a row and a state, as ofToday guarantees for the daily list. The
// comparison is strict, so numbers 3, 5, 5 give the first 5, and a number of 0 never wins. The
// result is 0 when nothing qualifies.
int recommendedOf(const std::vector<int>& ids) {
    int best = 0, bestNumber = 0;
    for (const int id : ids) {
        const ActivityRow& row = *ActivityConf::getDataById(id);
        if (row.tuiJianNum <= bestNumber || row.totalHyValue == 0 || getActivityDataById(id)->ln >= row.totalHyValue)
            continue;
        best = id;
        bestNumber = row.tuiJianNum;
    }
    return best;
}

EntryMode dailyMode(const ActivityRow& row, const ActivityState& state) {
    if (row.totalCnt == ActivityRow::kNoLimit) return row.openTime.empty() ? EntryMode::Go : EntryMode::Time;
    if (state.count >= row.totalCnt) return EntryMode::Done;
    // These two offer the button even without a link.
    if (row.id == xingJiangXiaFanId || row.id == diShaXingYunId) return EntryMode::Go;
    return row.dumpUrl.empty() || row.dumpUrl == "0" ? EntryMode::Blank : EntryMode::Go;
}

EntryMode timedMode(const ActivityRow& row, const ActivityState& state) {
    const bool reached = state.count >= row.totalCnt;
    // Status 8 alone is not enough: with 2 of 2 attempts used the entry is done, with 1 of 2 it
    // falls through to the opening text or time.
    if (state.status == ev_status_8 && reached) return EntryMode::Done;
    if (state.status != ev_status_6) return row.openTime.empty() ? EntryMode::Text : EntryMode::Time;
    // While the activity runs, one without a limit is never done, whatever its count.
    if (row.totalCnt != ActivityRow::kNoLimit && reached) return EntryMode::Done;
    return row.dumpUrl.empty() ? EntryMode::Opened : EntryMode::Go;
}

EntryMode festivalMode(const FestivalActivity& festival) {
    if (festival.state == FestivalActivity::kNotStarted) return EntryMode::NotStarted;
    if (festival.state != FestivalActivity::kRunning) return EntryMode::Ended;
    return festival.link.empty() ? EntryMode::Opened : EntryMode::Go;
}

}  // namespace

ActivityLists ActivityLists::ofToday() {
    ActivityLists lists;
    for (const ActivityRow& row : ActivityConf::data()) {
        const ActivityState* state = getActivityDataById(row.id);
        // The state must be of the row's own type; a mismatch drops the activity from the list.
        if (!state || state->type != row.type || row.level > ownLevel()) continue;
        if (row.id != kSharing || ShareSDKInterface::isChannelSupport()) add(lists, row);
    }
    for (const auto& [id, festival] : jrData()) lists.xsListData.push_back(id);
    sort(lists, orderOfToday);
    // Runs after the sort, because among equal numbers the earlier entry wins.
    lists.tuiJianId = recommendedOf(lists.curListData);
    return lists;
}

ActivityLists ActivityLists::comingSoon() {
    ActivityLists lists;
    for (const ActivityRow& row : ActivityConf::data()) {
        // Both bounds are exclusive: at level 30 with a showOpenLevel of 10, levels 31 to 39 are
        // listed.
        if (row.level > ownLevel() && row.level < ownLevel() + showOpenLevel && getActivityDataById(row.id))
            add(lists, row);
    }
    sort(lists, tableOrder);
    return lists;
}

EntryMode entryModeOf(const ActivityRow& row) {
    // Comes before the type rules, so everything from comingSoon shows as locked.
    if (row.level > ownLevel()) return EntryMode::Locked;
    if (row.type == ActivityRow::kFestival) return festivalMode(jrData().at(row.id));
    const ActivityState* known = getActivityDataById(row.id);
    const ActivityState state = known ? *known : ActivityState{};
    return row.type == ActivityRow::kDaily ? dailyMode(row, state) : timedMode(row, state);
}

}  // namespace vuro
