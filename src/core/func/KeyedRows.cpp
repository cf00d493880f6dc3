#include "core/func/KeyedRows.h"

namespace vuro {

std::vector<Value> Func::parseValueByKey(const Value& keyMap, const Value& rows) {
    const std::vector<Value::Entry> columns = keyMap.entries();
    std::vector<Value> records;
    for (const Value& row : rows.items()) {
        Value& record = records.emplace_back(Value::table());
        for (const auto& [name, column] : columns) {
            if (const auto index = column.maybeInt()) record.set(name, row[int64_t(*index) + 1]);
        }
    }
    return records;
}

}  // namespace vuro
