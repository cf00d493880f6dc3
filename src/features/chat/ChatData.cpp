#include "features/chat/ChatData.h"

#include <algorithm>

#include "features/home/Home.h"
#include "model/social/FriendData.h"

namespace vuro {

namespace {

void append(ChatData::Entries& list, const ChatData::Entry& entry, size_t limit) {
    if (list.size() > limit) list.pop_front();
    list.push_back(entry);
}

}  // namespace

ChatData& ChatData::getInstance() {
    static ChatData instance;
    return instance;
}

void ChatData::resolveData(const Value& message) {
    const Value& info = message["info"];
    addMsgData({message["type"].toText(), message["msg"].toText(), info["name"].toText(), info["id"].toInt64()});
}

void ChatData::addMsgData(const Entry& entry) {
    if (std::ranges::none_of(channelTxtTb, [&](const auto& channel) { return channel.first == entry.channelId; }))
        return;
    append(data[entry.channelId], entry, MaxChatCount);
    if (entry.channelId == PrivateChatChannel) addPrivateMsgData(entry);
    addHomeUIChatMsg(entry);
}

void ChatData::addPrivateMsgData(Entry entry, std::optional<int64_t> partner) {
    entry.msgDataId = partner.value_or(entry.nameId);
    append(privateData[entry.msgDataId], entry, privateMaxMsg);
    addPrivateTipsData(entry);
}

void ChatData::addPrivateTipsData(const Entry& entry) {
    if (FriendData::getInstance().checkIsFriend(entry.nameId)) privateTipsData[entry.nameId] = entry;
}

void ChatData::removePrivateTipsData(int64_t sender) { privateTipsData.erase(sender); }

void ChatData::addHomeUIChatMsg(const Entry& entry) {
    cacheMsgData.push_back(entry);
    if (!isShowHomeUIMsgData) showHomeUIChatMsg();
}

void ChatData::showHomeUIChatMsg() {
    if (cacheMsgData.empty()) isShowHomeUIMsgData = false;
    if (cacheMsgData.empty() || !Home::screen()) return;
    isShowHomeUIMsgData = true;
    const Entry oldest = std::move(cacheMsgData.front());
    cacheMsgData.pop_front();
    showChatMsg(oldest);
}

void ChatData::Reset() {
    data.clear();
    privateData.clear();
    privateTipsData.clear();
    cacheMsgData.clear();
    isShowHomeUIMsgData = false;
}

}  // namespace vuro
