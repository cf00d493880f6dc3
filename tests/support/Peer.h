#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/net/TcpSocket.h"
#include "network/Frames.h"
#include "support/TestServer.h"

namespace vuro {

// Sends the bytes to the web port and answers with the whole reply.
std::string webExchange(TestServer& server, std::string_view request);
// Posts a form and answers with the decoded reply.
Value postForm(TestServer& server, std::string_view path, const Value& fields);

// A scripted player on real sockets. Each call polls the server until it is done; none needs the frame loop.
//
//     Peer other(server, "路人甲");
//     other.enter();
//     other.walkTo({140, 70});
class Peer {
public:
    static constexpr char kPassword[] = "open sesame";

    // The name serves for the account and for its role.
    Peer(TestServer& server, std::string name, int serverid = 101, int job = 3);

    // Signs in, creates the role when there is none, and answers with the ticket for the game connection.
    Value signIn();
    void connect();
    void certify(const Value& ticket);
    // All of these, then the staged start and the request that brings the role's numbers. Throws when refused.
    void enter();

    void send(MessageCode code, const Value& payload = {});
    void script(std::string_view fn, const Value& data = {});
    void sendBytes(std::string_view bytes);
    void agree();                      // to all that he was asked since the last forget()
    void walkTo(server::Cell target);  // walks, and reports that it is there
    void disconnect();

    // All that has come since the last forget().
    const std::vector<GameDataPacket>& frames();
    std::vector<Value> received(MessageCode code);
    std::vector<Value> receivedScripts(std::string_view fn);
    void forget();
    bool isConnected();

    server::Role& role();  // once signed in
    int64_t oid() { return role().oid(); }

private:
    void collect();

    TestServer& server_;
    std::string name_;
    int serverid_, job_;
    int64_t charid_ = 0;
    TcpSocket socket_;
    FrameReader reader_;
    std::vector<GameDataPacket> frames_;
};

}  // namespace vuro
