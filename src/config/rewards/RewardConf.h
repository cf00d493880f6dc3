/*
 * Lists the types of entry in the reward hub, with a name and a place in the order for each, and
 * finds one by its type. The rows are stored by type while sortIdx gives a different order, so a
 * caller that wants the latter has to sort for itself.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// The kinds of entry in the reward hub.
namespace vuro::RewardConf {

struct Row {
    int index;  // the entry type
    std::string_view name;
    // Unique among the rows, from 1 to 38: type 10 has 1, type 7 has 2.
    int sortIdx;
    // Empty except for types 61 to 63.
    std::string_view img;  // banner of a stand-alone page
};

inline constexpr Row kRows[] = {
    {1, "每日签到", 32},         {2, "首充礼包", 7},
    {3, "VIP奖励", 30},          {4, "月卡元宝", 29},
    {5, "七天奖励", 25},         {6, "等级礼包", 26},
    {7, "累充奖励", 2},          {8, "限时特惠", 8},
    {9, "月/年卡奖励", 28},      {10, "幸运大抽奖", 1},
    {11, "限时登录", 15},        {12, "集字活动", 31},
    {13, "预告活动", 14},        {14, "活跃度活动", 17},
    {15, "兑换活动", 16},        {16, "累计消费", 3},
    {17, "回归登录", 19},        {18, "回归兑换", 20},
    {19, "回归活跃度", 21},      {20, "单笔充值", 5},
    {21, "每日充值", 4},         {22, "排行活动", 13},
    {23, "召回登录", 22},        {24, "召回活跃度", 24},
    {25, "人生赢家", 33},        {26, "助人为乐", 18},
    {27, "伴我成长", 27},        {28, "欢乐送", 6},
    {29, "年卡特权", 12},        {30, "限时礼包", 9},
    {31, "每日礼包", 23},        {32, "每日限购", 10},
    {33, "成长基金", 11},        {34, "礼包码兑换", 34},
    {60, "每周精选", 35},        {61, "超值比卡", 36, "10001"},
    {62, "玲珑塔", 37, "10002"}, {63, "曜穹之路", 38, "10003"},
};
static_assert(Table::isSorted(kRows, &Row::index));

constexpr std::span<const Row> getData() { return kRows; }
// Types jump from 34 to 60, so a type isn't a position in the table and has to be searched for.
constexpr const Row* getDataByIndex(int type) { return Table::find(kRows, type, &Row::index); }

}  // namespace vuro::RewardConf
