#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "base/Signal.h"
#include "base/Value.h"
#include "network/TSocket.h"

namespace vuro {

// The way of chat lines to the chat window, and the connection to a separate chat server. No server has one today:
// chat travels on the game connection.
class TChatSocket {
public:
    static TChatSocket& getInstance();

    // A failed or lost connection is tried again every 15 s.
    void Init(std::string host, int port);

    // {fn, data}; without fn the data alone. While the link is down the newest message waits for it.
    void Send(const Value& data, std::string_view fn = {});

    void chat(Value record);
    void forbid(const Value& data);
    void clearCache();

    // The running number of chat lines. The chat window numbers its own lines with it too, and resets it.
    int chatMsgIndex = 0;

    // Give the line to the chat window: addMsgData().
    Signal<const Value&> lineReady;
    // Show the text as a floating notice.
    Signal<const std::string&> muted;

private:
    TChatSocket();

    void OnConnected();
    void OnDisconnected();
    void updateChat();

    TSocket socket_;
    std::string host_;
    int port_ = 0;
    std::optional<std::string> waiting_;
    std::deque<Value> chatCache_;
};

// Takes a line {type, wintype, msg …} into the chat window; lines of the busy channels are paced.
inline void chat(Value record) { TChatSocket::getInstance().chat(std::move(record)); }

// "1时1分". After the first written unit, one that is zero counts too. A limit of 0 is none.
std::string durationToString(double seconds, int maxUnits = 0);

}  // namespace vuro
