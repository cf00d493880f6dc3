#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Scheduler.h"
#include "engine/net/TcpSocket.h"
#include "network/Frames.h"

namespace vuro {

// A connection that carries frames, polled from the frame loop. Nothing here waits for the network.
class TSocket {
public:
    enum class State { Closed, Connecting, Up };

    // Each is called with the state already changed, and may close, connect or send.
    struct Callbacks {
        std::function<void()> connected;
        std::function<void()> connectFailed;
        std::function<void()> lost;  // by the peer or by an error, not by Close()
        std::function<void(std::string_view body)> received;
    };

    TSocket(std::string name, double pollSeconds, Callbacks callbacks);
    TSocket(const TSocket&) = delete;
    TSocket& operator=(const TSocket&) = delete;
    ~TSocket() { Scheduler::cancel(poll_); }

    // Drops the present link, then tries once a second, ten times. The result comes in a later frame.
    void Connect(std::string host, int port);
    bool Send(std::string_view body);  // the next poll tells of a link that fails here, not the midst of the sender
    void Close();

    State state() const { return state_; }

    // Leaves what arrives with the system, so that an owner who can't keep up slows the peer down.
    void holdReading(bool hold) { holdReading_ = hold; }

private:
    void onFrame(double delta);
    void ChecekConnect();
    void Tick();
    bool readMore();
    void lose();

    const std::string name_;
    const double pollSeconds_;
    const Callbacks callbacks_;

    TcpSocket sock_;
    FrameReader reader_;
    State state_ = State::Closed;
    std::string host_;
    int port_ = 0;
    int tryCnt_ = 0;
    Scheduler::Handle poll_ = 0;
    double sinceLastPoll_ = 0;
    double lastDebugLine_ = 0;
    bool holdReading_ = false;
};

}  // namespace vuro
