#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "base/Value.h"

// The records of a reply that sends its field names once: `keyMap` gives each name's column (from 0) in the rows, which
// are a list or an object. Without a key map there are no records; a row may be of any width.
namespace vuro::Func {

std::vector<Value> parseValueByKey(const Value& keyMap, const Value& rows);

// Of two with the same number the later one counts; one without a number is left out.
std::map<int64_t, Value> recordsByField(const Value& keyMap, const Value& rows, std::string_view field);
std::map<int64_t, Value> recordsByRowNumber(const Value& keyMap, const Value& rows);

// For a reader that refuses the whole reply when it lacks a column.
bool namesColumns(const Value& keyMap, std::initializer_list<std::string_view> fields);

}  // namespace vuro::Func
