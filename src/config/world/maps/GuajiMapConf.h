/*
 * Lists the maps for idle farming with their level ranges and pets, and finds one by its index,
 * not by its map id.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"

namespace vuro {

// A map for idle farming.
struct GuajiMapRow {
    int index = 0;
    int mapid = 0;
    std::string_view name;
    int minlv = 0, maxlv = 0;  // both included
    int body = 0;
    SmallList<int, 5> petlist;
};

namespace GuajiMapConf {

// The ranges join without gap or overlap from level 5 to 69: 22 falls in row 2 and 23 in row 3. To
// move one end, move its neighbour's too.
inline constexpr GuajiMapRow kMaps[] = {
    {1, 1002, "昆仑山", 5, 15, 1000203, {203, 201, 202, 200}},
    {2, 1011, "临潼关", 16, 22, 1000206, {201, 203, 204}},
    {3, 1005, "西岐山", 23, 35, 1000207, {205, 206, 204}},
    {4, 1007, "陈塘关外", 36, 52, 1000209, {210, 207, 208, 206}},
    {5, 1009, "东海碧游宫", 53, 69, 1000213, {211, 209, 207, 208, 212}},
};
// Ordered by index, since the map ids don't rise: 1011 stands before 1005.
static_assert(Table::isSorted(kMaps, &GuajiMapRow::index));

constexpr std::span<const GuajiMapRow> getData() { return kMaps; }
constexpr const GuajiMapRow* getInfo(int index) { return Table::find(kMaps, index, &GuajiMapRow::index); }

}  // namespace GuajiMapConf

}  // namespace vuro
