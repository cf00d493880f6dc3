/*
 * Reads JSON and wire-table texts into Values and writes Values as JSON, wire text or readable
 * dumps, with some loose conversions and table helpers beside them. JSON is written by recursion:
 * writeJson chooses array or object, and both come back to it for what they hold. A false from any
 * depth stops the whole, and infoToJsonStr then drops the text begun so far.
 */
#include "core/func/Values.h"

#include <algorithm>
#include <utility>

#include "base/Json.h"
#include "base/Log.h"
#include "core/Registry.h"
#include "core/func/TableText.h"

namespace vuro {
namespace {

// A list with a key beyond this would be little but "null".
constexpr int64_t kLongestSparseList = 1 << 20;

std::string indentation(int depth) { return std::string(4 * static_cast<size_t>(std::max(depth, 0)), ' '); }

// `depth` is the level of the entries, one more than that of the closing brace. With a line break
// in the separator, depth 1 puts entries behind 4 spaces and the brace at the margin.
std::string dump(const Value& table, std::string_view separator, int depth) {
    if (table.empty()) return "{}";
    const bool multiLine = separator.find('\n') != std::string_view::npos;
    const std::string prefix = multiLine || depth <= 0 ? indentation(depth) : " ";
    std::string text = multiLine ? "{\n" : "{";
    std::string_view before;
    for (const auto& [key, value] : table.entries()) {
        // The exchange yields an empty text for the first entry and the separator from then on.
        text += valueToString(std::exchange(before, separator), prefix, "[\"", key, "\"]=");
        text += value.isTable()  ? dump(value, separator, depth + 1)
                : value.isText() ? '"' + value.toText() + '"'
                                 : value.toText();
    }
    // On several lines the last entry gets its separator too, which also brings the line break
    // before the brace.
    if (multiLine) text += valueToString(separator, indentation(depth - 1));
    return text + '}';
}

bool writeJson(std::string& text, const Value& value, bool emptyAsArray);

// Fills gaps with null up to the highest number key. Keys 1, 2 and 4 give four positions, the
// third of them null.
bool writeArray(std::string& text, const Value& table, bool emptyAsArray) {
    if (table[1].isNothing()) return false;
    auto last = static_cast<int64_t>(table.length());
    for (const auto& field : table.fields()) {
        // One key that is text, below 1 or too high fails the list, as JSON has no form for a mix
        // of positions and names.
        if (!field.key.isNumber() || field.key.toNumber() < 1 || field.key.toInt64() > kLongestSparseList) return false;
        last = std::max(last, field.key.toInt64());
    }
    for (int64_t position = 1; position <= last; ++position) {
        text += position == 1 ? '[' : ',';
        if (!writeJson(text, table[position], emptyAsArray)) return false;
    }
    text += ']';
    return true;
}

bool writeObject(std::string& text, const Value& table, bool emptyAsArray) {
    // Serves as the opening brace once and as the comma afterwards. Without a field no brace would
    // be opened, so empty tables must be handled before this, as writeJson does.
    char before = '{';
    for (const auto& [key, value] : table.fields()) {
        if (!key.isText()) return false;
        text += std::exchange(before, ',') + quotedText(key.toText()) + ':';
        if (!writeJson(text, value, emptyAsArray)) return false;
    }
    text += '}';
    return true;
}

bool writeJson(std::string& text, const Value& value, bool emptyAsArray) {
    if (value.kind() == Value::Kind::Opaque) return false;
    if (value.isTable() && !value.empty()) {
        // A table without a list part goes to writeObject, which refuses number keys. A table
        // holding nothing but key 5 therefore has no JSON form here.
        return value.length() > 0 ? writeArray(text, value, emptyAsArray) : writeObject(text, value, emptyAsArray);
    }
    // An empty table doesn't show whether it was meant as list or object, so the caller decides.
    text += !value.isTable() ? toJson(value) : emptyAsArray ? "[]" : "{}";
    return true;
}

bool readsAsEmpty(const Value& value) { return !value.isTruthy() || value.kind() == Value::Kind::Opaque; }

}  // namespace

std::optional<Value> kmjsondecodeex(std::string_view text) {
    std::string error;
    // The wire form is tried only when the text isn't JSON at all. If both fail, the logged error
    // is the one from JSON.
    auto value = parseJson(text, &error);
    if (!value) value = parseWireTable(text);
    if (value && value->isTable()) return value;
    cclog("***** json error *****");
    cclogex(error);
    return std::nullopt;
}

Value kmjsondecodeex(std::string_view text, Value otherwise) {
    return kmjsondecodeex(text).value_or(std::move(otherwise));
}

Value kmjsondecode(std::string_view text) { return kmjsondecodeex(text, Value::table()); }

std::string valueToOneStringEx(const Value& value, std::string_view separator, int indentLevel) {
    // One level is added because dump counts the level of the entries, not that of the braces.
    return value.isTable() ? dump(value, separator, indentLevel + 1) : value.toText();
}

Value getTableFirstItem(const Value& table) {
    // The list part comes first and may have holes, which are passed over. Only then is a keyed
    // field taken, and an empty table gives nothing.
    for (const Value& item : table.items()) {
        if (!item.isNothing()) return item;
    }
    return table.fields().empty() ? Value() : table.fields().front().value;
}

std::optional<double> ToNumber(const Value& value) {
    if (readsAsEmpty(value)) return 0;
    // True has no number, unlike false, which has already been answered with 0.
    return value.isBoolean() ? std::nullopt : value.maybeNumber();
}

std::string ToString(const Value& value) { return readsAsEmpty(value) ? "" : value.toText(); }

void CallByObjName(std::string_view object, std::string_view name, const std::vector<Value>& arguments) {
    cclogex("CallByObjName name=====", name);
    // A name that isn't registered ends in a log line instead of a call.
    if (Registry::instance().has(object, name)) {
        Registry::instance().call(object, name, arguments);
    } else {
        cclogex("function ", name, " not find!");
    }
}

std::string Func::tbToString(const Value& table) { return toWireTable(table); }

std::optional<std::string> Func::infoToJsonStr(const Value& value, bool emptyAsArray) {
    std::string text;
    if (!writeJson(text, value, emptyAsArray)) return std::nullopt;
    return text;
}

void Func::print_table(const Value& table, int indent) {
    const auto shown = [](const Value& value) {
        return value.isText() ? quotedLiteral(value.toText()) : value.toText();
    };
    const std::string pad = indentation(indent);
    for (const auto& [key, value] : table.entries()) {
        // A nested table opens its brace here and closes it below at the same indentation, with
        // its entries one level deeper in between.
        cclogex(pad, "[", shown(key), "] = ", value.isTable() ? "{" : shown(value) + ',');
        if (!value.isTable()) continue;
        print_table(value, indent + 1);
        cclog(pad + "},");
    }
}

size_t Func::getTableLen(const Value& table) {
    // Counts entries that hold something. Three list positions with one hole and two keyed fields
    // make 2 + 3 - 1 = 4.
    return table.fields().size() + table.length() -
           static_cast<size_t>(std::ranges::count_if(table.items(), &Value::isNothing));
}

Value Func::tableConcat(const Value& first, const Value& second) {
    Value joined = Value::list();
    for (const Value* table : {&first, &second}) {
        // Appending numbers the values anew, so keys are lost and equal keys in both tables don't
        // overwrite each other.
        for (const auto& entry : table->entries()) joined.append(entry.value);
    }
    return joined;
}

}  // namespace vuro
