#pragma once

#include "base/Value.h"

// The statue of the star-god tower, which turns to stone and back.
namespace vuro::StarTowerStatue {

const Value& g_XING_SHEN_TA_MES_1();  // the last record, for the tower's windows; an empty table before the first
void XST_S2C_MES_1(const Value& record);
void reset();

}  // namespace vuro::StarTowerStatue
