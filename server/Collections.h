#pragma once

#include <algorithm>
#include <functional>

#include "base/Find.h"
#include "base/Value.h"

// More ways to look things up in maps and ranges, and to make wire lists of them.
namespace vuro::server {

// What a map holds under the key; 0 or an empty one when there is none.
template <class Map>
typename Map::mapped_type valueAt(const Map& map, const auto& key) {
    const auto* entry = findValue(map, key);
    return entry ? *entry : typename Map::mapped_type();
}

// The first of a range that passes the test.
auto* firstWhere(auto& range, auto test) {
    const auto found = std::ranges::find_if(range, test);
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
