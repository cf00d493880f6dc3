#pragma once

#include <optional>
#include <span>
#include <string>

#include "base/Color.h"
#include "base/Value.h"
#include "core/constants/Chat.h"

namespace vuro {

inline constexpr std::string_view worldChannel = "5", curChatChannel = "3", factionChannel = "1", jobChatChannel = "10",
                                  teamChatChannel = "2", allTeamChatChannel = "4", systemChannel = "system",
                                  myChatChannel = "9", allChannel = "all", privateChatChannel = "6",
                                  friendChatChannel = "7";

inline constexpr std::string_view laBaImgPath = "newui/daLaBa/laba01.png";  // stands before a loudspeaker line
inline constexpr int kVoiceIconTag = 1000;                                  // in the rich text of a voice line

struct ChatChannel {
    std::string_view id, name;
    Color color;
    std::string_view tab;  // the button's name; empty for a channel without one
    bool input = false, voice = false;
};

std::span<const ChatChannel> chatChannels();  // in the order of their tabs
const ChatChannel* findChatChannel(std::string_view id);

struct ChatSender {
    int64_t id = 0;  // the character; 0 for a fighter that is no player
    std::optional<int64_t> oid;
    std::string name;  // as typed: escape it
    int job = 0;       // above 99: a body id
    int hd = 0, qp = 0, ct = 0;
    bool photo = false;
};

struct ChatMessage {
    std::string type;  // the channel
    int wintype = wintype_win;
    std::string msg;  // markup, with chat colour codes and emoticons
    bool sys = false;
    std::string hongBao;
    std::optional<ChatSender> info;
    std::optional<int> msgIdx;
    int64_t to = 0;          // of a friend line: the character that it is for
    int64_t time = 0;        // of a friend line: when the server took it, in ms since 1970
    std::string soundInput;  // of a voice line: the text as it came

    static ChatMessage from(const Value& record);
    Value record() const;  // as it came, but for what only counts at its arrival
};

}  // namespace vuro
