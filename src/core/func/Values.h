#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

// The table that a JSON or wire-table text spells. Anything else, a lone number too, is logged and gives nothing.
std::optional<Value> kmjsondecodeex(std::string_view text);
Value kmjsondecodeex(std::string_view text, Value otherwise);
Value kmjsondecode(std::string_view text);  // an empty table on failure

// A readable dump for the log: { ["a"]=1, ["b"]="x"}. A line break in the separator puts each entry on its own line.
std::string valueToOneStringEx(const Value& value, std::string_view separator = ",", int indentLevel = 0);

namespace Func {

std::string tbToString(const Value& table);  // the wire-table text of requests

// Nothing when JSON can't say it: mixed keys, a list without its first item, an opaque value.
std::optional<std::string> infoToJsonStr(const Value& value, bool emptyAsArray = false);

void print_table(const Value& table, int indent = 0);

}  // namespace Func

// Nothing in the client calls these.
template <class... Parts>
std::string valueToStringEx(const Parts&... parts) {
    std::string text;
    ((text += valueToOneStringEx(Value(parts))), ...);
    return text;
}
Value getTableFirstItem(const Value& table);
// Nothing, false and opaque values read as 0 and "".
std::optional<double> ToNumber(const Value& value);
std::string ToString(const Value& value);
// Calls a member of a registered module, or with an empty `object` a registered function.
void CallByObjName(std::string_view object, std::string_view name, const std::vector<Value>& arguments = {});

namespace Func {

size_t getTableLen(const Value& table);
Value tableConcat(const Value& first, const Value& second);
// Every copy of a Value is independent already.
inline Value copyTab(const Value& table) { return table.isTable() ? table : Value::table(); }
inline Value deepcopy(const Value& value) { return value; }

}  // namespace Func

}  // namespace vuro
