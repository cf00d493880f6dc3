#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// Texts nested deeper than this are refused by both readers.
inline constexpr size_t kMaxNesting = 64;

// Whole numbers stay exact, objects keep their order, a null in a list keeps its place.
std::optional<Value> parseJson(std::string_view text, std::string* error = nullptr);

// Writes any value: a list as an array, any other table as an object, an opaque value as null.
std::string toJson(const Value& value);

// The form of the client's requests: like a JSON object, but number keys stand bare, lists are tables with the keys
// 1, 2, … and whatever is neither number, text nor table is written `nil`.
std::string toWireTable(const Value& table);

// Reads wire-table text, and JSON as well.
std::optional<Value> parseWireTable(std::string_view text);

// The text between double quotes, with quotes, backslashes and control characters escaped.
std::string quotedText(std::string_view text);

}  // namespace vuro
