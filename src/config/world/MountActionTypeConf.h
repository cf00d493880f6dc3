#pragma once

#include <cstdint>

#include "config/Table.h"

namespace vuro {

struct MountActionTypeRow {
    int id = 0;                 // the mount's 3D body
    int riderActionIdle = 0;    // 1: the rider stays idle whatever the mount does
    int riderRoot = 0;          // 1: floating parts stay on the rider
    int riderRotationType = 0;  // 1: the seat's node is turned to (0, 180, 90)
};

namespace MountActionTypeConf {

inline constexpr MountActionTypeRow kRows[] = {{1000410, 1, 1, 1}};

constexpr const MountActionTypeRow* getDataById(int64_t mountBody) { return Table::find(kRows, mountBody); }

inline bool isOn(int64_t mountBody, int MountActionTypeRow::*flag) {
    const MountActionTypeRow* row = getDataById(mountBody);
    return row && row->*flag == 1;
}

inline bool isRotationType1(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderRotationType); }
inline bool isRiderActionIdle(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderActionIdle); }
inline bool isRiderRoot(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderRoot); }

}  // namespace MountActionTypeConf

}  // namespace vuro
