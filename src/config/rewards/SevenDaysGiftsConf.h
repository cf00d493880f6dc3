/*
 * Lists what each of the first seven login days gives. Days 3 and 7 also carry a piece of
 * equipment for each of six classes, so a player's share is what GiftItem::isFor() lets through.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"
#include "config/rewards/GiftItem.h"

// The gifts for the first seven days of logging in.
namespace vuro::SevenDaysGiftsConf {

struct Row {
    int day;
    std::string_view desc;
    GiftItems items;
};

inline constexpr GiftItem kEveryDay{10075, 100, 0, 3};

// Day 3 holds nine items: kEveryDay, six class pieces from 101205 to 107205, and two for all.
inline constexpr Row kRows[] = {
    {1, "初入江湖，盘缠先备足", {kEveryDay, {10018, 10, 0, 3}, {626, 10}, {103, 5}}},
    {2, "奇珍相赠，如虎添翼", {kEveryDay, {223, 1, 0, 3}, {643, 1}, {61031, 1}}},
    {3, "神兵在手，所向披靡", withClassGear({kEveryDay}, {205}, 3, {{627, 5}, {107, 40}})},
    {4, "流霞异宝，商人争购", {kEveryDay, {960, 1}, {61031, 1}, {108, 1}}},
    {5, "天材地宝，件件值钱", {kEveryDay, {112, 1}, {627, 5}, {880, 5}}},
    {6, "星石生辉，价值不菲", {kEveryDay, {2304, 1}, {2204, 1}, {780, 5}}},
    {7, "七日功成，再赠利器", withClassGear({kEveryDay}, {206}, 3, {{61031, 1}, {617, 10}})},
};
static_assert(Table::isNumbered(kRows, &Row::day));

constexpr std::span<const Row> getData() { return kRows; }

}  // namespace vuro::SevenDaysGiftsConf
