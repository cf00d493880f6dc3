#pragma once

#include <algorithm>

#include "features/friends/ConversationPage.h"

namespace vuro {

// The friends; those who are online come first.
class FriendsList final : public ConversationPage, public Single<FriendsList> {
public:
    FriendsList() : ConversationPage("FriendsList", "还没有好友，去结识几位吧") {}
    void showSample() override { showSampleChat(); }

private:
    std::vector<ListEntry> entries() override {
        std::vector<ListEntry> people;
        for (const auto& [charId, record] : FriendData::getInstance().listData) people.push_back(entryOf(record));
        std::ranges::stable_sort(people, {}, &ListEntry::dimmed);
        return people;
    }

    std::string summary() const override {
        const auto& friends = FriendData::getInstance().listData;
        const auto online =
            std::ranges::count(friends, FriendData::isOnLine, [](auto& one) { return one.second.online; });
        return valueToString("好友 ", friends.size(), "/", FriendData::MaxFriendCount, "    在线 ", online);
    }
};

}  // namespace vuro
