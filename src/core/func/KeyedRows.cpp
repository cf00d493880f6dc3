/*
 * Turns rows of bare values into records with named fields, using a map from field name to column
 * index. The public functions share one decoder and differ in the key they give the records; where
 * two records have the same number, the later one wins.
 */
#include "core/func/KeyedRows.h"

#include <algorithm>

namespace vuro::Func {
namespace {

// Each under the key of its row.
std::vector<Value::Entry> decode(const Value& keyMap, const Value& rows) {
    const std::vector<Value::Entry> columns = keyMap.entries();
    std::vector<Value::Entry> records;
    for (const auto& [key, row] : rows.entries()) {
        // The first row that is nothing ends the decoding, and later rows are not looked at.
        if (columns.empty() || row.isNothing()) break;
        Value record = Value::table();
        for (const auto& [name, column] : columns) {
            // The map counts columns from 0 and a Value from 1, so column 2 is read at index 3.
            if (const auto index = column.maybeInt()) record.set(name, row[int64_t(*index) + 1]);
        }
        records.push_back({key, std::move(record)});
    }
    return records;
}

}  // namespace

std::vector<Value> parseValueByKey(const Value& keyMap, const Value& rows) {
    std::vector<Value> records;
    for (auto& [key, record] : decode(keyMap, rows)) records.push_back(std::move(record));
    return records;
}

std::map<int64_t, Value> recordsByField(const Value& keyMap, const Value& rows, std::string_view field) {
    std::map<int64_t, Value> records;
    for (const auto& [key, record] : decode(keyMap, rows)) {
        // Records whose field holds no integer are left out.
        if (const auto number = record[field].maybeInt64()) records[*number] = record;
    }
    return records;
}

std::map<int64_t, Value> recordsByRowNumber(const Value& keyMap, const Value& rows) {
    std::map<int64_t, Value> records;
    for (const auto& [key, record] : decode(keyMap, rows)) {
        if (const auto number = key.maybeInt64()) records[*number] = record;
    }
    return records;
}

bool namesColumns(const Value& keyMap, std::initializer_list<std::string_view> fields) {
    return std::ranges::all_of(fields, [&](std::string_view field) { return keyMap[field].maybeInt().has_value(); });
}

}  // namespace vuro::Func
