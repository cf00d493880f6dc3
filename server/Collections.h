#pragma once

#include <algorithm>
#include <functional>

#include "base/Value.h"

// Looking things up in maps and ranges, with a pointer or null for an answer, and making wire lists of them.
namespace vuro::server {

// What a map holds under the key.
auto* entryOf(auto& map, const auto& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

// The same by value; 0 or an empty one when there is none.
template <class Map>
typename Map::mapped_type valueAt(const Map& map, const auto& key) {
    const auto* entry = entryOf(map, key);
    return entry ? *entry : typename Map::mapped_type();
}

// The first of a range that passes the test.
auto* firstWhere(auto& range, auto test) {
    const auto found = std::ranges::find_if(range, test);
    return found == std::ranges::end(range) ? nullptr : &*found;
}

// The first whose member has the value: firstWith(pets, oid, &Pet::oid).
auto* firstWith(auto& range, const auto& value, auto member) {
    const auto found = std::ranges::find(range, value, member);
    return found == std::ranges::end(range) ? nullptr : &*found;
}

// What `recordOf` makes of each; nothing leaves one out.
Value listOf(auto&& range, auto recordOf) {
    Value list = Value::list();
    for (auto& one : range) {
        if (Value record = std::invoke(recordOf, one); !record.isNothing()) list.append(std::move(record));
    }
    return list;
}

}  // namespace vuro::server
