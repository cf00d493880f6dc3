#pragma once

#include <cstdint>

#include "base/Value.h"

// Several windows are exchange shops; the type of a message tells which of them it is for.
namespace vuro {

inline int64_t g_ExchangeUI_SCORE = 0;  // points from the school challenge

void s2c_echgshop_items(const Value& goods);
void s2c_echgshop_update(const Value& change);
void ZYTZ_jifen(const Value& points);

}  // namespace vuro
