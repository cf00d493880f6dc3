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
};

}  // namespace vuro
