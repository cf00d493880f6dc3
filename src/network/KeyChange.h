#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// The server keys the fields of many messages by "1", "2" …; these give them their names. Keys without a name stay.
// A message's map stands beside its handler:
//
//     const KeyMap kTalkTaskKeys = numberedKeys({"task_id", "id"});
namespace vuro {

struct KeyRule;
using KeyMap = std::vector<KeyRule>;

struct KeyRule {
    enum class Holds { Record, List };

    std::string key;
    std::string_view keyName;
    KeyMap nested;  // for the record under this key, or for each one of the list
    Holds holds = Holds::Record;
};

// The names of the keys "1", "2" …, and then the rules that don't follow that order.
KeyMap numberedKeys(std::initializer_list<std::string_view> names, KeyMap others = {});

Value NetKeyChange(const KeyMap& map, const Value& message);

// By a map of the caller's own, whose entries are names or maps again; a plain list of names serves the keys 1, 2 ….
// In a map, "_name_" renames the key of the record itself and "_*_" serves every sub-table without an entry.
Value NetMapKeyChange(const Value& map, const Value& data);

}  // namespace vuro
