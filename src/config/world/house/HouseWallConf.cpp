/*
 * Lists, for each house map, the stretches of wall that take furniture, and finds the list by map
 * id.
 */
#include "config/world/house/HouseWallConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr WallPiece kSmallHouse[] = {{9901, 1845, 1011}, {9901, 2270, 799}};
constexpr WallPiece kMiddleHouse[] = {{9902, 1942, 1374}, {9902, 3207, 1755}, {9903, 2969, 1880},
                                      {9903, 2664, 2033}, {9903, 2376, 1164}, {9904, 2008, 2015}};
constexpr WallPiece kLargeHouse[] = {{9905, 1784, 1675}, {9906, 2760, 2436}, {9906, 3224, 2203}, {9907, 2360, 2432},
                                     {9907, 1832, 2165}, {9908, 3672, 1685}, {9909, 2904, 1688}};

// Each row views one of the arrays above, which must live as long as the table. Maps 2053 and 2054
// view the same pieces, so a change to kLargeHouse reaches both.
constexpr HouseWallRow kWalls[] = {{2049, kSmallHouse}, {2051, kMiddleHouse}, {2053, kLargeHouse}, {2054, kLargeHouse}};
static_assert(Table::isSorted(kWalls, &HouseWallRow::mapid));

}  // namespace

std::span<const HouseWallRow> HouseWallConf::data() { return kWalls; }
const HouseWallRow* HouseWallConf::getInfo(int64_t mapId) { return Table::find(kWalls, mapId, &HouseWallRow::mapid); }

}  // namespace vuro
