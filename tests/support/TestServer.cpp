/*
 * Runs the real server inside the test process on ports reserved for it, and records what it is
 * asked. The constructor stops the clocks, sets the options, connects the recorders and only then
 * starts the server. From then on it works only when polled: pollUntil() is the loop that the
 * waiting functions rest on, and the received functions filter the recorded requests.
 */
#include "support/TestServer.h"

#include <netinet/in.h>
#include <unistd.h>

#include <chrono>
#include <limits>
#include <stdexcept>
#include <thread>

#include "engine/Background.h"
#include "network/Protocol.h"
#include "server/features/events/Events.h"
#include "server/features/rewards/Claims.h"
#include "server/features/tasks/Tasks.h"
#include "support/Noon.h"

namespace vuro {

namespace {

// Called on the way to the base class's constructor, so the clocks stand before any part of the
// server is built. Clocks that stand already are left alone, as a test may have moved them on.
server::Options withStoppedClocks(server::Options options) {
    if (!clocksStand) stopClocksAtNoon();
    return options;
}

}  // namespace

TestServer::Port::Port() : descriptor_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int on = 1;  // as the server's own socket has it, which may then listen here
    setsockopt(descriptor_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    // Port 0 lets the system choose a free one, which getsockname() then reads back. The socket
    // stays bound but never listens.
    sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
    auto* const place = reinterpret_cast<sockaddr*>(&address);
    socklen_t length = sizeof address;
    if (bind(descriptor_, place, length) != 0 || getsockname(descriptor_, place, &length) != 0)
        throw std::runtime_error("no free port");
    number = ntohs(address.sin_port);
}

// Members are destroyed after ~TestServer() has called stop(), so the port is held until the
// server is done with it.
TestServer::Port::~Port() { close(descriptor_); }

TestServer::TestServer(server::Options given) : Server(withStoppedClocks(std::move(given))) {
    // The ports are members and so don't exist until the base class is built; they can be filled
    // in only here, before start().
    options.httpPort = webPort_.number;
    options.gamePort = gamePort_.number;
    options.passwordRounds = 10;
    options.inhabited = false;
    options.longestSilence = std::numeric_limits<double>::infinity();  // peers speak only when told to
    service<server::Story>().told = false;
    service<server::HubRecords>().announced = false;
    service<server::HubRecords>().paced = false;
    service<server::TimedEvents>().running = false;
    // Connected before start(), so that the very first request is recorded too.
    requestCame.connect([this](int64_t charid, MessageCode code, const Value& payload) {
        requests.push_back({charid, code, payload});
    });
    webRequestCame.connect([this](const server::WebRequest& request) { webRequests.push_back(request); });
    if (!start()) throw std::runtime_error("the server didn't start");
}

bool TestServer::pollUntil(const std::function<bool()>& condition) {
    // Real time, since the clocks of the test stand still and would never reach a deadline.
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (std::chrono::steady_clock::now() < deadline) {
        // Polls before it asks, so the condition sees the effect of at least one round. The thread
        // yields only when there was nothing to do.
        const bool foundWork = poll();
        if (condition()) return true;
        if (!foundWork) std::this_thread::yield();
    }
    return false;
}

// Background work and server must be at rest in the same round, because either can give the other
// something new to do.
void TestServer::settle() {
    // Bytes that a client hasn't read yet can't leave by waiting, so unsent ones are not waited for.
    if (!pollUntil([this] { return Background::settle(0) && !poll(); })) {
        throw std::runtime_error("the server and the background work don't come to rest");
    }
}

server::Player& TestServer::player(std::string_view name) {
    for (server::Player* player : world.players()) {
        if (name.empty() || player->role.name == name) return *player;
    }
    throw std::runtime_error(valueToString("no player \"", name, "\" is in the world"));
}

void TestServer::cut(std::string_view name) {
    // A player may be without a connection, and then there is nothing to cut.
    if (server::Connection* connection = player(name).connection) connection->cut();
    poll();
}

std::vector<Value> TestServer::received(MessageCode code) const {
    std::vector<Value> payloads;
    for (const Request& request : requests) {
        if (request.code == code) payloads.push_back(request.payload);
    }
    return payloads;
}

std::vector<Value> TestServer::receivedScripts(std::string_view fn) const {
    std::vector<Value> data;
    for (const Value& envelope : received(C2S_SCRIPT_DEAL)) {
        if (envelope["fn"].toText() == fn) data.push_back(envelope["data"]);
    }
    return data;
}

std::vector<Value> TestServer::receivedForms(std::string_view pathEnd) const {
    std::vector<Value> forms;
    for (const server::WebRequest& request : webRequests) {
        // Compares only the end: "login_create.php" finds "/login/login_create.php", and an empty
        // text finds every form.
        if (request.path.ends_with(pathEnd)) forms.push_back(request.fields);
    }
    return forms;
}

}  // namespace vuro
