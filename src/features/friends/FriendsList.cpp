#include "features/friends/FriendsList.h"

#include <algorithm>

namespace vuro {

std::vector<ListEntry> FriendsList::entries() {
    std::vector<ListEntry> people;
    for (const auto& [charId, record] : FriendData::getInstance().listData) people.push_back(entryOf(record));
    std::ranges::stable_sort(people, {}, &ListEntry::dimmed);
    return people;
}

std::string FriendsList::summary() const {
    const auto& friends = FriendData::getInstance().listData;
    const auto online = std::ranges::count(friends, FriendData::isOnLine, [](auto& one) { return one.second.online; });
    return valueToString("好友 ", friends.size(), "/", FriendData::MaxFriendCount, "    在线 ", online);
}

}  // namespace vuro
