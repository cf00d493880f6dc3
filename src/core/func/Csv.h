#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro {

// The file's records, each a list of texts: in a list, or keyed by the number in the first field. Nothing when the
// file can't be read or ends inside quotes.
std::optional<Value> LoadCsv(std::string_view path, bool skipHeader = false, bool keyed = false);

// Rows by their first token, each a table by the header's column names. Knows no quoting and skips empty fields.
std::optional<Value> ReadCSV(std::string_view path);

std::vector<std::string> fromCSV(std::string_view line);  // throws on an unmatched quote
std::string toCSV(const Value& list);                     // nested lists are flattened
std::string escapeCSV(const Value& value);

}  // namespace vuro
