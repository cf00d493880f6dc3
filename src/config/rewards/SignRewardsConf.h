/*
 * Gives the reward for the nth sign-in of a month, together with the rules as text and the hour at
 * which a new day starts. The rows are worked out at compile time and lie month after month, which
 * lets getMonthData() return one unbroken span and getDataById() count within it.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/Table.h"

// What each sign-in of a month earns.
namespace vuro::SignRewardsConf {

inline constexpr std::string_view des =
    "每月按累计签到的天数领取对应的奖励。\n"
    "在特定的日子，达到相应VIP等级的侠士可以再领一份同样的奖励；当天提升VIP等级后也可以补领。\n"
    "每日签到在06:00刷新，当天没有领取的奖励不能补领。";

inline constexpr int kDayTurnsAt = 6 * 3600;  // seconds after midnight

struct Row {
    int mon = 0;
    int day = 0;  // which sign-in of the month, not a date
    int itemid = 0, count = 0;
    // No row sets it, so it is 0 throughout.
    int vip = 0;
};

inline constexpr int kDays[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// Rewards run in cycles of five sign-ins.
constexpr ItemAmount rewardOf(int day) {
    constexpr int kSilver[] = {50000, 100000, 100000, 150000, 150000, 200000, 200000};
    constexpr ItemAmount kMaterials[] = {{602, 2}, {603, 2}, {601, 2}, {600, 2}, {602, 3}, {603, 3}};
    const int cycle = (day - 1) / 5;
    switch (day % 5) {
        case 1: return {10000, kSilver[cycle]};
        case 2: return kMaterials[cycle];
        case 3: return {6011, 1};
        case 4: return {18008, 1};
        // Every fifth sign-in earns one more than the last: day 5 gives 1, day 30 gives 6.
        default: return {103, cycle + 1};
    }
}

inline constexpr auto kRows = Table::make<365>([](int dayOfYear) {
    // dayOfYear counts from 0: 31 becomes day 32, and taking off January's 31 leaves month 2, day
    // 1.
    int month = 1, day = dayOfYear + 1;
    while (day > kDays[month - 1]) day -= kDays[month++ - 1];
    return Row{month, day, rewardOf(day).id, rewardOf(day).count};
});

constexpr std::span<const Row> data() { return kRows; }

// February always has 28.
constexpr std::span<const Row> getMonthData(int month) { return Table::findAll(kRows, month, &Row::mon); }

constexpr const Row* getDataById(int month, int day) { return Table::numbered(getMonthData(month), day); }

}  // namespace vuro::SignRewardsConf
