/*
 * Keeps the league's schedule, ranking and monthly rankings in file-level tables. The askFor
 * functions send requests, the setters turn the replies into rows and raise a signal, and windows
 * then read the tables through the getters. A day is known by its position in the sorted schedule,
 * both in GetMyIndex and in dayChanged, so a position holds only until the next SetData or
 * ClearData. Months work in two steps: setMonths names them, and only then can askForMonth request
 * the rows that SetMonthData files.
 */
#include "model/guild/GuildLeague.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "model/guild/Guild.h"
#include "network/NetSend.h"

namespace vuro::GuildLeague {

namespace {

struct Month {
    std::string key;  // empty until the list of months has named it
    GuildRows rows;
};

std::vector<FactionFightDay> schedule;
GuildRows ranks;
std::map<int, Month> months;

// Of a key such as "5_3_1", from 0.
int partOf(std::string_view key, int part) {
    // Each round drops one leading part: for "5_3_1" and part 1, "5_" goes and "3" is read from
    // "3_1". A key with too few parts ends up empty.
    for (; part > 0; --part) key = key.find('_') == key.npos ? "" : key.substr(key.find('_') + 1);
    return Value(key.substr(0, key.find('_'))).toInt();
}

FactionFightSide sideFrom(const Value& side) {
    return {side["11"].toInt64(), side["12"].toText(), side["16"].toInt(),
            side["17"].toInt(FactionFightSide::kNoResult)};
}

// Overwrites only what the fields bring, so a short update keeps the held over value and pairings.
// Pairings that are unset have not been told yet, while an empty list is an answer.
void merge(FactionFightDay& day, const Value& fields) {
    day.over = fields["250"].toInt(day.over);
    if (!fields.has("251")) return;
    day.pairings = std::vector<FactionFightPairing>();
    for (const Value& pairing : fields["251"].items()) {
        day.pairings->push_back({sideFrom(pairing["30"])});
        if (pairing.has("31")) day.pairings->back().right = sideFrom(pairing["31"]);
    }
    // Stable, so the other pairings stay in the order in which they came.
    std::ranges::stable_partition(*day.pairings, &FactionFightPairing::isOfOwnGuild);
}

GuildRows rowsFrom(const Value& list) {
    GuildRows rows;
    for (const Value& row : list.items()) {
        rows.push_back({row["11"].toInt64(), row["12"].toText(), row["13"].maybeInt64(), row["14"].maybeInt64(),
                        row["23"].maybeInt64(), row["24"].maybeInt64(), row["16"].toInt()});
    }
    return rows;
}

// Keys name no year: in a schedule with both, January follows December.
void sortSchedule() {
    const bool turnsYear = std::ranges::count(schedule, 12, &FactionFightDay::month) > 0 &&
                           std::ranges::count(schedule, 1, &FactionFightDay::month) > 0;
    // With December and January both present, 12_30 gets false as its first member and 1_2 gets
    // true, which puts January last. Otherwise plain month order holds.
    std::ranges::sort(schedule, {}, [&](const FactionFightDay& one) {
        return std::tuple(turnsYear && one.month <= 6, one.month, one.day, one.number);
    });
}

}  // namespace

bool FactionFightPairing::isOfOwnGuild() const {
    const int64_t own = Guild::GetFactionId();
    // An own id of 0 has to be ruled out first, or a player without a guild would match a side
    // whose id is 0.
    return own != 0 && (left.guildId == own || (right && right->guildId == own));
}

std::string FactionFightGuildRow::winRate() const {
    // A guild without a match counts as 100%. Otherwise the share is rounded up: 2 won of 3 gives
    // 66.67 and so "67%".
    if (!won || played <= 0) return "100%";
    return valueToString(std::clamp(std::ceil(double(*won) * 100 / double(*played)), 0., 100.), "%");
}

Events& events() {
    static Events all;
    return all;
}

std::string_view GetNameByTeam(int tier) {
    constexpr std::string_view kNames[] = {"青铜", "白银", "黄金", "钻石"};
    return tier >= 1 && tier <= std::ssize(kNames) ? kNames[tier - 1] : "";
}

const std::vector<FactionFightDay>& days() { return schedule; }
const GuildRows& ranking() { return ranks; }
// Returns a copy, so it outlasts a later change of the months; an unknown month gives no rows.
GuildRows rowsOfMonth(int month) { return months.contains(month) ? months.at(month).rows : GuildRows(); }

int GetMyIndex() {
    // Walks back to just behind the last finished day. With four days of which the first two are
    // over, next is 2: that day is chosen if its pairings are known, else day 1. An empty schedule
    // also gives 0, so check days() before using the result as an index.
    int next = static_cast<int>(schedule.size());
    while (next > 0 && schedule[next - 1].over != 1) --next;
    return next < std::ssize(schedule) && schedule[next].pairings ? next : std::max(next - 1, 0);
}

void askForSchedule() {
    if (schedule.empty()) NetSendScript("CFM_C2S_Schedule");
}

void askForPairings(const FactionFightDay& day) { NetSendScript("CFM_C2S_Date_S", Value::table({{"p1", day.key}})); }

bool askForMonth(int month) {
    const auto found = months.find(month);
    // Nothing is sent for rows already held, nor for a month whose key is still empty, since the
    // request needs the key.
    if (found == months.end() || found->second.key.empty() || !found->second.rows.empty()) return false;
    NetSendScript("CFM_C2S_H_M_Rank", Value::table({{"p1", found->second.key}}));
    return true;
}

void SetData(const Value& daysByKey) {
    schedule.clear();
    for (const auto& [name, fields] : daysByKey.entries()) {
        const std::string key = name.toText();
        schedule.push_back({key, partOf(key, 0), partOf(key, 1), partOf(key, 2)});
        merge(schedule.back(), fields);
    }
    // Sorting must come before the signal, because listeners work with positions in the sorted
    // schedule.
    sortSchedule();
    events().scheduleChanged();
}

void SetDateData(const Value& fieldsByKey) {
    // Updates days in place and skips keys that the schedule lacks. Dates don't change here, so no
    // new sorting is needed.
    for (int position = 0; position < std::ssize(schedule); ++position) {
        if (!fieldsByKey.has(schedule[position].key)) continue;
        merge(schedule[position], fieldsByKey[schedule[position].key]);
        events().dayChanged(position);
    }
}

void ClearData() {
    schedule.clear();
    events().scheduleChanged();
}

void setRanking(const Value& rows) {
    ranks = rowsFrom(rows);
    events().rankingChanged();
}

void setMonths(const Value& rowsByKey) {
    months.clear();
    for (const auto& [key, rows] : rowsByKey.entries())
        months[partOf(key.toText(), 1)] = {key.toText(), rowsFrom(rows)};
    events().monthsListed();
}

void SetMonthData(const Value& rowsByKey) {
    // Only the rows are replaced, so the key from setMonths survives. A month not listed before is
    // created with an empty key.
    for (const auto& [key, rows] : rowsByKey.entries()) months[partOf(key.toText(), 1)].rows = rowsFrom(rows);
    events().monthChanged();
}

void Reset() {
    // Raises scheduleChanged; the ranking and the months are emptied without a signal.
    ClearData();
    ranks.clear();
    months.clear();
}

}  // namespace vuro::GuildLeague
