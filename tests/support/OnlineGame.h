#pragma once

#include "support/Game.h"
#include "support/TestServer.h"

namespace vuro {

// A base of its own, so that the server stands before the client starts.
struct WithServer {
    TestServer server;
};

// The client and the local server in one process: before each frame the server has answered all that it was asked.
class OnlineGame : public WithServer, public Game {
public:
    explicit OnlineGame(Options options = {});
    ~OnlineGame();

    // These play the real windows, and throw where the road ends too early. The name serves for the account and for
    // its role, and the password is a Peer's: a Peer of the same name signs in to the same account.
    void signIn(std::string_view name);  // up to the server list
    // From the login window, or without any, until the staged start is over and map and home screen stand.
    void enterWorld(std::string_view name = "程远山");

    void setSlow(bool slow);  // while it is, no answer reaches the client
};

}  // namespace vuro
