#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The league of the guild war: its schedule, its ranking and the rankings of past months.
namespace vuro::GuildLeague {

struct FactionFightSide {
    static constexpr int kNoResult = -2, kDraw = 0, kWin = 1;  // any other result is a loss

    int64_t guildId = 0;
    std::string name;
    int tier = 0, result = kNoResult;
};

struct FactionFightPairing {
    FactionFightSide left;
    std::optional<FactionFightSide> right;  // none: a bye

    bool isOfOwnGuild() const;
};

struct FactionFightDay {
    std::string key;
    int month = 0, day = 0, number = 0;
    int over = 0;
    std::optional<std::vector<FactionFightPairing>> pairings;  // the own guild's first
};

struct FactionFightGuildRow {
    int64_t guildId = 0;
    std::string name;
    std::optional<int64_t> level, points, played, won;
    int tier = 0;

    std::string winRate() const;
};
using GuildRows = std::vector<FactionFightGuildRow>;

struct Events {
    Signal<> scheduleChanged;
    Signal<int> dayChanged;  // its position, from 0
    Signal<> rankingChanged, monthsListed, monthChanged;
};
Events& events();

std::string_view GetNameByTeam(int tier);

const std::vector<FactionFightDay>& days();
int GetMyIndex();  // the position of the day to begin with
const GuildRows& ranking();
GuildRows rowsOfMonth(int month);

void askForSchedule();  // unless one is held
void askForPairings(const FactionFightDay& day);
bool askForMonth(int month);  // false when there is nothing to ask for

void SetData(const Value& daysByKey);
void SetDateData(const Value& fieldsByKey);
void ClearData();  // of the schedule
void setRanking(const Value& rows);
void setMonths(const Value& rowsByKey);
void SetMonthData(const Value& rowsByKey);
void Reset();

}  // namespace vuro::GuildLeague
