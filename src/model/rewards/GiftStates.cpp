/*
 * Holds the claim states of two gift tables, the seven days and the level gifts. Each set()
 * rebuilds its map from a server record and then fires changed, so listeners see the finished
 * state. The queries go through stateIn and countOf and read nothing but that map and the config
 * table. A claim only sends a request; the state stays as it is until the next set().
 */
#include "model/rewards/GiftStates.h"

#include <algorithm>

#include "network/NetSend.h"

namespace vuro {

namespace {

using States = std::map<int, ClaimState>;

// A key without an entry also reads as NotReached; knows() tells the two apart.
ClaimState stateIn(const States& states, int key) {
    const auto found = states.find(key);
    return found == states.end() ? ClaimState::NotReached : found->second;
}

size_t countOf(const States& states, ClaimState wanted) {
    return std::ranges::count(states, wanted, &States::value_type::second);
}

// The partition is stable, so both groups keep the table's order: rows 1, 2, 3 with 1 claimed
// become 2, 3, 1. The pointers lead into the table itself.
template <class Row>
std::vector<const Row*> claimedLast(std::span<const Row> table, int Row::*key, const States& states) {
    std::vector<const Row*> rows;
    for (const Row& row : table) rows.push_back(&row);
    std::ranges::stable_partition(rows,
                                  [&](const Row* row) { return stateIn(states, row->*key) != ClaimState::Claimed; });
    return rows;
}

}  // namespace

void SevenDaysData::set(const Value& state) {
    days_.clear();
    for (const SevenDaysGiftsConf::Row& row : SevenDaysGiftsConf::getData()) {
        const Value& day = state[row.day];
        // A day the record leaves out gets no entry, so knows() is false for it.
        if (day.isNothing()) continue;
        // A taken award outweighs "canget": with both at 1 the day is Claimed.
        days_[row.day] = day["award"].toInt() != 0    ? ClaimState::Claimed
                         : day["canget"].toInt() == 1 ? ClaimState::Claimable
                                                      : ClaimState::NotReached;
    }
    changed();
}

ClaimState SevenDaysData::stateOf(int day) const { return stateIn(days_, day); }

bool SevenDaysData::hasClaimable() const { return countOf(days_, ClaimState::Claimable) > 0; }

bool SevenDaysData::allClaimed() const {
    // A day without an entry keeps this false, since the count is held against the whole table.
    return countOf(days_, ClaimState::Claimed) == SevenDaysGiftsConf::getData().size();
}

bool SevenDaysData::comesNext(int day) const {
    // The day before may be claimed or merely claimable.
    return stateOf(day - 1) != ClaimState::NotReached && stateOf(day) == ClaimState::NotReached;
}

int SevenDaysData::firstUnclaimedDay() const {
    // While something is unclaimed, the partition puts the first such day in front. With all
    // claimed the front would be the table's first day, hence the separate case.
    return allClaimed() ? SevenDaysGiftsConf::getData().back().day : getSevenDaysConfListData().front()->day;
}

std::vector<const SevenDaysGiftsConf::Row*> SevenDaysData::getSevenDaysConfListData() const {
    return claimedLast(SevenDaysGiftsConf::getData(), &SevenDaysGiftsConf::Row::day, days_);
}

void SevenDaysData::claim(int day) { NetSendScript("SDA_get_award", Value::table({{"p1", day}})); }

void LevelGiftsData::set(const Value& state) {
    levels_.clear();
    for (const LevelGiftsConf::Row& row : LevelGiftsConf::getDataTb()) {
        const std::optional<int> value = state[row.key].maybeInt();
        // The server's 0 needs its own line because NotReached is 3 in the enum; 1 and 2 match it
        // directly. Other values leave the level without an entry.
        if (value == 0) levels_[row.key] = ClaimState::NotReached;
        if (value == 1 || value == 2) levels_[row.key] = ClaimState(*value);
    }
    changed();
}

ClaimState LevelGiftsData::stateOf(int level) const { return stateIn(levels_, level); }

bool LevelGiftsData::hasClaimable() const { return countOf(levels_, ClaimState::Claimable) > 0; }

bool LevelGiftsData::allClaimed() const {
    return countOf(levels_, ClaimState::Claimed) == LevelGiftsConf::getDataTb().size();
}

bool LevelGiftsData::allClaimedAt(int playerLevel) const {
    // Without this a player below the first gift's level would pass, since each row would be above
    // him.
    if (countOf(levels_, ClaimState::Claimed) == 0) return false;
    return std::ranges::all_of(LevelGiftsConf::getDataTb(), [&](const LevelGiftsConf::Row& row) {
        // At level 25 with gifts at 10, 20 and 30, the first two must be claimed and 30 is passed
        // over.
        return row.key > playerLevel || stateOf(row.key) == ClaimState::Claimed;
    });
}

std::vector<const LevelGiftsConf::Row*> LevelGiftsData::getLevelGiftsConfListData() const {
    return claimedLast(LevelGiftsConf::getDataTb(), &LevelGiftsConf::Row::key, levels_);
}

void LevelGiftsData::claim(int level) { NetSendScript("lvlawd_get_award", Value::table({{"level", level}})); }

SevenDaysData& sevenDaysData() {
    static SevenDaysData gifts;
    return gifts;
}

LevelGiftsData& levelGiftsData() {
    static LevelGiftsData gifts;
    return gifts;
}

}  // namespace vuro
