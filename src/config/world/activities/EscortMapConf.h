/*
 * Lays out escort routes from the capital and measures them. Three routes in a row share a road
 * and grow by one station each, so kRows is derived from kRoads. A query for a line finds the row
 * by id, then adds up the straight stretches between neighbouring places.
 */
#pragma once

#include <cmath>
#include <optional>
#include <span>

#include "config/SmallList.h"
#include "config/Table.h"
#include "config/world/RowText.h"
#include "config/world/activities/MapPoint.h"

namespace vuro {

struct EscortRouteRow {
    int id = 0;
    RowText desc;                   // its stations, joined by "-"
    SmallList<MapPoint, 4> posArr;  // their places, in the order of travel
};

struct EscortLine {
    double distance = 0;
    std::span<const MapPoint> path;
};

namespace EscortMapConf {

struct Station {
    std::string_view name;
    MapPoint place;
};

inline constexpr Station kCapital{"应天府", {405, 300}}, kPeachHill{"桃花山", {317, 387}},
    kBoarWood{"野猪林", {620, 354}}, kCangzhou{"沧州道", {687, 469}}, kMarsh{"梁山泊", {554, 222}},
    kTigerRidge{"景阳冈", {670, 153}}, kMudRidge{"黄泥岗", {472, 119}}, kQinghe{"清河县", {338, 104}},
    kVillage{"星秀村", {258, 283}}, kCrossroads{"十字坡", {90, 237}};

// Each road is three routes: to its first, second and third station.
inline constexpr int kStops = 3;
// A new road goes at the end; put in between, it would renumber the routes after it.
inline constexpr Station kRoads[][kStops] = {{kPeachHill, kBoarWood, kCangzhou},
                                             {kBoarWood, kMarsh, kTigerRidge},
                                             {kMarsh, kMudRidge, kQinghe},
                                             {kQinghe, kVillage, kCrossroads},
                                             {kMudRidge, kQinghe, kCrossroads}};

inline constexpr auto kRows = Table::make<std::size(kRoads) * kStops>([](int i) {
    EscortRouteRow row{i + 1, kCapital.name, {kCapital.place}};
    // Id 5 has i = 4: road 1, first two stations, so the route is the capital, 野猪林, 梁山泊. With the
    // capital in front, the longest route fills the four places of posArr.
    for (const Station& station : std::span(kRoads[i / kStops]).first(i % kStops + 1)) {
        row.desc = RowText(row.desc.view(), "-", station.name);
        row.posArr.push_back(station.place);
    }
    return row;
});

constexpr const EscortRouteRow* getMapLineById(int id) { return Table::find(kRows, id); }

inline std::optional<EscortLine> getMapLinePosArrById(int id) {
    const EscortRouteRow* route = getMapLineById(id);
    if (!route) return std::nullopt;
    // The span looks into kRows, which lives as long as the program, so callers may keep the line.
    EscortLine line{.path = route->posArr};
    // Route 1 has one stretch, hypot(-88, 87), about 123.7.
    for (size_t i = 1; i < line.path.size(); ++i)
        line.distance += std::hypot(line.path[i].x - line.path[i - 1].x, line.path[i].y - line.path[i - 1].y);
    return line;
}

}  // namespace EscortMapConf

}  // namespace vuro
