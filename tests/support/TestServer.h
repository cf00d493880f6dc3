#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "server/Server.h"

namespace vuro {

// The local server, started on free ports, with a record of all that it received.
//
//     server.player().send(S2C_NOTICE, …), .script("S6", …), .notice("…")     say anything to the role
//     server.player().connection->sendText(code, "{"), ->sendBytes("…")       say something broken
//     server.cut(), setSilent(true), stop(), start()                          trouble
//     server.replaceScript(…), replaceFrame(…), replacePage(…)                answer otherwise
//     server.options.inhabited = true                                         NPCs and monsters; before entering
class TestServer : public server::Server {
public:
    struct Request {
        int64_t charid;
        MessageCode code;
        Value payload;
    };

    explicit TestServer(server::Options options = {});
    ~TestServer() override { stop(); }

    // Polls until nothing is in flight and no background work (such as a client's web request) is unfinished.
    void settle();
    // Polls until the condition holds; false when it doesn't within ten seconds of real time.
    bool pollUntil(const std::function<bool()>& condition);

    // The player of that role name; without a name, the oldest role in the world. Throws when there is none.
    server::Player& player(std::string_view name = {});
    void cut(std::string_view name = {});

    std::vector<Value> received(MessageCode code) const;            // the payloads
    std::vector<Value> receivedScripts(std::string_view fn) const;  // their data
    std::vector<Value> receivedForms(std::string_view pathEnd) const;

    std::vector<Request> requests;
    std::vector<server::WebRequest> webRequests;

private:
    // Nobody else gets the port, also while the server is stopped: tests run side by side.
    class Port {
    public:
        Port();
        ~Port();
        int number = 0;

    private:
        int descriptor_;
    };
    Port webPort_, gamePort_;
};

}  // namespace vuro
