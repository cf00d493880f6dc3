/*
 * Feeds chat lines and mutes in as scripts of the game link, and signs in over a real loopback
 * socket. What comes out is collected from two signals of the chat socket, one for lines and one
 * for mute notices. The socket is a singleton, so its counter outlives a test and is compared with
 * its earlier value. Time passes by frames alone, which lets the tests pin down how long a line is
 * held and when a lost link is tried again.
 */
#include "base/Json.h"
#include "core/state/MyInfo.h"
#include "engine/Tap.h"
#include "network/Dispatch.h"
#include "network/NetSend.h"
#include "network/NetworkFixture.h"
#include "network/TChatSocket.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ChatSocket : public NetworkFixture {
protected:
    ChatSocket() {
        subscriptions.push_back(socket.lineReady.subscribe([this](const Value& line) { lines.push_back(line); }));
        subscriptions.push_back(socket.muted.subscribe([this](const std::string& text) { notices.push_back(text); }));
    }

    static void say(Value channel, Value wintype, Value text = "hello") {
        const Value line = Value::table({{"type", channel}, {"wintype", wintype}, {"msg", text}});
        onSubMessageReceive(scriptMessage("chatReceived", Value::table({{"msg", line}})));
    }

    TChatSocket& socket = TChatSocket::getInstance();
    std::vector<Value> lines;
    std::vector<std::string> notices;
};

// A line of wintype 2 on channel 5 is held and shows within 0.6 s, while the same wintype on
// channels 1, 2 and 7 shows at once. Wintypes 0, 1 and 9 show nothing. The channel may come as
// number or text but leaves as text.
TEST_F(ChatSocket, LinesShowAtOnceLaterOrNever) {
    const struct {
        Value channel, wintype;
        size_t atOnce, atLast;
    } cases[] = {{1, 2, 1, 1},  {"2", 2, 1, 1}, {7, 2, 1, 1}, {5, 2, 0, 1}, {5, 3, 1, 1},
                 {5, {}, 1, 1}, {2, 0, 0, 0},   {2, 1, 0, 0}, {2, 9, 0, 0}};
    for (const auto& each : cases) {
        lines.clear();
        const int index = socket.chatMsgIndex;
        say(each.channel, each.wintype);
        EXPECT_EQ(lines.size(), each.atOnce) << valueToString(each.channel, " ", each.wintype);
        run(0.6);
        ASSERT_EQ(lines.size(), each.atLast) << valueToString(each.channel, " ", each.wintype);
        for (const Value& line : lines) EXPECT_TRUE(line["type"].isText() && line["msgIdx"] == index + 1);
    }
}

TEST_F(ChatSocket, ABusyChannelKeepsFlowingAndKeepsItsNewestLines) {
    // Twenty lines in 2 s give 7 shown, so held lines come out about 0.3 s apart.
    for (int i = 0; i < 20; ++i) say(5, 2), run(0.1);
    EXPECT_EQ(lines.size(), 7u);

    // The reset must also drop the lines that still wait, or the next second would show them.
    Registry::instance().runResets();
    lines.clear();
    run(1);
    EXPECT_THAT(lines, IsEmpty());

    widgetPress = Tap::now({});
    say(5, 2), run(0.3);
    EXPECT_THAT(lines, IsEmpty()) << "one that comes under the finger would swallow its tap";
    widgetPress.reset(), run(1);
    EXPECT_EQ(std::exchange(lines, {}).size(), 1u);

    for (int i = 1; i <= 60; ++i) say(5, 2, i);
    run(20);
    ASSERT_EQ(lines.size(), 51u);
    EXPECT_EQ(lines.front()["msg"].toInt(), 10);
}

TEST_F(ChatSocket, AMuteTellsItsLength) {
    onSubMessageReceive(scriptMessage("forbid", Value::table({{"time", 3600}})));
    onSubMessageReceive(scriptMessage("forbid", {}));
    EXPECT_THAT(notices, ElementsAre("你被禁言了1时。", "你被禁言了。"));

    // Units count by rank from the largest one, so 3601 with two units looks at hours and minutes
    // and leaves out the zero minutes. Zero units means no limit. A year has 365 days: 40,000,000
    // s are 462 days, thus one year and 97 days. A huge value is capped at the seconds an int64
    // holds.
    const std::tuple<double, int, const char*> cases[] = {{3661, 2, "1时1分"},
                                                          {3601, 2, "1时"},
                                                          {59, 2, "59秒"},
                                                          {0, 2, "0秒"},
                                                          {90'061, 0, "1日1时1分1秒"},
                                                          {40'000'000, 2, "0001年97日"},
                                                          {1e300, 1, "292471208677年"}};
    for (const auto& [seconds, units, text] : cases) EXPECT_EQ(durationToString(seconds, units), text);
}

TEST_F(ChatSocket, SignsInSendsTheNewestWaitingMessageAndComesBackAfterALoss) {
    TcpListener listener;
    ASSERT_TRUE(listener.listen(0));
    MyInfo.charid = 7;
    MyInfo.serverid = 101;
    // Nothing is connected yet. The second message takes the place of the first, and it goes out
    // after the LOGIN.
    socket.Send("first");
    socket.Send(Value::table(), "second");
    socket.Init("127.0.0.1", listener.port());
    run(0.2);

    auto peer = listener.accept();
    ASSERT_TRUE(peer);
    std::string bytes, body;
    peer->read(bytes);
    FrameReader reader;
    reader.feed(bytes);
    std::vector<std::string> bodies;
    while (reader.next(body) == FrameReader::Found::Body) bodies.push_back(body);
    EXPECT_THAT(bodies,
                ElementsAre(R"({"fn":"LOGIN","data":{"charid":7,"serverid":101}})", R"({"fn":"second","data":{}})"));

    // Both frames must still be handled although the close follows at once. The next connect then
    // comes between 14 and 16 s later.
    peer->send(*packFrame(R"({"fn":"forbid"})") + *packFrame(R"({"fn":"OR_S2C_1"})"));
    peer->close();
    run(14);
    EXPECT_EQ(notices.size(), 1u);
    EXPECT_TRUE(logged("!C!C!C!ChatSocketMessageReceive cmd function( OR_S2C_1 ) nil"));
    EXPECT_FALSE(listener.accept());
    run(2);
    EXPECT_TRUE(listener.accept());
}

}  // namespace
}  // namespace vuro
