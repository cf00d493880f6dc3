#pragma once

#include <cstdint>

namespace vuro {

// Factors on the default move speed.
struct SpeedRow {
    int id = 0;
    int mountId = 0;  // 0: on foot
    int bodyId = 0;   // 0: any body
    double landSpeed = 1, flySpeed = 1.2;
};

namespace SpeedInfoConf {
const SpeedRow* getInfo(int64_t id);
// The exact row, else the mount's for any body, else the body's on foot, else 1 on land and 1.2 in the air.
double getConfigSpeed(int64_t mountId, int64_t bodyId, bool flying);
}  // namespace SpeedInfoConf

}  // namespace vuro
