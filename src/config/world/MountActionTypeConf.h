#pragma once

#include <cstdint>

namespace vuro {

struct MountActionTypeRow {
    int id = 0;                 // the mount's 3D body
    int riderActionIdle = 0;    // 1: the rider stays idle whatever the mount does
    int riderRoot = 0;          // 1: floating parts stay on the rider
    int riderRotationType = 0;  // 1: the seat's node is turned to (0, 180, 90)
};

namespace MountActionTypeConf {
const MountActionTypeRow* getDataById(int64_t mountBody);
bool isRotationType1(int64_t mountBody);
bool isRiderActionIdle(int64_t mountBody);
bool isRiderRoot(int64_t mountBody);
}  // namespace MountActionTypeConf

}  // namespace vuro
