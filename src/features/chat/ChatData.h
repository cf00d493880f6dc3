#pragma once

#include <deque>
#include <map>
#include <optional>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

inline constexpr std::string_view WorldChannel = "world", FactionChannel = "faction", PrivateChatChannel = "private",
                                  TeamChatChannel = "team";

// A plain store of four named channels, with unread private lines and a queue for a ticker. The game's own lines go
// through ChatLines; of this one the chat window only uses `lastSendMsg`.
class ChatData {
public:
    static constexpr size_t MaxChatCount = 25, privateMaxMsg = 25;  // a list holds one more
    static constexpr int sendMsgCooling = 2000;
    static constexpr std::pair<std::string_view, std::string_view> channelTxtTb[] = {
        {WorldChannel, "世界"}, {FactionChannel, "帮派"}, {PrivateChatChannel, "私聊"}, {TeamChatChannel, "队伍"}};

    struct Entry {
        std::string channelId, contentTxt, nameTxt;
        int64_t nameId = 0;
        int64_t msgDataId = 0;  // the partner of a private line
    };
    using Entries = std::deque<Entry>;  // the oldest first

    static ChatData& getInstance();

    void resolveData(const Value& message);
    void addMsgData(const Entry& entry);
    void addPrivateMsgData(Entry entry, std::optional<int64_t> partner = {});
    void removePrivateTipsData(int64_t sender);
    void showHomeUIChatMsg();  // the ticker calls it when it has shown an entry
    void Reset();

    std::map<std::string, Entries, std::less<>> data;
    std::map<int64_t, Entries> privateData;
    std::map<int64_t, Entry> privateTipsData;  // each friend's latest unread line
    Entries cacheMsgData;
    bool isShowHomeUIMsgData = false;
    std::string lastSendMsg;

    Signal<const Entry&> showChatMsg;  // for a ticker; nothing in the client listens

private:
    void addPrivateTipsData(const Entry& entry);
    void addHomeUIChatMsg(const Entry& entry);
};

}  // namespace vuro
