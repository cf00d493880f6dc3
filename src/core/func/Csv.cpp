/*
 * Reads and writes comma-separated text in two dialects. LoadCsv and fromCSV understand quotes
 * through the same helper, while ReadCSV splits plainly and turns its cells into numbers or
 * tables. The helpers consume a view from the front and leave it at the sign that stopped them, so
 * each caller removes the comma itself.
 */
#include "core/func/Csv.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "base/Log.h"
#include "base/Text.h"
#include "core/func/Strings.h"
#include "core/func/TableText.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

constexpr std::string_view kBlanks = " \t\r\n\f\v";

std::optional<std::vector<std::string>> linesOf(std::string_view path) {
    const auto text = Files::read(path);
    if (!text) return std::nullopt;
    auto lines = split(replaceAll(*text, "\r\n", "\n"), "\n");
    // A file that ends in a line break would otherwise yield one more, empty record.
    if (lines.back().empty()) lines.pop_back();
    return lines;
}

// `rest` starts with a quote; afterwards it starts behind the closing one.
std::string takeQuoted(std::string_view& rest) {
    std::string text;
    while (true) {
        const size_t end = rest.find('"', 1);
        if (end == std::string_view::npos) throw std::runtime_error("unmatched \"");
        text += rest.substr(1, end - 1);
        rest.remove_prefix(end + 1);
        // A quote right behind the closing one stands for a quote in the text: "a""b" is read in
        // two rounds and gives a"b.
        if (!rest.starts_with('"')) return text;
        text += '"';
    }
}

std::string_view takeUntil(std::string_view& rest, std::string_view signs) {
    const std::string_view text = rest.substr(0, rest.find_first_of(signs));
    rest.remove_prefix(text.size());
    return text;
}

// Quoted and plain stretches may alternate within one field.
std::string takeMixedField(std::string_view& rest) {
    const bool startsQuoted = rest.starts_with('"');
    bool endsQuoted = false;
    std::string field;
    while (!rest.empty() && !rest.starts_with(',')) {
        endsQuoted = rest.starts_with('"');
        // The text a"b,c"d comes out as ab,cd, since a comma counts as a separator only outside
        // quotes.
        field += endsQuoted ? takeQuoted(rest) : std::string(takeUntil(rest, ",\""));
    }
    if (!startsQuoted) field.erase(0, field.find_first_not_of(kBlanks));
    if (endsQuoted) field.erase(field.find_last_not_of(kBlanks) + 1);
    return field;
}

Value fieldsOf(std::string_view record) {
    Value fields = Value::list({takeMixedField(record)});
    // Anything left after a field starts with a comma, so "a," gives two fields, the second one
    // empty.
    while (!record.empty()) {
        record.remove_prefix(1);
        fields.append(takeMixedField(record));
    }
    return fields;
}

}  // namespace

std::optional<Value> LoadCsv(std::string_view path, bool skipHeader, bool keyed) {
    const auto lines = linesOf(path);
    if (!lines) return std::nullopt;
    Value records = keyed ? Value::table() : Value::list();
    std::string record;
    bool inQuotes = false;
    for (const std::string& line : *lines) {
        record += line;
        // An odd number of quotes opens or closes a quoted stretch; a doubled quote adds two and
        // changes nothing. A record is parsed only at an even count, so takeQuoted finds its
        // closing quote here and doesn't throw.
        inQuotes ^= std::ranges::count(line, '"') % 2 == 1;
        if (inQuotes) continue;
        const Value fields = fieldsOf(std::exchange(record, {}));
        // Skipped only once the record is complete, so a header that spans several lines goes as a
        // whole.
        if (std::exchange(skipHeader, false)) continue;
        if (!keyed) {
            // Indices of a Value list start at 1, so this is the first field. Keyed records
            // without a number there are dropped.
            records.append(fields);
        } else if (const Value key = numberOrText(fields[1].toText()); key.isNumber()) {
            records.set(key, fields);
        }
    }
    return inQuotes ? std::nullopt : std::optional(records);
}

std::optional<Value> ReadCSV(std::string_view path) {
    const auto lines = linesOf(path);
    if (!lines) return std::nullopt;
    Value rows = Value::table();
    // The header access and the subspan below need at least one line.
    if (lines->empty()) return rows;
    const auto columns = Func::stringSplitEx(lines->front(), ",");
    for (const std::string& line : std::span(*lines).subspan(1)) {
        const auto tokens = Func::stringSplitEx(line, ",");
        Value row = Value::table();
        // Token 0 is the row's key. Tokens beyond the last column are dropped.
        for (size_t i = 1; i < std::min(tokens.size(), columns.size()); ++i) {
            row.set(numberOrText(columns[i]), Str2Table(tokens[i]).value_or(numberOrText(tokens[i])));
        }
        rows.set(numberOrText(tokens.empty() ? "" : tokens[0]), row);
    }
    return rows;
}

std::vector<std::string> fromCSV(std::string_view line) {
    std::vector<std::string> fields;
    for (;; line.remove_prefix(1)) {
        fields.push_back(line.starts_with('"') ? takeQuoted(line) : std::string(takeUntil(line, ",")));
        // Drops what stands between a closing quote and the next comma.
        takeUntil(line, ",");
        if (line.empty()) return fields;
    }
}

std::string toCSV(const Value& list) {
    std::string line;
    std::string_view separator;
    for (const Value& item : list.items()) {
        if (item.isTable()) cclog("p is table");
        // The separator is empty for the first item and a comma from then on.
        line += valueToString(std::exchange(separator, ","), item.isTable() ? toCSV(item) : escapeCSV(item));
    }
    return line;
}

std::string escapeCSV(const Value& value) {
    const std::string text = value.toText();
    return text.find_first_of(",\"") == std::string::npos ? text : '"' + replaceAll(text, "\"", "\"\"") + '"';
}

}  // namespace vuro
