#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

// The form in which features keep tables in the user settings: do local ret={[1]=3,[2]=7} return ret end
// It is read as data; nothing in it runs.
namespace vuro {

std::string tableToString(const Value& table);
std::optional<Value> tableLoadString(std::string_view text);

// A bare literal such as {1;2;name="x"}; every ";" counts as ",".
std::optional<Value> Str2Table(std::string_view text);

std::string quotedLiteral(std::string_view text);
Value numberOrText(std::string_view text);  // the number that it spells, else the text

}  // namespace vuro
