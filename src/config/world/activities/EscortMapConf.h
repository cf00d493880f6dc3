#pragma once

#include <optional>
#include <span>

#include "config/SmallList.h"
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

const EscortRouteRow* getMapLineById(int id);
std::optional<EscortLine> getMapLinePosArrById(int id);

}  // namespace EscortMapConf

}  // namespace vuro
