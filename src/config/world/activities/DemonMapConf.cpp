/*
 * Generates the nodes of a map from a list of places and finds them by id; the number of places is
 * also the highest id.
 */
#include "config/world/activities/DemonMapConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// The order here sets the ids, so a place put in between shifts the icon, type, mask and scroll of
// those after it.
constexpr MapPoint kPlaces[] = {{0, 338},    {96, 267},   {158, 255},  {311, 345},  {353, 266},  {513, 296},
                                {570, 261},  {719, 344},  {781, 319},  {845, 216},  {902, 173},  {1022, 319},
                                {1094, 311}, {1161, 212}, {1223, 161}, {1377, 230}, {1434, 158}, {1583, 205},
                                {1639, 190}, {1792, 157}, {1832, 215}, {1978, 199}, {2025, 158}, {2175, 230},
                                {2220, 163}, {2379, 195}, {2360, 289}, {2521, 299}, {2583, 264}, {2729, 332}};

constexpr auto kRows = Table::make<std::size(kPlaces)>([](int i) {
    const int id = i + 1;
    // Odd ids count their icons up, so 7 gets 4; even ids get 1, or 2 when divisible by 6, such as
    // 12. Mask and scroll name the node before: 7 has mask 6, and 11 has scroll 10.
    const bool odd = id % 2 == 1;
    return DemonNodeRow{.id = id,
                        .icon = odd ? (id + 1) / 2 : 1 + (id % 6 == 0),
                        .type = odd ? 0 : 1,
                        .mask = id == 7 || id == 17 || id == 25 ? id - 1 : 0,
                        .scroll = id == 11 || id == 21 ? id - 1 : 0,
                        .pos = kPlaces[i]};
});

}  // namespace

const DemonNodeRow* DemonMapConf::getDataById(int id) { return Table::find(kRows, id); }
int DemonMapConf::getMaxNum() { return std::ssize(kRows); }

}  // namespace vuro
