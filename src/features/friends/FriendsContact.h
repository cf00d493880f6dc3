#pragma once

#include "features/friends/ConversationPage.h"
#include "ui/kit/RedCircle.h"

namespace vuro {

// Everyone with whom the player has talked, friend or not; the latest first.
class FriendsContact final : public ConversationPage, public Single<FriendsContact> {
public:
    FriendsContact() : ConversationPage("FriendsContact", "最近没有人与你私聊") {}
    void showSample() override { showSampleChat(); }

private:
    // What comes while this tab is open has been seen, and lights nothing on the home screen.
    void AfterCreate() override {
        ConversationPage::AfterCreate();
        const auto takeNote = [] {
            FriendData::getInstance().friendNewMsgFlag = false;
            Func::checkSocialityUIRedCircle();
        };
        watch(FriendData::getInstance().flagChanged, takeNote);
        takeNote();
    }

    std::vector<ListEntry> entries() override {
        std::vector<ListEntry> people;
        for (const PrivateChats::Conversation& talk : PrivateChats::recent()) people.push_back(entryOf(talk.partner));
        return people;
    }

    std::string summary() const override { return valueToString("最近联系 ", PrivateChats::recent().size(), "人"); }
};

}  // namespace vuro
