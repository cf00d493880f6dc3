#pragma once

#include <algorithm>

// What a container holds, or null.
namespace vuro {

template <class Map, class Key>
auto* findValue(Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

// The first that has this `member`: findEntry(rows, id, &Row::id)
template <class Items, class Wanted, class Member>
auto* findEntry(Items& items, const Wanted& wanted, Member member) {
    const auto found = std::ranges::find(items, wanted, member);
    return found == std::ranges::end(items) ? nullptr : &*found;
}

}  // namespace vuro
