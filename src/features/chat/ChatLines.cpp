#include "features/chat/ChatLines.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Text.h"
#include "core/func/RichEscape.h"
#include "core/state/MyInfo.h"
#include "features/settings/SetUpInfo.h"
#include "network/TChatSocket.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichMarkup.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

bool playsByItself(std::string_view channel) {
    return (channel == worldChannel && setUpInfo().worldAutoPlay) ||
           (channel == teamChatChannel && setUpInfo().teamAutoPlay) ||
           (channel == factionChannel && setUpInfo().factionAutoPlay);
}

// Another player wrote these pieces, and they go into a tag and an address.
bool isPlainWord(std::string_view text) {
    const auto isPlain = [](unsigned char byte) { return byte < 0x80 && (std::isalnum(byte) || byte == '.'); };
    return !text.empty() && std::ranges::all_of(text, isPlain) && text.find("..") == std::string_view::npos;
}

// What a player's line may hold besides text and emoticons.
constexpr std::string_view kPlayersTags[] = {"<color=", "</color>", "<shadow>", "</shadow>", "<u>",
                                             "</u>",    "<func='",  "</func>",  "<link=\"",  "</link>"};

// The sender's client has composed the markup, and may have been tampered with. Pictures, sizes and line breaks, which
// could cover the screen or pose as a line of the system, show as they were written.
std::string tamed(std::string_view markup) {
    std::string result;
    for (; !markup.empty(); markup.remove_prefix(1)) {
        const auto standsHere = [markup](std::string_view tag) { return markup.starts_with(tag); };
        const bool refused = standsHere("#fnt") || (standsHere("<") && std::ranges::none_of(kPlayersTags, standsHere));
        result += refused ? escapeRichText(markup.substr(0, 1)) : markup.substr(0, 1);
    }
    return result;
}

bool isHeardAround(std::string_view channel) {
    return channel == curChatChannel || channel == teamChatChannel || channel == factionChannel;
}

// Only what the strip's filter refuses stays out.
bool passesHomeFilter(const ChatMessage& line) {
    return UIManager::callExistUIFunction("HomeChatSetupUI", "checkFilterChannel", Value::opaque(line)) != false;
}

}  // namespace

ChatLines& ChatLines::getInstance() {
    static ChatLines instance;
    return instance;
}

void ChatLines::addMsgData(ChatMessage line) {
    if (!findChatChannel(line.type)) return cclogex("dropped a chat line of the unknown channel ", line.type);
    const bool byPlayer = line.info && !line.sys;
    if (byPlayer) std::ranges::replace(line.msg, '\n', ' ');
    checkSoundMsg(line);
    if (byPlayer && line.soundInput.empty()) line.msg = tamed(line.msg);
    raiseBubble(line);
    if (line.type != friendChatChannel && passesHomeFilter(line)) forHomeStrip(line);
    if (line.wintype == wintype_daLaBa)
        UIManager::callUIFunction("DaLaBaShowChatUI", "addChatMsg", Value::opaque(line));
    addChannelMsgData(line);
    if (line.type == friendChatChannel)
        UIManager::callUIFunction("FriendsList", "addPrivateMsgData", Value::opaque(line));
    stored(line);
}

void ChatLines::checkSoundMsg(ChatMessage& line) {
    const auto pieces = split(line.msg, "_");
    if (pieces.size() < 4 || pieces[0] != "soundInput" || !isPlainWord(pieces[1]) || !isPlainWord(pieces[2])) return;
    const std::string &key = pieces[1], &seconds = pieces[2];
    const std::string words = line.msg.substr(valueToString("soundInput_", key, "_", seconds, "_").size());
    line.soundInput = line.msg;
    line.msg = valueToString("<link=\"soundInput|", key, "|", seconds, "\"><em4=\"1000,4,0.2,1000,1\">", seconds,
                             "s\"\n", escapeChatText(words), "</link>");
    if (line.info && line.info->id != MyInfo.charid && playsByItself(line.type)) {
        UIManager::callUIFunction("SoundRecMng", "soundGetAndPlay", key, seconds, nullptr, false);
    }
}

void ChatLines::raiseBubble(const ChatMessage& line) {
    if (line.wintype == wintype_daLaBa) {
        const std::string icon = UIManager::callUIFunction("DaLaBaShowChatUI", "laBaImgPath").toText();
        const std::string lead = icon.empty() ? "" : "<img=\"" + icon + "\">";
        if (line.info) spoken(*line.info, ChatColorChange(lead + "#cc000" + line.msg, 1));
    } else if (isHeardAround(line.type)) {
        if (line.info && !line.sys) spoken(*line.info, line.msg);
        UIManager::callUIFunction("CallMsgUI", "checkCallMsg", Value::opaque(line));
    }
}

void ChatLines::addChannelMsgData(ChatMessage& line) {
    auto& list = data_[line.type];
    std::optional<ChatMessage> oldest;
    if (list.size() > maxChatCount) {
        oldest = std::move(list.back());
        list.pop_back();
    }
    if (!line.msgIdx) line.msgIdx = ++TChatSocket::getInstance().chatMsgIndex;
    list.push_front(line);
    if (oldest) dropped(*oldest);
}

const std::deque<ChatMessage>& ChatLines::history(std::string_view channel) const {
    static const std::deque<ChatMessage> none;
    const auto found = data_.find(channel);
    return found == data_.end() ? none : found->second;
}

void ChatLines::Reset() {
    data_.clear();
    curChannel = worldChannel;
    TChatSocket::getInstance().chatMsgIndex = 0;
}

}  // namespace vuro
