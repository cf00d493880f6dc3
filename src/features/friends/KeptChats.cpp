#include "features/friends/KeptChats.h"

#include <algorithm>
#include <ranges>

#include "base/Json.h"
#include "base/Text.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "features/chat/ChatLines.h"
#include "features/chat/input/SentHistory.h"

namespace vuro::KeptChats {

namespace {

using PrivateChats::Conversation;

// For each partner, and what is unread besides. Every line costs a write of all that the device keeps.
constexpr int kMostLines = 25;
constexpr size_t kRoom = 32 * 1024;  // bytes

// A line of text each: the partner, and what was said, the newest first. So a damaged one costs only itself.
std::string written(const Conversation& talk) {
    const FriendRecord& partner = talk.partner;
    std::string text = toJson(Value::table({{"1", partner.name},
                                            {"2", partner.job},
                                            {"4", partner.level},
                                            {"5", partner.faction},
                                            {"6", partner.body},
                                            {"7", partner.hd},
                                            {"11", partner.pm},
                                            {"unread", talk.unread}}));
    const int count = std::max(kMostLines, talk.unread);
    for (const ChatMessage& line : talk.lines | std::views::reverse | std::views::take(count)) {
        const std::string record = toJson(line.record());
        if (text.size() + record.size() >= kRoom) break;
        text += '\n' + record;
    }
    return text;
}

Conversation read(const std::string& text, int64_t charid) {
    Conversation talk;
    for (bool first = true; const std::string& record : split(text, "\n")) {
        const Value entry = parseJson(record).value_or(Value());
        if (std::exchange(first, false)) {
            talk.partner = FriendRecord::read(entry, 0);
            talk.partner.charid = charid;
            talk.unread = entry["unread"].toInt();
        } else if (entry["msg"].isText()) {
            ChatMessage line = ChatMessage::from(entry);
            if (charid != PrivateChats::systemId) ChatLines::takeMarkup(line);
            talk.lines.push_front(std::move(line));
        }
    }
    talk.unread = std::clamp(talk.unread, 0, static_cast<int>(talk.lines.size()));
    return talk;
}

}  // namespace

void keep(const Conversation& talk) {
    if (MyInfo.charid == 0) return;
    const std::string key = valueToString(SentHistory::privateChatKey(), talk.partner.charid);
    const std::string text = talk.lines.empty() ? "" : written(talk);
    if (getUserString(key) != text) setUserString(key, text);
}

void forget() {
    for (const std::string& key : userKeys(SentHistory::privateChatKey())) {
        if (!getUserString(key).empty()) setUserString(key, "");
    }
}

std::deque<Conversation> read() {
    std::deque<Conversation> talks;
    if (MyInfo.charid == 0) return talks;
    const std::string beginning = SentHistory::privateChatKey();
    for (const std::string& key : userKeys(beginning)) {
        const std::string text = getUserString(key);
        const auto charid = Value(key.substr(beginning.size())).maybeInt64();
        if (!charid || text.size() > kRoom) continue;
        Conversation talk = read(text, *charid);
        if (!talk.lines.empty() && !talk.partner.name.empty()) talks.push_back(std::move(talk));
    }
    std::ranges::sort(talks, std::greater(), [](const Conversation& talk) { return talk.lines.back().time; });
    return talks;
}

}  // namespace vuro::KeptChats
