/*
 * Runs a TcpSocket against a TcpListener within one thread, so a step that waits for the network
 * is repeated in a loop until it has happened. link() connects the client and accepts its peer as
 * server, and the tests then read, send and close on these two ends. The time limit for a stuck
 * send is reached by moving the Clock, while soon() waits in real time.
 */
#include "engine/net/TcpSocket.h"

#include <chrono>

#include "base/Clock.h"
#include "engine/io/Digest.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using State = TcpSocket::State;
using Read = TcpSocket::Read;

bool soon(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
    }
    return true;
}

struct TcpSocketTest : Sandbox {
    TcpSocketTest() { EXPECT_TRUE(listener.listen(0)); }

    void link(std::string_view host) {
        client.connect(host, listener.port());
        ASSERT_TRUE(soon([&] { return client.poll() != State::Connecting; }));
        ASSERT_EQ(client.state(), State::Connected) << client.error();
        ASSERT_TRUE(soon([&] { return (server = listener.accept()).has_value(); }));
    }

    TcpListener listener;
    TcpSocket client;
    std::optional<TcpSocket> server;
};

TEST_F(TcpSocketTest, ConnectsByNameAndHandsOutAllDataBeforeTheClose) {
    ASSERT_NO_FATAL_FAILURE(link("localhost"));
    std::string got;
    EXPECT_EQ(client.read(got), Read::NothingNow);
    server->send("hello");
    server->close();
    // read() appends, here at most two bytes: got becomes "he", and the later call without a limit
    // completes it to "hello".
    ASSERT_TRUE(soon([&] { return client.read(got, 2) == Read::Data; }));
    EXPECT_EQ(got, "he");
    ASSERT_TRUE(soon([&] { return client.read(got) == Read::Closed; }));
    EXPECT_EQ(got, "hello");
    EXPECT_FALSE(client.send("late"));
}

TEST_F(TcpSocketTest, ALargeSendWaitsItsTurnAndKeepsItsOrder) {
    ASSERT_NO_FATAL_FAILURE(link("127.0.0.1"));
    const std::string large = std::string(15'000'000, 'x') + Digest::randomText(1000);
    EXPECT_TRUE(client.send(large) && client.send("end"));
    EXPECT_GT(client.unsentBytes(), 0u);
    std::string got;
    // One thread serves both ends, so neither may block: poll() moves waiting bytes out while
    // read() makes room for more. The total is 15,001,000 bytes plus three for "end".
    ASSERT_TRUE(soon([&] { return client.poll(), server->read(got), got.size() == large.size() + 3; }));
    EXPECT_TRUE(got == large + "end");
}

TEST_F(TcpSocketTest, APeerThatDoesNotReadFailsTheLinkAfterThreeSeconds) {
    ASSERT_NO_FATAL_FAILURE(link("127.0.0.1"));
    client.send(std::string(30'000'000, 'x'));
    // 2.9 seconds are still within the limit; 0.2 more make 3.1.
    Clock::advance(2.9);
    EXPECT_EQ(client.poll(), State::Connected);
    Clock::advance(0.2);
    EXPECT_EQ(client.poll(), State::Failed);
    EXPECT_EQ(client.error(), "timeout");
}

TEST_F(TcpSocketTest, TellsWhyItCannotConnect) {
    // The port is noted before the listener closes, so that nothing listens on it afterwards.
    // 70000 is beyond the highest port, 65535.
    const int unused = listener.port();
    listener.close();
    for (const auto& [host, port] : {std::pair{"127.0.0.1", unused}, {"", unused}, {"127.0.0.1", 70000}}) {
        client.connect(host, port);
        ASSERT_TRUE(soon([&] { return client.poll() != State::Connecting; }));
        EXPECT_EQ(client.state(), State::Failed);
        EXPECT_NE(client.error(), "");
    }
}

}  // namespace
}  // namespace vuro
