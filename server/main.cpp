/*
 * Reads the command line, starts the server and drives it from one loop until a signal asks it to
 * end. The handlers just set a flag, so stopping and saving run on the main thread after the
 * current poll. The exit code is 2 for a wrong command line, 1 when the start or the last save
 * fails, and 0 otherwise.
 */
#include <chrono>
#include <csignal>
#include <cstdio>
#include <optional>
#include <string_view>
#include <thread>

#include "server/Server.h"

namespace {

using namespace vuro;

constexpr int kDefaultHttpPort = 8720;
constexpr int kDefaultGamePort = 8721;
constexpr std::chrono::milliseconds kRest{5};

volatile std::sig_atomic_t stopAsked = 0;

std::optional<server::Options> readOptions(int count, char** words) {
    server::Options options{.httpPort = kDefaultHttpPort, .gamePort = kDefaultGamePort};
    for (int i = 1; i < count; i += 2) {
        // A name needs a value behind it: with a count of 4 and i at 3 the last name has none, and
        // words[4] would be the null that ends the list.
        if (i + 1 == count) return std::nullopt;
        const std::string_view name = words[i];
        const Value value = words[i + 1];
        if (name == "--http") {
            options.httpPort = value.toInt(-1);
        } else if (name == "--game") {
            options.gamePort = value.toInt(-1);
        } else if (name == "--data") {
            options.dataFolder = value.toText();
        } else if (name == "--start-level") {
            options.startLevel = value.toInt();
        } else {
            return std::nullopt;
        }
    }
    if (options.httpPort < 0 || options.gamePort < 0) return std::nullopt;
    if (options.startLevel < 1 || options.startLevel > server::kTopLevel) return std::nullopt;
    return options;
}

}  // namespace

int main(int count, char** words) {
    const auto options = readOptions(count, words);
    if (!options) {
        std::fputs(
            "usage: server [--http PORT] [--game PORT] [--data DIR] [--start-level N]\n"
            "Port 0 takes a free one. Without a folder nothing is saved. New roles start at level N, 1 to 100.\n",
            stderr);
        return 2;
    }
    for (const int number : {SIGINT, SIGTERM, SIGHUP}) std::signal(number, [](int) { stopAsked = 1; });
    std::signal(SIGPIPE, SIG_IGN);  // whoever read the ports may stop reading the log
    std::signal(SIGXFSZ, SIG_IGN);  // a file that may not grow is a full disk

    server::Server server(*options);
    if (!server.start()) return 1;
    // Whoever started the server may read this line through a pipe, where output waits in a full
    // buffer, so it has to be flushed to be seen before the loop.
    std::printf("http %d game %d\n", server.httpPort(), server.gamePort());
    std::fflush(stdout);

    while (!stopAsked) {
        // Rests just after a poll that returned false, so that an idle server doesn't use up a
        // core.
        if (!server.poll()) std::this_thread::sleep_for(kRest);
    }
    server.stop();
    return server.save() ? 0 : 1;
}
