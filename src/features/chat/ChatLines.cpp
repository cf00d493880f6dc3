#include "features/chat/ChatLines.h"

#include <algorithm>

#include "base/Log.h"
#include "core/func/ChatLink.h"
#include "core/state/MyInfo.h"
#include "features/chat/Mentions.h"
#include "features/chat/StripFilter.h"
#include "features/settings/SetUpInfo.h"
#include "features/voice/Playback.h"
#include "network/TChatSocket.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

bool playsByItself(std::string_view channel) {
    return (channel == worldChannel && setUpInfo().worldAutoPlay) ||
           (channel == teamChatChannel && setUpInfo().teamAutoPlay) ||
           (channel == factionChannel && setUpInfo().factionAutoPlay);
}

bool isHeardAround(std::string_view channel) {
    return channel == curChatChannel || channel == teamChatChannel || channel == factionChannel;
}

}  // namespace

ChatLines& ChatLines::getInstance() {
    static ChatLines instance;
    return instance;
}

void ChatLines::addMsgData(ChatMessage line) {
    if (!findChatChannel(line.type)) return cclogex("dropped a chat line of the unknown channel ", line.type);
    takeMarkup(line);
    if (!line.msgIdx) line.msgIdx = ++TChatSocket::getInstance().chatMsgIndex;
    raiseBubble(line);
    if (line.type != friendChatChannel && StripFilter::checkFilterChannel(line)) forHomeStrip(line);
    if (line.wintype == wintype_daLaBa) shouted(line);
    addChannelMsgData(line);
    stored(line);
}

void ChatLines::takeMarkup(ChatMessage& line) {
    const bool byPlayer = line.info && !line.sys;
    if (byPlayer) std::ranges::replace(line.msg, '\n', ' ');
    checkSoundMsg(line);
    if (byPlayer && line.soundInput.empty()) line.msg = tamedChatMarkup(line.msg);
}

void ChatLines::checkSoundMsg(ChatMessage& line) {
    const auto voice = VoiceText::read(line.msg);
    if (!voice) return;
    line.soundInput = line.msg;
    line.msg = valueToString("<link=\"soundInput|", voice->key, "|", voice->seconds, "\"><em4=\"1000,4,0.2,1000,1\">",
                             voice->seconds, "s\"\n", escapeChatText(voice->words), "</link>");
    if (line.info && line.info->id != MyInfo.charid && playsByItself(line.type)) {
        SoundRecMng::soundGetAndPlay(voice->key, Value(voice->seconds).toInt(), nullptr, false);
    }
}

void ChatLines::raiseBubble(const ChatMessage& line) {
    if (line.wintype == wintype_daLaBa) {
        if (line.info) spoken(*line.info, valueToString("<img=\"", laBaImgPath, "\">", line.msg));
    } else if (isHeardAround(line.type)) {
        if (line.info && !line.sys) spoken(*line.info, line.msg);
        Mentions::getInstance().checkCallMsg(line);
    }
}

void ChatLines::addChannelMsgData(const ChatMessage& line) {
    auto& list = data_[line.type];
    if (list.size() > maxChatCount) list.pop_back();
    list.push_front(line);
}

const std::deque<ChatMessage>& ChatLines::history(std::string_view channel) const {
    static const std::deque<ChatMessage> none;
    const auto found = data_.find(channel);
    return found == data_.end() ? none : found->second;
}

void ChatLines::Reset() {
    data_.clear();
    curChannel = std::string(worldChannel);
    TChatSocket::getInstance().chatMsgIndex = 0;
}

}  // namespace vuro
