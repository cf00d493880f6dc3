/*
 * Lists the doors that lead from map to map and gathers those of one map, as copies in a vector.
 */
#include "config/world/maps/MapTeleportsConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// A row leads one way, and the way back is a row of its own. The door of 1001 at (131, 158) leads
// to 1002, whose door brings the player back to (131, 148), ten cells from the first.
constexpr DoorRow kDoors[] = {
    {1001, 131, 158, 1002, 40, 16, 6}, {1001, 106, 81, 1101, 25, 20, 6}, {1002, 40, 9, 1001, 131, 148},
    {1002, 176, 114, 2003, 30, 22, 6}, {1101, 25, 8, 1001, 106, 72},     {2003, 18, 16, 1002, 174, 104},
    {2049, 120, 23, 2050, 48, 54},     {2050, 35, 64, 2049, 25, 20},     {2050, 86, 2, 1003, 252, 95},
    {2051, 129, 31, 2052, 48, 54},     {2052, 35, 64, 2051, 25, 20},     {2052, 86, 2, 1003, 252, 95},
    {2053, 180, 37, 2055, 48, 54},     {2055, 35, 64, 2053, 31, 21},     {2055, 105, 26, 1003, 252, 95},
    {2056, 180, 37, 2058, 48, 54},     {2058, 35, 64, 2056, 31, 21},     {2058, 86, 2, 1003, 252, 95},
    {2131, 163, 9, 2132, 48, 80},      {2132, 163, 9, 2131, 48, 80},
};
// Equal ids must pass, since a map may have several doors: 1001 has two.
static_assert(std::ranges::is_sorted(kDoors, {}, &DoorRow::id));

}  // namespace

std::span<const DoorRow> MapTeleportsConf::data() { return kDoors; }

std::vector<DoorRow> MapTeleportsConf::getTeleportsData(int64_t mapId) {
    const auto doors = Table::findAll(kDoors, mapId);
    return {doors.begin(), doors.end()};
}

}  // namespace vuro
