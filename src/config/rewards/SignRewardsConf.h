#pragma once

#include <span>
#include <string_view>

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
    int vip = 0;
};

std::span<const Row> data();
std::span<const Row> getMonthData(int month);  // February always has 28
const Row* getDataById(int month, int day);

}  // namespace vuro::SignRewardsConf
