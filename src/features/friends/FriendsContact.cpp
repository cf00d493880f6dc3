#include "features/friends/FriendsContact.h"

#include "ui/kit/RedCircle.h"

namespace vuro {

// What comes while this tab is open has been seen, and lights nothing on the home screen.
void FriendsContact::AfterCreate() {
    ConversationPage::AfterCreate();
    const auto takeNote = [] {
        FriendData::getInstance().friendNewMsgFlag = false;
        Func::checkSocialityUIRedCircle();
    };
    watch(FriendData::getInstance().flagChanged, takeNote);
    takeNote();
}

std::vector<ListEntry> FriendsContact::entries() {
    std::vector<ListEntry> people;
    for (const PrivateChats::Conversation& talk : PrivateChats::recent()) people.push_back(entryOf(talk.partner));
    return people;
}

std::string FriendsContact::summary() const { return valueToString("最近联系 ", PrivateChats::recent().size(), "人"); }

}  // namespace vuro
