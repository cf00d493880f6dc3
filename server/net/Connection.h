#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "base/Value.h"
#include "engine/net/TcpSocket.h"
#include "network/Frames.h"

namespace vuro::server {

class Player;

// The game link of one client.
class Connection {
public:
    using Receiver = std::function<void(Connection&, MessageCode, const Value& payload)>;

    explicit Connection(TcpSocket socket);

    // Hands on a bounded number of requests, and none but the certification before there is a player; those of a player
    // whose deeds are too many wait. Whatever is not a request ends the link. True when bytes came.
    bool poll(const Receiver& receive);

    // As JSON; nothing is the empty payload.
    void send(MessageCode code, const Value& payload = {});
    // The payload as it stands.
    void sendText(MessageCode code, std::string_view text);
    // Past the framing.
    void sendBytes(std::string_view bytes);

    // Takes no more requests, and closes when the client has had time to handle what was sent last.
    void dismiss();
    void cut() { socket_.close(); }

    bool isOver() const { return socket_.state() != TcpSocket::State::Connected; }
    bool isSending() const { return socket_.unsentBytes() > 0; }

    Player* player = nullptr;  // once certified
    bool silent = false;       // stays open, but neither hears nor says anything

private:
    void handle(std::string_view body, const Receiver& receive);
    void drop(std::string_view why);

    TcpSocket socket_;
    FrameReader reader_;
    double openedAt_;
    std::optional<double> closeAt_;
};

}  // namespace vuro::server
