/*
 * Runs the game socket against a test server over loopback, from sign-in to loss and return. Each
 * frame lets the server settle first, then moves the clock and the scheduler, which hands on
 * queued messages. What the connection tells the rest of the game is written down as text in the
 * order it happens, so most tests compare one list of events. Socket, notice and session are
 * shared by the whole process, so the fixture has to put them back after each test.
 */
#include <stdexcept>

#include "base/Json.h"
#include "core/state/CrossServer.h"
#include "core/state/MyInfo.h"
#include "core/state/Observer.h"
#include "core/state/Session.h"
#include "network/Dispatch.h"
#include "network/NetInfoNotice.h"
#include "network/NetSend.h"
#include "network/NetworkFixture.h"
#include "network/Protocol.h"
#include "network/SocketHeartBeat.h"
#include "network/TGameSocket.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace std::string_literals;
using testing::ElementsAre;
using testing::IsEmpty;

// The part before the colon is the name given to the signal in the constructor; the rest is the
// text the signal carries.
constexpr char kLostDialog[] = "login: 与服务器断开连接，点击确定登录服务器";

class GameConnection : public NetworkFixture {
protected:
    GameConnection() {
        note(notice.linkUp, "up");
        note(notice.certified, "certified");
        note(notice.linkLost, "lost");
        note(notice.reconnectWanted, "reconnect");
        note(notice.firstConnectFailed, "first connect failed");
        note(notice.gameResetWanted, "reset");
        note(notice.backToLogin, "login: ");
        note(notice.backToServerList, "server list: ");
        notice.isInWorld = [this] { return inWorld; };
        notice.isReconnecting = [this] { return reconnecting; };
        features.frame("curtimeTime", [this](const NetMessage& message) { times.push_back(message.msg["t"].toInt()); });
    }

    // The hooks of the shared objects hold this fixture, so they must be replaced before it goes.
    // Closing comes first, while they can still be called.
    ~GameConnection() override {
        session() = {};
        crossServer() = {};
        game.Close();
        game.lockRecvData = bGMCamera = false;
        game.isProcOid = nullptr;
        notice.noteLoginError("");
        notice.isInWorld = notice.isReconnecting = [] { return false; };
    }

    template <class... Texts>
    void note(Signal<Texts...>& signal, std::string name) {
        subscriptions.push_back(
            signal.subscribe([this, name](Texts... texts) { events.push_back(valueToString(name, texts...)); }));
    }

    void beforeFrame() override { server.settle(); }

    // Takes a ticket from the server as a login would and puts it where the certification reads
    // it. The blanks around the address are meant: Init has to cope with them.
    void startConnecting() {
        const Value ticket = Peer(server, "hero").signIn();
        session().g_netSession = ticket["sessionid"].toText();
        session().g_netUserName = ticket["username"].toText();
        session().g_netTimestamp = ticket["timestamp"].toText();
        MyInfo.charid = ticket["charid"].toInt64();
        game.Init(" 127.0.0.1 ", server.gamePort());
    }

    // Half a second is enough to come up and certify. The events of that are cleared, so a test
    // sees just what follows.
    void connect() {
        startConnecting();
        run(0.5);
        ASSERT_TRUE(server.player().connection);
        events.clear();
    }

    server::Connection& link() { return *server.player().connection; }

    // Sends the numbers from 0 up as plain frames joined in one write, so they can arrive together
    // and their order can be checked.
    void sendTimes(int count) {
        std::string bytes;
        for (int t = 0; t < count; ++t) {
            bytes += *packFrame(PackGameData(S2C_CURTIME, valueToString("{\"t\":", t, "}")), FrameForm::Plain);
        }
        link().sendBytes(bytes);
    }

    TestServer server;
    TGameSocket& game = TGameSocket::getInstance();
    NetInfoNotice& notice = NetInfoNotice::getInstance();
    bool inWorld = false, reconnecting = false;
    std::vector<std::string> events;
    std::vector<int> times;
};

TEST_F(GameConnection, CertifiesOnceUpAndKeepsTheSessionOutOfTheLog) {
    startConnecting();
    // Asked for before the link is up, this is dropped and not kept for later: the one request the
    // server gets is the certification.
    NetSend(C2S_MAIL_LIST);
    run(0.5);
    EXPECT_THAT(events, ElementsAre("up", "certified"));
    EXPECT_TRUE(session().g_netConnect);
    ASSERT_EQ(server.requests.size(), 1u);
    EXPECT_TRUE(server.requests[0].payload["timestamp"].isNumber());
    EXPECT_TRUE(logged("GameSocket Connecting, Please Wait!"));
    EXPECT_TRUE(logged("<<<<< net recv :[S2C_PLAYER_LOGIN]"));
    EXPECT_FALSE(logged(session().g_netSession));
}

TEST_F(GameConnection, RequestsArriveAsWrittenWhateverTheTextHolds) {
    connect();
    // Quotes, a backslash and a line break would end the JSON text early if they were not escaped,
    // and INT64_MAX would lose digits as a double.
    const Value say = Value::table({{"msg", "\",\"type\":9,\"x\":\"\\\n"}, {"oids", Value::list({INT64_MAX})}});
    Func::NetSend(C2S_SAY, say);
    NetSendScript("c2s_lilian_info");
    // An empty table nested in the data is written as a list, while empty data itself stays an
    // object.
    NetSendScriptByArray("SDM_C2S_2", Value::table({{"ids", Value::table()}}));
    // A table that starts at key 2 can't be written, so the server gets two scripts from these
    // three calls.
    NetSendScriptByArray("unwritable", Value::table({{2, "gap"}}));
    server.settle();
    EXPECT_THAT(server.received(C2S_SAY), ElementsAre(say));
    EXPECT_EQ(server.received(C2S_SCRIPT_DEAL).size(), 2u);
    EXPECT_TRUE(logged(R"({"fn":"c2s_lilian_info","data":{}})"));
    EXPECT_TRUE(logged(R"({"fn":"SDM_C2S_2","data":{"ids":[]}})"));
}

TEST_F(GameConnection, AnObserverSendsOnlyWhatLooksAndCanStillCertify) {
    // Set before connecting, so that the certification has to get through as well.
    bGMCamera = true;
    connect();
    server.requests.clear();
    NetSend(C2S_WALKTO);
    NetSend(C2S_MAIL_LIST);
    // The script is judged by the name it is sent under. An allowed name inside its data doesn't
    // help it.
    NetSendScript("c2s_lilian_info", Value::table({{"fn", "c2s_mountList"}}));
    NetSendScript("c2s_mountList");
    server.settle();
    EXPECT_EQ(server.requests.size(), 2u);
    EXPECT_EQ(server.received(C2S_MAIL_LIST).size(), 1u);
    EXPECT_EQ(server.receivedScripts("c2s_mountList").size(), 1u);
}

TEST_F(GameConnection, HandsOnFiveMessagesAFrameAndNoneWhileAMapLoads) {
    connect();
    game.lockRecvData = true;
    sendTimes(12);
    run(1);
    EXPECT_THAT(times, IsEmpty());
    game.lockRecvData = false;
    // Twelve waiting messages need three frames: 5, 5 and the last 2.
    for (const size_t handled : {5, 10, 12}) {
        frame();
        EXPECT_EQ(times.size(), handled);
    }
}

TEST_F(GameConnection, ASlowHandlerEndsTheTick) {
    // The handler uses up 8 ms of the clock. Two messages are fewer than the five a frame may
    // take, so it is the time that leaves the second one in the queue.
    features.frame("updateEnergy", [](const NetMessage&) { Clock::advance(0.008); });
    connect();
    game.lockRecvData = true;
    link().send(S2C_ENERGY);
    sendTimes(1);
    run(0.2);
    game.lockRecvData = false;
    frame();
    EXPECT_EQ(game.queued(), 1u);
}

TEST_F(GameConnection, TenThousandFramesAtOnceAreSpreadOverFramesAndNoneIsLost) {
    connect();
    sendTimes(10'000);
    run(0.1);
    // Three frames have handled at most 15 by now. The queue takes no more than about a thousand,
    // and the rest waits before it.
    EXPECT_LE(game.queued() + times.size(), 1000u);
    // At five a frame, 10,000 messages need 2000 frames; the other 100 are slack.
    for (int frames = 0; frames < 2100; ++frames) {
        const size_t before = times.size();
        frame();
        ASSERT_LE(times.size() - before, 5u);
    }
    ASSERT_EQ(times.size(), 10'000u);
    EXPECT_TRUE(std::ranges::is_sorted(times));
}

TEST_F(GameConnection, AFloodOfLargeFramesWaitsOutsideTheQueue) {
    connect();
    game.lockRecvData = true;
    // Zeros shrink to little on the wire, so the limit seen here goes by unpacked size: four
    // messages of 4 MB are queued and the other four wait until those are handled.
    const std::string fourMegabytes = *packFrame(PackGameData(S2C_CURTIME, std::string(4 << 20, '\0')));
    for (int i = 0; i < 8; ++i) link().sendBytes(fourMegabytes);
    run(2);
    EXPECT_EQ(game.queued(), 4u);
    game.lockRecvData = false;
    run(2);
    EXPECT_EQ(times.size(), 8u);
}

TEST_F(GameConnection, DropsWhatIsBadWithALogLineAndGoesOn) {
    features.frame("updateEnergy", [](const NetMessage&) { throw std::runtime_error("handler gave up"); });
    connect();
    const auto frameOf = [](int code, std::string_view text) {
        return *packFrame(PackGameData(MessageCode(code), text));
    };
    // Each case is a bad frame and the log line it must leave. The percent signs are there because
    // text from the server must not be taken as a format.
    const std::pair<std::string, const char*> cases[] = {
        {"\4\0\0\0junk"s, "can't be decompressed"},
        {"\1\0\0\1x"s, "a frame without a code"},
        {frameOf(4242, "{}"), "cmd <4242> function nil"},
        {frameOf(S2C_MAIL_LIST, "{}"), "cmd [S2C_MAIL_LIST] function nil"},
        {frameOf(S2C_SCRIPT_DEAL, "<html>%s%n"), "is not JSON"},
        {frameOf(S2C_SCRIPT_DEAL, "[1]"), "!S!S!S!onSubMessageReceive data.fn is nil"},
        {frameOf(S2C_SCRIPT_DEAL, R"({"fn":7})"), "!S!S!S!onSubMessageReceive fn is not string"},
        {frameOf(S2C_SCRIPT_DEAL, R"({"fn":"reloginUser"})"), "cmd function( reloginUser ) nil"},
        {frameOf(S2C_ENERGY, ""), "handler gave up"},
    };
    for (const auto& [bytes, line] : cases) {
        times.clear();
        Log::clearCollected();
        link().sendBytes(bytes);
        // A good message follows each bad one. It must still arrive, which shows that the link and
        // the place in the stream were kept.
        sendTimes(1);
        run(0.3);
        EXPECT_TRUE(logged(line)) << line;
        EXPECT_EQ(times.size(), 1u) << line;
    }
    EXPECT_THAT(events, IsEmpty());

    // A zero length can't be stepped over, so here the link itself is given up.
    link().sendBytes("\0\0\0\0"s);
    run(0.3);
    EXPECT_THAT(events, ElementsAre("lost", "reset", kLostDialog));
}

TEST_F(GameConnection, AScriptReachesItsWindowOrItsHandler) {
    // Static, so that the handlers can reach it without a capture.
    static std::vector<std::string> calls;
    calls.clear();
    features.script("routed", "SomeWindow", "recvData");
    features.module("SomeWindow").function("recvData", [](Value data) { calls.push_back("window " + toJson(data)); });
    features.script("own", [](const Value& data) { calls.push_back("handler " + toJson(data)); });
    features.frame("On_S2C_HEARTBEAT", [](const NetMessage&) { calls.push_back("fallback"); });
    connect();
    server.player().script("routed", Value::list({1}));
    server.player().script("own", Value::list({1}));
    NetSend(C2S_HEARBEAT);
    run(0.3);
    EXPECT_THAT(calls, ElementsAre("window [1]", "handler [1]", "fallback"));
}

TEST_F(GameConnection, TheMovesOfStrangersAndAllLooksAreLeftToTheWorld) {
    std::vector<GameDataPacket> deferred;
    std::vector<int> handled;
    for (const char* name : {"sceneObjectWalkTo", "resetObjectPos", "updateFightStat", "changeFeature"}) {
        features.frame(name, [&](const NetMessage& message) { handled.push_back(message.msg["n"].toInt()); });
    }
    // Object 1 counts as the player's own and the others as strangers. A fight message is judged
    // by its field "2", so number 4 is handled at once and number 5 is put off.
    game.isProcOid = [](int64_t oid) { return oid == 1; };
    game.addSocketCmd = [&](GameDataPacket packet) { deferred.push_back(std::move(packet)); };
    connect();
    link().sendText(S2C_WALKTO, R"({"n":1,"oid":2})");
    link().sendText(S2C_WALKTO, R"({"n":2,"oid":1})");
    link().sendText(S2C_RESETPOS, R"({"n":3,"oid":2})");
    link().sendText(S2C_IN_FIGHT, R"({"n":4,"1":2,"2":1})");
    link().sendText(S2C_IN_FIGHT, R"({"n":5,"1":1,"2":2})");
    link().sendText(S2C_FEATURE, R"({"n":6,"oid":1})");
    run(0.3);
    EXPECT_FALSE(logged("[S2C_FEATURE]"));
    // HandleGame runs a deferred packet directly and doesn't defer it again. Hence 2 and 4 come
    // first, then 1, 3, 5 and 6 in the order of their arrival. A change of feature is put off even
    // for object 1.
    for (const GameDataPacket& packet : deferred) HandleGame(packet);
    EXPECT_THAT(handled, ElementsAre(2, 4, 1, 3, 5, 6));
}

TEST_F(GameConnection, WhatFollowsALossDependsOnWhereThePlayerIsAndWhoClosed) {
    // In the world, or while reconnecting, a loss asks for a reconnect; elsewhere it resets the
    // game and goes back to the login. Quitting tells the loss alone. A close on purpose or a
    // sign-in elsewhere leads out even from the world, and a link replaced by a new one isn't told
    // as lost.
    const struct {
        const char* name;
        std::function<void()> happen;
        std::vector<std::string> expected;
    } cases[] = {
        {"before the world", [&] { server.cut(); }, {"lost", "reset", kLostDialog}},
        {"in the world", [&] { inWorld = true, server.cut(); }, {"lost", "reconnect"}},
        {"while reconnecting", [&] { reconnecting = true, server.cut(); }, {"lost", "reconnect"}},
        {"quitting", [&] { inWorld = session().g_QuitGame = true, server.cut(); }, {"lost"}},
        {"on purpose", [&] { inWorld = true, notice.closeOnPurpose(); }, {"lost", "reset", kLostDialog}},
        {"banned",
         [&] { inWorld = true, notice.closeOnPurpose(NetInfoNotice::Warning::Suppressed); },
         {"lost", "reset"}},
        {"10 s after a logon error",
         [&] { notice.noteLoginError("出错。"), run(10), server.cut(); },
         {"lost", "reset", "login: 出错。点击确定登录服务器"}},
        {"16 s after it", [&] { run(6), server.cut(); }, {"lost", "reset", kLostDialog}},
        {"signed in elsewhere",
         [&] { inWorld = true, Peer(server, "hero").enter(); },
         {"lost", "reset", "login: 你的账号在其他地方登录了"}},
        {"told so in the same breath as the close",
         [&] { inWorld = true, link().send(S2C_RELOGIN), server.cut(); },
         {"lost", "reset", "login: 你的账号在其他地方登录了"}},
        {"replaced by a new link", [&] { inWorld = true, startConnecting(); }, {"up", "certified"}},
    };
    // The order of the cases matters: the one after the logon error relies on the error noted in
    // the case before. By its cut that error is 10 + 2 + 0.5 + 6 s old and no longer shown.
    for (const auto& each : cases) {
        inWorld = reconnecting = session().g_QuitGame = false;
        connect();
        each.happen();
        run(2);
        EXPECT_EQ(events, each.expected) << each.name;
    }
}

TEST_F(GameConnection, ALossIsNotToldInTheMidstOfWhoSends) {
    connect();
    inWorld = true;
    server.cut();
    // Sending on a dead link raises no signal, so no listener can reset things under the caller.
    // The loss is told in a later frame, and once for the three calls.
    for (int i = 0; i < 3; ++i) NetSend(C2S_MAIL_LIST);
    EXPECT_THAT(events, IsEmpty());
    run(0.1);
    EXPECT_THAT(events, ElementsAre("lost", "reconnect"));
}

TEST_F(GameConnection, NothingOfAnOldLinkIsHandedOnLater) {
    connect();
    game.lockRecvData = true;
    sendTimes(3);
    // The header promises 255 bytes and 12 come. If the rest of this frame were still awaited on
    // the next link, it would swallow the first bytes there.
    link().sendBytes("\xFF\0\0\1half a frame"s);
    run(0.3);
    server.cut();
    run(0.3);
    game.lockRecvData = false;
    connect();
    sendTimes(1);
    run(0.3);
    EXPECT_THAT(times, ElementsAre(0));
}

TEST_F(GameConnection, AConnectFailsOnceAfterTenTries) {
    server.stop();
    const auto failing = [&] {
        events.clear();
        game.Init("127.0.0.1", server.gamePort());
        // The tries are about a second apart, so just before 10 s nothing may be told yet. Who
        // hears of the failure depends on the flags set below: a cross-server connect, an earlier
        // link or a running reconnect.
        run(9.9);
        EXPECT_THAT(events, IsEmpty());
        run(12);
        return events;
    };
    crossServer().g_KuaFuConnect = true;
    EXPECT_THAT(failing(), ElementsAre("first connect failed"));
    EXPECT_FALSE(crossServer().g_KuaFuConnect);
    session().g_netConnect = true;
    EXPECT_THAT(failing(), ElementsAre("server list: 无法连接服务器，点击确定重新选择服务器"));
    reconnecting = true;
    EXPECT_THAT(failing(), ElementsAre("reconnect"));
}

TEST_F(GameConnection, ALaterTryFindsAServerThatCameLate) {
    server.stop();
    game.Init("127.0.0.1", server.gamePort());
    // The first tries fail while the server is down. One of the later ones must find it within a
    // second of its start.
    run(3.5);
    ASSERT_TRUE(server.start());
    run(1);
    EXPECT_THAT(events, ElementsAre("up", "certified"));
}

TEST_F(GameConnection, ItsOwnTimerBringsALostLinkBackUnlessItWasClosedOnPurpose) {
    connect();
    server.cut();
    run(0.3);
    // The timer tries again after 5 s and ends once the link is up, so the second cut stays
    // unrepaired. A close on purpose stops a timer that is still running.
    game.StartTimer(5);
    run(5.5);
    EXPECT_TRUE(game.isConnected());
    server.cut();
    run(10);
    EXPECT_FALSE(game.isConnected()) << "it ended when the link was up";
    game.StartTimer(5);
    notice.closeOnPurpose();
    run(10);
    EXPECT_FALSE(game.isConnected());
}

TEST_F(GameConnection, ACrossServerTicketCertifiesOnce) {
    const Value ticket = Value::table({{"serverip", "10.0.0.1"}, {"key", "the-pass"}});
    // The first certification sends this ticket as it is and uses it up; the next connect
    // certifies with the session again.
    crossServer().g_KuaFuData = ticket;
    crossServer().g_KuaFuConnect = true;
    startConnecting();
    run(0.5);
    connect();
    const auto sent = server.received(C2S_CERTIFICATION);
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0], ticket);
    EXPECT_TRUE(sent[1].has("sess"));
    link().send(S2C_LOGIN_KUAFU, ticket);
    run(0.3);
    EXPECT_FALSE(logged("the-pass"));
}

TEST_F(GameConnection, TheHeartbeatNoticesASilentServer) {
    connect();
    inWorld = true;
    SocketHeartBeat::StartTimer(20);
    // Beats go out at 20, 40 and 60 s. The one at 80 s meets a silent server, and the next turn at
    // 100 s finds it unanswered: 99 s is too early for the loss, 101 s is not.
    run(70);
    EXPECT_EQ(server.received(C2S_HEARBEAT).size(), 3u);
    server.setSilent(true);
    run(29);
    EXPECT_THAT(events, IsEmpty());
    run(2);
    EXPECT_THAT(events, ElementsAre("lost", "reconnect"));
}

TEST_F(GameConnection, AClientThatSleptGivesTheServerAnotherBeat) {
    connect();
    server.setSilent(true);
    SocketHeartBeat::StartTimer(20);
    run(21);
    // Moves the clock without a frame, as when a device sleeps. The next turn comes after 20 s of
    // frames but 45 s of clock, so it sends a fresh beat and does not judge the old one. The turn
    // after that ends the link.
    Clock::advance(25);
    run(20);
    EXPECT_TRUE(game.isConnected());
    run(20);
    EXPECT_FALSE(game.isConnected());
}

}  // namespace
}  // namespace vuro
