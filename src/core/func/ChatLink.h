#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

// What a chat line holds besides words: links, a mention and voice. Client and server write and read them alike.
namespace vuro {

// What a tap on a link hands over: a JSON object, or fields joined by "|". Anyone may have written it.
struct ChatLink {
    int type = 0;  // g_CHAT_…; 0 for a link of fields, and for what is no link at all
    std::optional<int64_t> id, oid, newsId, charId;
    int bind = 0;
    std::vector<std::string> fields;

    static ChatLink read(std::string_view payload);
};

// An item, pet, baby or market listing that a line points at.
struct ChatShowRecord {
    int64_t oid = 0;  // of a listing: its id; of a baby: the player's
    int id = 0;
    std::optional<int> quality;  // of equipment
    std::string name;            // not escaped
    int funcType = 0;            // g_CHAT_…

    std::string marker() const { return "【" + name + "】"; }  // stands for it in the typed text
    std::string link() const;

    // Takes such a link off the front of the text. It doesn't tell `id` and `quality`.
    static std::optional<ChatShowRecord> take(std::string_view& text);
};

// For a line that names a player as its sender. It keeps colours and links. Pictures, sizes and line breaks, which
// could cover the screen or pose as a line of the system, show as they were written.
std::string tamedChatMarkup(std::string_view markup);

std::string mentionMark(std::string_view name);
std::optional<std::string> takeMention(std::string_view& text);  // off the front; the name

// "soundInput_KEY_SECONDS_WORDS". The key is safe in a tag and in an address, and the seconds are digits.
struct VoiceText {
    std::string key, seconds, words;

    static std::optional<VoiceText> read(std::string_view text);
    std::string text() const { return "soundInput_" + key + "_" + seconds + "_" + words; }
};

}  // namespace vuro
