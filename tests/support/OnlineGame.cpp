/*
 * Plays the client against a test server in the same process. The settings are pointed at the
 * server before the client starts, each later frame first lets the server settle, and signIn() and
 * enterWorld() go through the windows as a user would, up to the world. Both throw when a stage
 * isn't reached, so that a test doesn't go on from a wrong place.
 */
#include "support/OnlineGame.h"

#include <algorithm>

#include "core/Settings.h"
#include "engine/Background.h"
#include "features/login/LoginFlow.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "support/Peer.h"
#include "world/map/MapManager.h"

namespace vuro {

namespace {

constexpr int kLastReport = 100;

// Called while the argument for Game's constructor is made, hence before the client starts. The
// `prepare` option runs later and can still change these addresses.
Game::Options pointedAt(const TestServer& server, Game::Options options) {
    settings().g_LoginPhp = server.url("/LoginPHP/game/module/");
    settings().g_PushLog = server.url("/push_log");
    settings().g_SoundUpload = server.url("/SoundPHP/index.php?/sound/upload");
    settings().g_SoundGet = server.url("/SoundPHP/index.php?/sound/get/");
    settings().g_photoServerUrl = server.url("/ImagePHP/");
    settings().g_GoodsPhp = server.url("/PayPHP/index.php/shop/shop_list");
    settings().g_GamePayOrderUrl = server.url("/PayPHP/index.php/pay/build_order");
    settings().g_GameApplePayOrderUrl = server.url("/PayPHP/index.php/pay/check_order");
    return options;
}

}  // namespace

OnlineGame::OnlineGame(Options options) : Game(pointedAt(server, std::move(options))) {
    surroundings = [this] { server.settle(); };
}

// The game waits for the web requests of its last frame, which somebody has to answer.
OnlineGame::~OnlineGame() {
    // This runs before ~Game, which settles the background work without polling the server.
    server.pollUntil([] { return Background::settle(0); });
}

void OnlineGame::setSlow(bool slow) { TGameSocket::getInstance().lockRecvData = slow; }

void OnlineGame::signIn(std::string_view name) {
    if (!sees("editAccount")) showLoginWindow();
    type("editAccount", name);
    type("editPassword", Peer::kPassword);
    tap("btn_login");
    if (!waitFor("btnEnter")) throw std::runtime_error("the sign-in didn't lead to the server list");
}

void OnlineGame::enterWorld(std::string_view name) {
    signIn(name);
    // Marks where this entry's requests begin, so that a report from an earlier entry in the same
    // test doesn't count: with 12 requests so far, the search starts at index 12.
    const size_t before = server.requests.size();
    const auto hasStarted = [&] {
        return std::ranges::any_of(std::span(server.requests).subspan(before), [](const TestServer::Request& request) {
            return request.code == C2S_CLIENT_STAT && request.payload["type"].toInt() == kLastReport;
        });
    };
    tap("btnEnter");
    // Either the window for a new role's name comes or the report of a start does; a role that
    // exists already skips the naming.
    if (waitUntil([&] { return sees("editName") || hasStarted(); }) && !hasStarted()) {
        type("editName", name);
        tap("btnStart");
    }
    const auto hasArrived = [&] {
        // The report alone isn't enough: received messages must also have been worked off, and the
        // map and the main window must be there.
        return hasStarted() && TGameSocket::getInstance().queued() == 0 && MapManager::mMapValid && sees("HomeUI");
    };
    if (!waitUntil(hasArrived, 30)) throw std::runtime_error("the role didn't arrive in the world");
    wait(0.5);
}

}  // namespace vuro
