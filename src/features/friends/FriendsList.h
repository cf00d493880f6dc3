#pragma once

#include "features/friends/ConversationPage.h"

namespace vuro {

// The friends; those who are online come first.
class FriendsList final : public ConversationPage, public Single<FriendsList> {
public:
    FriendsList() : ConversationPage("FriendsList", "还没有好友，去结识几位吧") {}
    void showSample() override { showSampleChat(); }

private:
    std::vector<ListEntry> entries() override;
    std::string summary() const override;
};

}  // namespace vuro
