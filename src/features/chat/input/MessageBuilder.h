#pragma once

#include "core/func/ChatLink.h"
#include "features/chat/input/SentHistory.h"

namespace vuro {

struct BuiltMessage {
    std::string msg;     // filtered, with links
    std::string oids;    // of the links, joined by ","
    std::string nf_msg;  // as typed

    Value request(std::string_view channel) const;  // for C2S_SAY
};

// Turns the markers of a typed text into links. Texts are plain: the wire's writer escapes them.
namespace MessageBuilder {

// The typed text with the record's marker in place of one of its kind, or else at its end.
std::string checkChatShowItem(std::string_view typed, const ChatShowRecord& record);
// Its typed text stands for its built one in the next message.
void selectHistoryMsg(const SentHistoryEntry& entry);
// Uses up what was picked.
BuiltMessage buildChatShowSameItem(std::string_view typed);
void clearChatShowItemTb();
void Reset();

}  // namespace MessageBuilder

}  // namespace vuro
