#pragma once

#include "features/friends/ConversationPage.h"

namespace vuro {

// Everyone with whom the player has talked, friend or not; the latest first.
class FriendsContact final : public ConversationPage, public Single<FriendsContact> {
public:
    FriendsContact() : ConversationPage("FriendsContact", "最近没有人与你私聊") {}
    void showSample() override { showSampleChat(); }

private:
    void AfterCreate() override;
    std::vector<ListEntry> entries() override;
    std::string summary() const override;
};

}  // namespace vuro
