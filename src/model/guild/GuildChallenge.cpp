/*
 * Holds the levels and prizes of the guild challenge and sends the requests for them. mPriseData
 * gathers the prizes told since the last Reset by level and task, while mLevelPriseData is the
 * sorted selection for display. setPrizes and setProgress note the claimable prizes before they
 * change anything, so that listPrizes can signal only a real difference.
 */
#include "model/guild/GuildChallenge.h"

#include <algorithm>
#include <map>
#include <set>
#include <tuple>

#include "network/NetSend.h"

namespace vuro::GuildChallenge {

namespace {

using PriseId = std::pair<int, int>;  // level and task

struct State {
    std::vector<Level> mLevelData;
    std::map<PriseId, Prize> mPriseData;
    std::vector<Prize> mLevelPriseData;
    int listsAskedFor = 0;
} held;

std::set<PriseId> claimable() {
    std::set<PriseId> ids;
    for (const auto& [id, prize] : held.mPriseData) {
        if (prize.status == Prize::kClaimable) ids.insert(id);
    }
    return ids;
}

// Each id must already be in mPriseData, or at() throws; both callers take theirs from there. The
// ids arrive ordered by level and task, and the stable sort keeps that order within claimable,
// waiting and other prizes.
void listPrizes(const std::set<PriseId>& ids, const std::set<PriseId>& claimableBefore) {
    held.mLevelPriseData.clear();
    for (const PriseId& id : ids) held.mLevelPriseData.push_back(held.mPriseData.at(id));
    std::ranges::stable_sort(held.mLevelPriseData, {}, [](const Prize& prize) {
        return std::tuple(prize.status != Prize::kClaimable, prize.status != Prize::kWaiting);
    });
    events().prizesChanged();
    if (claimable() != claimableBefore) events().claimableChanged();
}

}  // namespace

Events& events() {
    static Events all;
    return all;
}

const std::vector<Level>& levels() { return held.mLevelData; }
const std::vector<Prize>& prizes() { return held.mLevelPriseData; }

// Looks at all prizes held, not just those in the displayed selection.
bool checkRedCircle(std::optional<int> levelId) {
    return std::ranges::any_of(claimable(), [&](const PriseId& id) { return !levelId || id.first == levelId; });
}

void requstChallenge() {
    ++held.listsAskedFor;
    NetSendScript("BPTZ_C2S_1", {}, kEachTapCounts);  // since they are counted
}

void requestPrizes(const Value& levelId) { NetSendScript("BPTZ_C2S_2", Value::table({{"guan", levelId}})); }
void challenge(int levelId) { NetSendScript("BPTZ_C2S_3", Value::table({{"guan", levelId}})); }

void claim(const Prize& prize) {
    NetSendScript("BPTZ_C2S_4", Value::table({{"guan", prize.levelId}, {"index", prize.taskId}}));
}

void setLevels(const Value& byLevel) {
    held.mLevelData.clear();
    for (const auto& [id, level] : byLevel.entries())
        held.mLevelData.push_back({id.toInt(), level["1"].toInt(), level["2"].toInt(), readRewardItems(level["3"])});
    std::ranges::sort(held.mLevelData, {}, &Level::levelId);
    // Each list uses up one request: after two requests the first two lists count as asked for and
    // a third does not. Counting down before the signal lets a handler ask again without upsetting
    // the count.
    const bool unasked = held.listsAskedFor == 0;
    if (!unasked) --held.listsAskedFor;
    events().levelsChanged(unasked);
}

void setPrizes(const Value& byLevelAndTask) {
    const std::set<PriseId> before = claimable();
    std::set<PriseId> told;
    for (const auto& [levelId, tasks] : byLevelAndTask.entries()) {
        for (const auto& [taskId, task] : tasks.entries()) {
            const PriseId id{levelId.toInt(), taskId.toInt()};
            // Prizes that the message leaves out remain in the map and still count as claimable if
            // they were, but they drop out of the displayed selection.
            held.mPriseData[id] = {id.first,          id.second,         task["1"].toInt(),
                                   task["3"].toInt(), task["4"].toInt(), readRewardItems(task["5"])};
            told.insert(id);
        }
    }
    listPrizes(told, before);
}

void setProgress(const Value& countByLevel) {
    const std::set<PriseId> before = claimable();
    for (auto& [id, prize] : held.mPriseData) {
        const std::optional<int> count = countByLevel[prize.levelId].maybeInt();
        if (!count) continue;
        prize.neednum = *count;
        // Only a waiting prize moves on, for instance when the count reaches 5 of 5. A lower count
        // later does not take the claimable status back.
        if (prize.status == Prize::kWaiting && prize.neednum >= prize.maxnum) prize.status = Prize::kClaimable;
    }
    // The selection holds copies, so the same ids are listed again to pick up the new counts.
    std::set<PriseId> listed;
    for (const Prize& prize : held.mLevelPriseData) listed.insert({prize.levelId, prize.taskId});
    listPrizes(listed, before);
}

void Reset() {
    // Must be asked before the wipe, which empties the prizes. The request count is cleared too,
    // so a list that arrives afterwards counts as unasked.
    const bool hadClaimable = checkRedCircle();
    held = {};
    if (hadClaimable) events().claimableChanged();
}

}  // namespace vuro::GuildChallenge
