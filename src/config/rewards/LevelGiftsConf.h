/*
 * Lists the gift pack for each level from 10 to 60 in steps of ten and finds one by level. Packs
 * with equipment hold the pieces of six classes together, so a player's share is what
 * GiftItem::isFor() lets through.
 */
#pragma once

#include <span>

#include "config/Table.h"
#include "config/rewards/GiftItem.h"
#include "config/world/RowText.h"

// The gifts for every tenth level.
namespace vuro::LevelGiftsConf {

struct Row {
    int index;
    int key;  // the level
    GiftItems items;
    RowText title = {"", key, "级礼包"}, condition = {"达到", key, "级"};
};

// fullSet(2) gives the shared pieces 100002, 100302, 100402 and 100502, then two for each of six
// classes, such as 101102 and 101202: 16 items, the full size GiftItems is declared with.
constexpr GiftItems fullSet(int grade) {
    GiftItems shared;
    for (int piece : {100000, 100300, 100400, 100500}) shared.push_back({piece + grade, 1, 0, 2});
    return withClassGear(shared, {100 + grade, 200 + grade}, 2, {});
}

inline constexpr Row dataTb[] = {
    {1, 10, {{10018, 5}, {10042, 5}, {10014, 3}, {60102, 10}, {103, 5}, {107, 20}}},
    {2, 20, fullSet(2)},
    {3, 30, fullSet(3)},
    {4, 40, fullSet(4)},
    {5, 50, withClassGear({}, {105, 205}, 2, {{641, 70}, {10010, 1}, {628, 1}, {633, 1}})},
    {6, 60, {{628, 6}, {10018, 10}, {18002, 1}, {880, 5}, {10010, 1}, {780, 5}}},
};
static_assert(Table::isNumbered(dataTb, &Row::index) && Table::isSorted(dataTb, &Row::key));

constexpr std::span<const Row> getDataTb() { return dataTb; }
constexpr const Row* getDataByKey(int level) { return Table::find(dataTb, level, &Row::key); }

}  // namespace vuro::LevelGiftsConf
