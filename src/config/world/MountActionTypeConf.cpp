/*
 * Answers how a rider behaves on a given mount body; each yes-or-no question goes through isOn
 * with a pointer to the flag it asks about.
 */
#include "config/world/MountActionTypeConf.h"

#include "config/Table.h"

namespace vuro::MountActionTypeConf {
namespace {

constexpr MountActionTypeRow kRows[] = {{1000410, 1, 1, 1}};

// A body without a row counts as off for every flag, so just the exceptions need rows.
bool isOn(int64_t mountBody, int MountActionTypeRow::*flag) {
    const MountActionTypeRow* row = getDataById(mountBody);
    return row && row->*flag == 1;
}

}  // namespace

const MountActionTypeRow* getDataById(int64_t mountBody) { return Table::find(kRows, mountBody); }
bool isRotationType1(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderRotationType); }
bool isRiderActionIdle(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderActionIdle); }
bool isRiderRoot(int64_t mountBody) { return isOn(mountBody, &MountActionTypeRow::riderRoot); }

}  // namespace vuro::MountActionTypeConf
