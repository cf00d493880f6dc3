#pragma once

#include <deque>
#include <map>

#include "base/Signal.h"
#include "features/chat/ChatMessage.h"

namespace vuro {

// Every chat line of the client comes through here and is kept in the history of its channel.
class ChatLines {
public:
    static constexpr size_t maxChatCount = 50;  // a history holds one more
    static constexpr int maxInputCount = 100, msgFontSize = 24;
    static constexpr std::string_view callPlayerMsgColor = "#cc018";

    static ChatLines& getInstance();

    void addMsgData(ChatMessage line);
    // What a player says gets no picture, size or line break of his, and a recording its markup.
    static void takeMarkup(ChatMessage& line);
    // Turns "soundInput_KEY_SECONDS_TEXT" into its markup, and queues it for play where the player wants that.
    static void checkSoundMsg(ChatMessage& line);

    const std::deque<ChatMessage>& history(std::string_view channel) const;  // the newest first
    std::deque<ChatMessage> getCurChannelListData() const { return history(curChannel); }
    void Reset();

    std::string curChannel{worldChannel};  // of the chat window

    Signal<const ChatSender&, const std::string&> spoken;  // a bubble over the speaker, with its text
    Signal<const ChatMessage&> forHomeStrip, shouted;      // `shouted`: through the loudspeaker
    Signal<const ChatMessage&> stored;

private:
    void raiseBubble(const ChatMessage& line);
    void addChannelMsgData(const ChatMessage& line);

    std::map<std::string, std::deque<ChatMessage>, std::less<>> data_;
};

}  // namespace vuro
