/*
 * Gives the fields of received tables their names. Both ways build a new table, leave the message
 * untouched and descend into nested tables. NetKeyChange() follows a list of rules,
 * NetMapKeyChange() a map that is itself a Value.
 */
#include "network/KeyChange.h"

#include <algorithm>

namespace vuro {

namespace {

Value renamedRecord(const Value& value, const KeyMap& map) {
    // An empty map has nothing to rename, so the record is passed on as it is.
    return value.isTable() && !map.empty() ? NetKeyChange(map, value) : value;
}

Value renamedList(const Value& list, const KeyMap& map) {
    if (list.empty()) return list;
    Value result = Value::table();
    for (const auto& [key, element] : list.entries()) result.set(key, renamedRecord(element, map));
    return result;
}

}  // namespace

KeyMap numberedKeys(std::initializer_list<std::string_view> names, KeyMap others) {
    // The numbered rules are appended after the others, and the search takes the first match. A
    // rule for "2" in others therefore wins over the second name.
    for (int key = 1; const std::string_view name : names) others.push_back({std::to_string(key++), name});
    return others;
}

Value NetKeyChange(const KeyMap& map, const Value& message) {
    Value target = Value::table();
    for (const auto& [key, value] : message.entries()) {
        const auto rule = std::ranges::find(map, key.toText(), &KeyRule::key);
        if (rule == map.end()) {
            target.set(key, value);
        } else {
            target.set(rule->keyName, rule->holds == KeyRule::Holds::List ? renamedList(value, rule->nested)
                                                                          : renamedRecord(value, rule->nested));
        }
    }
    return target;
}

Value NetMapKeyChange(const Value& map, const Value& data) {
    if (!map.isTable() || data.empty()) return data;
    Value result = Value::table();
    for (const auto& [key, value] : data.entries()) {
        const Value& entry = map.get(key);
        if (entry.isText()) {
            // A name alone renames the key; the value is taken over without descending into it.
            result.set(entry, value);
        } else if (entry.isTable()) {
            // With {5: {"_name_": "pos", 1: "x"}} as the map, {5: {1: 30}} becomes {"pos": {"x":
            // 30}}.
            result.set(entry.has("_name_") ? entry["_name_"] : key, NetMapKeyChange(entry, value));
        } else {
            // Without a "_*_" entry the recursion gets no table as its map and returns the value
            // unchanged.
            result.set(key, NetMapKeyChange(map["_*_"], value));
        }
    }
    return result;
}

}  // namespace vuro
