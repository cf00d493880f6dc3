/*
 * Ties each house map to the wall pieces on which furniture may hang. The pieces lie in arrays by
 * house size, the rows view these arrays, and getInfo searches the rows by map id, so a lookup
 * copies no piece.
 */
#pragma once

#include <cstdint>
#include <span>

#include "config/Table.h"

namespace vuro {

// A stretch of wall on which furniture may hang.
struct WallPiece {
    int body = 0;
    int x = 0, y = 0;  // map pixels
};

struct HouseWallRow {
    int mapid = 0;
    // A view, not a copy: the array behind it must outlive the row.
    std::span<const WallPiece> info;
};

namespace HouseWallConf {

inline constexpr WallPiece kSmallHouse[] = {{9901, 1845, 1011}, {9901, 2270, 799}};
inline constexpr WallPiece kMiddleHouse[] = {{9902, 1942, 1374}, {9902, 3207, 1755}, {9903, 2969, 1880},
                                             {9903, 2664, 2033}, {9903, 2376, 1164}, {9904, 2008, 2015}};
inline constexpr WallPiece kLargeHouse[] = {{9905, 1784, 1675}, {9906, 2760, 2436}, {9906, 3224, 2203},
                                            {9907, 2360, 2432}, {9907, 1832, 2165}, {9908, 3672, 1685},
                                            {9909, 2904, 1688}};

// Maps may share an array, as 2053 and 2054 share the seven pieces of kLargeHouse. Rows stand in
// order of mapid, as the check below demands.
inline constexpr HouseWallRow kWalls[] = {
    {2049, kSmallHouse}, {2051, kMiddleHouse}, {2053, kLargeHouse}, {2054, kLargeHouse}};
static_assert(Table::isSorted(kWalls, &HouseWallRow::mapid));

constexpr std::span<const HouseWallRow> data() { return kWalls; }
constexpr const HouseWallRow* getInfo(int64_t mapId) { return Table::find(kWalls, mapId, &HouseWallRow::mapid); }

}  // namespace HouseWallConf

}  // namespace vuro
