/*
 * Builds the trial's map nodes at compile time from a list of places, so ids run from 1 without a
 * gap and a place's index is its id minus one. The other columns follow from the id. Lookups go
 * through the finished table, whose length is also the highest id.
 */
#pragma once

#include "config/Table.h"
#include "config/world/activities/MapPoint.h"

namespace vuro {

// A node on the map of the inner-demon trial.
struct DemonNodeRow {
    int id = 0, icon = 0, type = 0, mask = 0, scroll = 0;
    MapPoint pos;
};

namespace DemonMapConf {

inline constexpr MapPoint kPlaces[] = {{0, 338},    {96, 267},   {158, 255},  {311, 345},  {353, 266},  {513, 296},
                                       {570, 261},  {719, 344},  {781, 319},  {845, 216},  {902, 173},  {1022, 319},
                                       {1094, 311}, {1161, 212}, {1223, 161}, {1377, 230}, {1434, 158}, {1583, 205},
                                       {1639, 190}, {1792, 157}, {1832, 215}, {1978, 199}, {2025, 158}, {2175, 230},
                                       {2220, 163}, {2379, 195}, {2360, 289}, {2521, 299}, {2583, 264}, {2729, 332}};

inline constexpr auto kRows = Table::make<std::size(kPlaces)>([](int i) {
    const int id = i + 1;
    const bool odd = id % 2 == 1;
    // Id 5 gets icon 3 and type 0; id 6 gets icon 2 and type 1, id 8 icon 1. Node 7 has mask 6 and
    // node 11 has scroll 10, the id before.
    return DemonNodeRow{.id = id,
                        .icon = odd ? (id + 1) / 2 : 1 + (id % 6 == 0),
                        .type = odd ? 0 : 1,
                        .mask = id == 7 || id == 17 || id == 25 ? id - 1 : 0,
                        .scroll = id == 11 || id == 21 ? id - 1 : 0,
                        .pos = kPlaces[i]};
});

constexpr const DemonNodeRow* getDataById(int id) { return Table::find(kRows, id); }
inline int getMaxNum() { return std::ssize(kRows); }

}  // namespace DemonMapConf

}  // namespace vuro
