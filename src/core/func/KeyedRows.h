#pragma once

#include <vector>

#include "base/Value.h"

namespace vuro::Func {

// The records of a reply that sends its field names once: `keyMap` gives each name's column (from 0) in the rows.
std::vector<Value> parseValueByKey(const Value& keyMap, const Value& rows);

}  // namespace vuro::Func
