#pragma once

#include <string>
#include <vector>

#include "base/Signal.h"

namespace vuro {

struct SentHistoryEntry {
    std::string typed, built;
    bool pinned = false;

    bool operator==(const SentHistoryEntry&) const = default;
};

// What the player said last, kept on the device for each server and role.
namespace SentHistory {

inline constexpr size_t maxHistoryMsgNum = 16;

const std::vector<SentHistoryEntry>& historyMsgTb();  // the newest first
void addHistoryMsg(SentHistoryEntry entry);
void togglePin(size_t index);
void getHistoryMsg();  // loads it
Signal<>& changed();

// Where the private chats of this role are kept, each under the partner's character id behind it.
std::string privateChatKey();
// Wipes the stored private chat with a character; whoever holds its lines hears `privateChatWiped`.
void delFriendsChatMsgById(int64_t charId);
Signal<int64_t>& privateChatWiped();

}  // namespace SentHistory

}  // namespace vuro
