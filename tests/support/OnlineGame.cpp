#include "support/OnlineGame.h"

#include "core/Settings.h"

namespace vuro {

namespace {

Game::Options pointedAt(const TestServer& server, Game::Options options) {
    settings().g_LoginPhp = server.url("/login");
    settings().g_PushLog = server.url("/push_log");
    return options;
}

}  // namespace

OnlineGame::OnlineGame(Options options) : Game(pointedAt(server, std::move(options))) {
    surroundings = [this] { server.settle(); };
}

}  // namespace vuro
