#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>

#include "base/Signal.h"
#include "network/Frames.h"
#include "network/OpenRequests.h"
#include "network/TSocket.h"

namespace vuro {

// The one connection to the game server, with the queue of received messages, which is handed on in small portions.
// What follows from the link coming up or going down is decided in NetInfoNotice.h.
class TGameSocket {
public:
    static TGameSocket& getInstance();

    // A link that is still up is dropped without a notice.
    void Init(std::string_view host, int port);

    // Counts as a loss, whose notice comes from within this call; see NetInfoNotice::closeOnPurpose(). A connect that
    // still runs is given up without a notice.
    void Close();

    // Calls Init() anew every so many seconds while the link is down, for whoever has no reconnect of his own. It ends
    // when the link is up, and with a close on purpose.
    void StartTimer(double seconds);
    void StopTimer();

    // What a tap asks for isn't sent again before its answer, unless each tap counts.
    void Send(MessageCode code, std::string_view text, bool eachTapCounts = false);
    const OpenRequests& openRequests() const { return openRequests_; }

    bool isConnected() const { return state_ == TSocket::State::Up; }
    bool isConnecting() const { return state_ == TSocket::State::Connecting; }
    size_t queued() const { return gameData_.size(); }

    // While a map loads: messages stay in the queue, in their order.
    bool lockRecvData = false;

    // The world takes over the movement and looks of other objects, to apply them when it has time. Until it has set
    // these, nothing is deferred.
    std::function<bool(int64_t oid)> isProcOid;         // the own object or a team member's, which can't wait
    std::function<void(GameDataPacket)> addSocketCmd;   // must give the packets to HandleGame(), in this order
    std::function<bool(GameDataPacket&)> addScriptCmd;  // takes a script message over, or leaves it and returns false

    // After the notice, with true for a link that came up, false for a failed connect or a loss. The server list marks
    // itself as answered (`isCallBack`), and on false removes its waiting panel.
    Signal<bool> answered;

private:
    TGameSocket();

    void OnConnected();
    void OnDisconnected();
    void onLost();
    void onBody(std::string_view body);
    void tick();
    void Timer();
    bool deferred(GameDataPacket& packet) const;
    void clearQueue();

    TSocket socket_;
    std::string host_;
    int port_ = 0;
    TSocket::State state_ = TSocket::State::Closed;  // as the notices have told it
    std::deque<GameDataPacket> gameData_;
    size_t queuedBytes_ = 0;
    OpenRequests openRequests_;
};

}  // namespace vuro
