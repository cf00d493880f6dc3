#pragma once

#include "config/world/activities/MapPoint.h"

namespace vuro {

// A node on the map of the inner-demon trial.
struct DemonNodeRow {
    int id = 0, icon = 0, type = 0, mask = 0, scroll = 0;
    MapPoint pos;
};

namespace DemonMapConf {

const DemonNodeRow* getDataById(int id);
int getMaxNum();

}  // namespace DemonMapConf

}  // namespace vuro
