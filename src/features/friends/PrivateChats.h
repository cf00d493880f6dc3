#pragma once

#include <deque>
#include <vector>

#include "features/chat/ChatMessage.h"
#include "features/chat/PlayerCards.h"
#include "model/social/FriendData.h"

// The private lines by partner. Each role finds its own again at its next start.
namespace vuro::PrivateChats {

inline constexpr int64_t systemId = 0;  // the contact as which the game masters write

struct Conversation {
    FriendRecord partner;
    std::deque<ChatMessage> lines;  // the oldest first
    int unread = 0;
    std::string draft;
};

void open(const PlayerCard& card);  // the window, on that partner

// Without a partner it is the line's sender, or whom the player has sent it to.
void addPrivateMsgData(ChatMessage line, std::optional<int64_t> partner = {});
void addListData(const std::vector<FriendRecord>& records, bool statusOnly);
void markRead(int64_t partner);
void remindOfUnread();  // a login takes the dots away
void wipe(int64_t partner);
void clear();
void forgetKept();  // also what the device keeps

Conversation* find(int64_t partner);
Conversation& with(const FriendRecord& partner);  // begins one when there is none
const std::deque<Conversation>& recent();         // the latest first

Signal<int64_t>& changed();  // with the partner

}  // namespace vuro::PrivateChats
