#include <gmock/gmock.h>

#include <deque>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "network/Protocol.h"
#include "server/features/Questions.h"
#include "server/features/battle/Fights.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace std::string_literals;
using testing::ElementsAre;
using testing::IsEmpty;

// The frames since the last call, a script message by its own name.
std::vector<std::string> news(Peer& peer) {
    std::vector<std::string> names;
    for (const GameDataPacket& frame : peer.frames()) {
        const bool isScript = frame.code() == S2C_SCRIPT_DEAL;
        names.push_back(isScript ? frame.message()["fn"].toText() : std::string(getProtocolName(frame.code())));
    }
    peer.forget();
    return names;
}

class SharedWorld : public testing::Test {
protected:
    SharedWorld() { stopClocksAtNoon(); }

    void bothEnter() {
        anna.enter();
        bert.enter();
        anna.forget();
        bert.forget();
    }

    void wait(double seconds) {
        Clock::advance(seconds);
        server.settle();
    }

    TestServer server;
    Peer anna{server, "anna"}, bert{server, "bert"};
};

TEST_F(SharedWorld, EachStepOfTheStartBringsItsShareOnce) {
    const Value stageOne = Value::table({{"type", 1}});
    anna.connect();
    anna.send(C2S_CLIENT_STAT, stageOne);
    EXPECT_THAT(news(anna), IsEmpty());

    anna.certify(anna.signIn());
    EXPECT_EQ(anna.receivedScripts("S18").at(0)["type"], 0);
    EXPECT_EQ(anna.received(S2C_NEWMAP).at(0)["4"], 1001);
    EXPECT_THAT(news(anna), ElementsAre("S18", "S2C_CLIENT_CONFIG", "S2C_NEWMAP", "S2C_PLAYER_LOGIN"));

    anna.send(C2S_CLIENT_STAT, stageOne);
    anna.send(C2S_CLIENT_STAT, stageOne);
    EXPECT_EQ(anna.received(S2C_ADDOBJECT).at(0)["1"].toInt64(), anna.oid());
    // Features add their own messages to both steps.
    const auto expectOnce = [](const std::vector<std::string>& names, std::initializer_list<const char*> expected) {
        for (const char* name : expected) EXPECT_EQ(std::ranges::count(names, name), 1) << name;
    };
    const auto started = news(anna);
    expectOnce(started,
               {"S2C_ADDOBJECT", "S2C_ADDOBJECT_ALL", "s2c_instance_info", "S2C_ITEM_INFO_ALL", "S2C_PET_ALL"});
    EXPECT_EQ(std::ranges::count(started, "S2C_CLIENT_STAT"), 2);
    EXPECT_EQ(started.back(), "S2C_CLIENT_STAT");

    anna.script("c2s_guidelevel_get");
    expectOnce(news(anna), {"S8", "S2C_ABILITY", "S2C_EXP_LEVEL", "S2C_COINS", "S2C_ENERGY", "updateVipInfo", "S20",
                            "S2C_SKILL_LIST", "S2C_HELPER_ALL"});
}

TEST_F(SharedWorld, OnlyAFreshTicketOfTheRoleItselfLetsIn) {
    const Value used = bert.signIn();
    bert.connect();
    bert.certify(used);
    const Value expired = anna.signIn();
    wait(601);
    const auto refused = [&](const Value& ticket) {
        anna.connect();
        anna.certify(ticket);
        wait(1.1);
        EXPECT_FALSE(anna.isConnected());
        return news(anna);
    };
    EXPECT_THAT(refused(expired), ElementsAre("S2C_LOGON_ERROR"));
    EXPECT_THAT(refused(used), ElementsAre("S2C_LOGON_ERROR"));
    EXPECT_THAT(refused(anna.signIn().set("charid", used["charid"]).set("username", "bert")),
                ElementsAre("S2C_LOGON_ERROR"));
    server.accounts.find("anna")->ban = "封禁";
    EXPECT_THAT(refused(anna.signIn()), ElementsAre("S2C_FORBID_LOGIN"));
    EXPECT_TRUE(bert.isConnected());
}

TEST_F(SharedWorld, PlayersSeeEachOtherArriveWalkAndLeave) {
    Peer elsewhere(server, "carl", 102);
    elsewhere.enter();
    elsewhere.forget();
    anna.enter();
    anna.walkTo({10, 11});
    anna.forget();
    bert.enter();

    const Value seen = bert.received(S2C_ADDOBJECT_ALL).at(0);
    ASSERT_EQ(seen.length(), 1u);
    EXPECT_EQ(valueToString(seen[1]["3"], seen[1]["5"], seen[1]["6"], seen[1]["21"]), "anna1011");
    EXPECT_EQ(anna.received(S2C_ADDOBJECT).at(0)["3"], "bert");

    bert.walkTo({40, 41});
    EXPECT_EQ(toJson(anna.received(S2C_WALKTO).at(0)),
              valueToString("{\"oid\":", bert.oid(), R"(,"x":131,"y":68,"ex":40,"ey":41})"));
    EXPECT_THAT(bert.received(S2C_WALKTO), IsEmpty());

    bert.send(C2S_CURRPOS, valueToString("{\"oid\":[", bert.oid(), R"(,5],"x":[7,1],"y":[8,1],"f":[6,1]})"));
    anna.forget();
    anna.send(C2S_GET_OBJECT_INFO, Value::table({{"oid", bert.oid()}}));
    const Value record = anna.received(S2C_ADDOBJECT).at(0);
    EXPECT_EQ(valueToString(record["5"], record["6"], record["4"]), "786");

    bert.send(C2S_QUIT);
    EXPECT_EQ(anna.received(S2C_DELOBJECT).at(0)["1"].toInt64(), bert.oid());
    EXPECT_THAT(news(elsewhere), IsEmpty());
}

TEST_F(SharedWorld, NobodyMovesAnotherOrLeavesTheGrid) {
    bothEnter();
    const Cell berts = bert.role().place.cell;
    const Value sound = Value::table({{"oid", bert.oid()}, {"x", 1}, {"y", 1}, {"ex", 2}, {"ey", 2}});
    for (const auto& [key, value] : {Value::Entry{"oid", anna.oid()}, {"x", -1}, {"y", 1e300}, {"x", Value::table()}}) {
        for (const MessageCode code : {C2S_WALKTO, C2S_CURRPOS}) bert.send(code, Value(sound).set(key, value));
    }
    EXPECT_THAT(news(anna), IsEmpty());
    EXPECT_EQ(bert.role().place.cell, berts);
    EXPECT_EQ(anna.role().place.cell, server::kStartPlace.cell);
}

TEST_F(SharedWorld, ATransferChangesWhoSeesWhom) {
    server.world.listingObjects.connect([](const server::Player& player, Value& objects) {
        if (player.role.place.mapId == 1002) objects.append("an NPC");
    });
    bothEnter();
    server.world.transfer(server.player("bert"), {1002, {5, 6}});
    bert.walkTo({99, 99});
    EXPECT_EQ(bert.role().place.cell, (server::Cell{5, 6})) << "the walk was meant for the old map";
    bert.send(C2S_CHANGEMAP_OK);
    anna.walkTo({1, 2});
    EXPECT_THAT(news(anna), ElementsAre("S2C_DELOBJECT"));
    EXPECT_THAT(bert.received(S2C_ADDOBJECT_ALL), ElementsAre(Value::list({"an NPC"})));
    EXPECT_THAT(bert.received(S2C_DELOBJECT_LIST), ElementsAre(Value::list({anna.oid()}))) << "she may be a team mate";
    EXPECT_THAT(news(bert), ElementsAre("S2C_DEL_ALL_OBJECT", "S2C_NEWMAP", "S2C_ADDOBJECT_ALL", "s2c_instance_info",
                                        "S2C_DELOBJECT_LIST"));

    server.world.transfer(server.player("anna"), {1002, {7, 8}});
    EXPECT_THAT(news(bert), IsEmpty());
    anna.send(C2S_CHANGEMAP_OK);
    server.world.transfer(server.player("anna"), {1002, {9, 9}});
    EXPECT_THAT(news(bert), ElementsAre("S2C_ADDOBJECT", "S2C_RESETPOS"));
}

TEST_F(SharedWorld, AClientHasFiftyObjectsAndGetsAnotherPlayerWhenOneLeaves) {
    server.world.listingObjects.connect([](const server::Player&, Value& objects) {
        for (int number = 0; number < 28; ++number) objects.append("an NPC");
    });
    std::deque<Peer> crowd;
    for (int number = 0; number < 24; ++number) crowd.emplace_back(server, valueToString("路人", number)).enter();
    anna.enter();
    const Value shown = anna.received(S2C_ADDOBJECT_ALL).at(0);
    ASSERT_EQ(shown.length(), 50u);
    anna.forget();
    std::ranges::find(crowd, shown[50]["1"].toInt64(), &Peer::oid)->send(C2S_QUIT);
    wait(1);
    EXPECT_EQ(anna.received(S2C_DELOBJECT).size(), 1u);
    EXPECT_EQ(anna.received(S2C_ADDOBJECT_ALL).at(0).length(), 1u);
}

TEST_F(SharedWorld, WhoStopsOnHisWayIsSeenToStopAlsoWhenHisLineIsSlow) {
    bothEnter();
    const auto place = [&](int x) { return Value::table({{"oid", bert.oid()}, {"x", x}, {"y", 68}}); };
    const auto goals = [&] {
        std::vector<int> columns;
        for (const Value& walk : anna.received(S2C_WALKTO)) columns.push_back(walk["ex"].toInt());
        return columns;
    };
    bert.send(C2S_WALKTO, place(131).set("ex", 90).set("ey", 68));
    for (const int x : {130, 124, 118}) bert.send(C2S_CURRPOS, place(x)), wait(1);
    EXPECT_THAT(goals(), ElementsAre(90));
    wait(1);
    EXPECT_THAT(goals(), ElementsAre(90, 118));
    bert.send(C2S_CURRPOS, place(100));
    wait(2);
    EXPECT_THAT(goals(), ElementsAre(90, 118, 100));
    wait(9);
    EXPECT_THAT(goals(), ElementsAre(90, 118, 100));
}

TEST_F(SharedWorld, WhatAClientHasAskedForIsToldAgainWhenItHasChangedAndOnlyThen) {
    server.options.startLevel = 60;
    anna.enter();
    anna.script("sendMissionInfo", Value::table({{"chap", 1}}));
    anna.send(C2S_PKRANKING_GET_LINEUP);
    anna.script("treasure_drawBox", Value::table({{"type", 1}}));
    EXPECT_EQ(anna.receivedScripts("updateChestTimes").back()["silvercount"], 1);
    wait(1);
    anna.forget();
    for (int second = 0; second < 60; ++second) {
        wait(1);
        if (second % 10 == 0) anna.send(C2S_HEARBEAT);
    }
    std::map<std::string, int> idle;
    for (const std::string& name : news(anna)) ++idle[name];
    idle.erase("S2C_HEARTBEAT");
    EXPECT_FALSE(idle.contains("updateChestTimes"));
    for (const auto& [name, times] : idle) EXPECT_EQ(times, 1) << name;

    Clock::setWall(Clock::wall() + 24 * 3600);
    wait(1);
    ASSERT_EQ(anna.receivedScripts("updateChestTimes").size(), 1u);
    EXPECT_EQ(anna.receivedScripts("updateChestTimes").back()["silvercount"], 0);
}

TEST_F(SharedWorld, ANewcomerDoesNotAppearInsideAnother) {
    const auto gap = [&] { return std::abs(anna.role().place.cell.x - bert.role().place.cell.x); };
    bothEnter();
    EXPECT_EQ(anna.role().place.cell, server::kStartPlace.cell);
    EXPECT_GE(gap(), 4);

    for (Peer* peer : {&anna, &bert}) peer->script("c2s_task_transfer", Value::table({{"id", 1101}}));
    EXPECT_GE(gap(), 4);
    EXPECT_EQ(bert.received(S2C_NEWMAP).at(0)["2"].toInt(), bert.role().place.cell.x);
}

TEST_F(SharedWorld, ARoleWaitsAWhileForItsLostConnection) {
    bothEnter();
    bert.walkTo({40, 41});
    server.cut("bert");
    wait(29);
    bert.enter();
    EXPECT_EQ(bert.receivedScripts("S18").at(0)["type"], 1);
    EXPECT_EQ(bert.received(S2C_NEWMAP).at(0)["2"], 40);
    EXPECT_EQ(bert.received(S2C_ADDOBJECT_ALL).at(0).length(), 1u);
    wait(100);
    EXPECT_THAT(anna.received(S2C_DELOBJECT), IsEmpty());

    bert.disconnect();
    wait(31);
    EXPECT_EQ(anna.received(S2C_DELOBJECT).size(), 1u);
    bert.enter();
    EXPECT_EQ(bert.receivedScripts("S18").at(1)["type"], 0);
}

TEST_F(SharedWorld, WhoseClientNoLongerBeatsHasLostHisLink) {
    server.options.longestSilence = server::Options().longestSilence;
    bothEnter();
    const auto pass = [&](int seconds) {
        for (; seconds > 0; --seconds) wait(1);
    };
    pass(10);
    wait(3600);
    EXPECT_TRUE(server.player("anna").answers() && server.player("bert").answers()) << "the server slept, too";
    for (int beat = 1; beat <= 2; ++beat) {
        pass(server.options.heartbeatSeconds);
        anna.send(C2S_HEARBEAT);
    }
    EXPECT_NE(server.player("bert").connection, nullptr) << "his second is only late";
    pass(6);
    EXPECT_EQ(server.player("bert").connection, nullptr);
    EXPECT_NE(server.player("anna").connection, nullptr);
}

TEST_F(SharedWorld, ASecondSignInPushesTheFirstOut) {
    bothEnter();
    Peer sameRole(server, "anna"), otherServer(server, "anna", 102);
    sameRole.enter();
    anna.walkTo({1, 1});
    EXPECT_THAT(news(anna), ElementsAre("S2C_RELOGIN"));
    EXPECT_EQ(anna.role().place.cell, server::kStartPlace.cell);
    wait(100);
    EXPECT_FALSE(anna.isConnected());
    EXPECT_THAT(bert.received(S2C_DELOBJECT), IsEmpty());

    otherServer.enter();
    EXPECT_EQ(sameRole.received(S2C_RELOGIN).size(), 1u);
    EXPECT_EQ(bert.received(S2C_DELOBJECT).size(), 1u);
}

TEST_F(SharedWorld, AQuestionIsAnsweredOnceAndOnlyByWhoWasAsked) {
    bothEnter();
    server::ask(server.player("anna"), {"好吗？"},
                [](server::Player& player, bool yes) { player.notice(yes ? "是" : "否"); });
    const Value question = anna.receivedScripts("Confirm_Ui").at(0);
    for (int fights = 0; fights < 20; ++fights) server.player("anna").report("verdict");
    const auto answer = [&](Peer& peer, int yes) {
        peer.script(question["ret_fn"].toText(), Value::table({{"p1", yes}, {"cb", question["cb"]}}));
    };
    answer(bert, 0);
    answer(anna, 1);
    answer(anna, 0);
    EXPECT_THAT(anna.received(S2C_SYSTEM_MSG_ME), ElementsAre(Value::table({{"type", 0}, {"data", "是"}})));
    EXPECT_THAT(news(bert), IsEmpty());
}

TEST_F(SharedWorld, WhatIsSaidOnceIsSaidAgainToWhoCannotHaveReadIt) {
    bothEnter();
    server::Player& player = server.player("anna");
    const auto comesBack = [&](double awaySeconds) {
        server.cut("anna");
        wait(awaySeconds);
        anna.forget();
        anna.enter();
    };
    const auto toldAgain = [&] { return anna.receivedScripts("verdict").size(); };
    std::vector<bool> answers;
    server::ask(player, {.text = "？", .seconds = 60}, [&](server::Player&, bool yes) { answers.push_back(yes); });
    server::ask(player, {.text = "？", .seconds = 10}, [&](server::Player&, bool) { ADD_FAILURE(); });
    player.report("verdict");
    comesBack(20);
    EXPECT_EQ(toldAgain(), 1u);
    const auto asked = anna.receivedScripts("Confirm_Ui");
    ASSERT_EQ(asked.size(), 1u) << "the other's time is up";
    EXPECT_EQ(asked[0]["time"], 40);
    anna.agree();
    EXPECT_THAT(answers, ElementsAre(true));

    wait(6);
    anna.send(C2S_HEARBEAT);
    comesBack(1);
    EXPECT_EQ(toldAgain(), 0u) << "he has had the time to read it";
    EXPECT_THAT(anna.receivedScripts("Confirm_Ui"), IsEmpty());

    server.cut("anna");
    player.report("verdict");
    anna.enter();
    EXPECT_EQ(toldAgain(), 1u);
}

TEST_F(SharedWorld, ATeamsStateIsToldInFullToWhoComesBack) {
    bothEnter();
    const auto comesBack = [this](Peer& peer) { server.cut(peer.role().name), peer.forget(), peer.enter(); };
    bert.script("c2s_team_match", Value::table({{"flag", 1}}));
    comesBack(bert);
    EXPECT_EQ(bert.receivedScripts("s2c_quick_join_team").size(), 1u) << "he still waits to be matched";
    bert.script("c2s_team_match");

    anna.script("c2s_team_create");
    bert.script("c2s_apply_team", Value::table({{"id", anna.receivedScripts("s2c_team_info").at(0)["id"]}}));
    anna.script("c2s_team_match", Value::table({{"flag", 1}}));
    comesBack(anna);
    EXPECT_EQ(anna.receivedScripts("s2c_add_team_applier").size(), 1u);
    EXPECT_EQ(anna.receivedScripts("s2c_team_auto_join").size(), 1u);
}

// Whatever a client sends, the others are served and the disk stays free.
TEST_F(SharedWorld, AFloodCostsTheOthersLittle) {
    bothEnter();
    int turn = 0;
    std::map<int, int> servedInTurn;
    server.ticked.connect([&] { ++turn; });
    server.replaceScript("slow", [&](server::Player&, const Value&) { ++servedInTurn[turn], Clock::advance(0.004); });
    const std::string slow = *packFrame(PackGameData(C2S_SCRIPT_DEAL, R"({"fn":"slow"})"));
    std::string flood;
    for (int i = 0; i < 50; ++i) flood += slow;
    anna.sendBytes(flood);
    EXPECT_GE(servedInTurn.size(), 50u / 4);

    ASSERT_TRUE(server::fightMonsters(server.player("anna"), {10020}));
    for (int i = 0; i < 200; ++i) anna.script("c2s_robConvoy");
    anna.send(C2S_QUIT_FIGHT);
    server.settle();
    EXPECT_LT(anna.receivedScripts("Confirm_Ui").size(), 20u) << "what waits for the end of a fight";

    Log::clearCollected();
    for (int i = 0; i < 200; ++i) anna.send(C2S_CLIENT_INFO, Value::table({{"os", std::string(2000, 'x')}}));
    for (int i = 0; i < 20; ++i) postForm(server, "/push_log", Value::table({{"text", std::string(2000, 'x')}}));
    EXPECT_LT(Log::collected().size(), 100'000u);
}

TEST_F(SharedWorld, AClientThatSendsGarbageIsDroppedAndTheOthersPlayOn) {
    const auto frameOf = [](int code, std::string_view text) {
        return *packFrame(PackGameData(MessageCode(code), text));
    };
    anna.enter();
    for (const std::string& garbage :
         {"\0\0\0\0"s, "\xFF\xFF\xFF\0"s, "\4\0\0\0junk"s, "\1\0\0\1x"s, "GET / HTTP/1.1\r\n\r\n"s, frameOf(4242, "{}"),
          frameOf(S2C_RELOGIN, ""), frameOf(C2S_WALKTO, "{\"x\":"), frameOf(C2S_WALKTO, "7"),
          frameOf(C2S_SAY, std::string(100'000, '[')), frameOf(C2S_SAY, std::string(1 << 20, ' '))}) {
        bert.enter();
        bert.sendBytes(garbage);
        EXPECT_FALSE(bert.isConnected()) << testing::PrintToString(garbage.substr(0, 20));
    }
    anna.send(C2S_MAIL_LIST);
    anna.script("not served yet");
    std::string beats;
    for (const std::string beat = frameOf(C2S_HEARBEAT, ""); beats.size() < 10'000 * beat.size();) beats += beat;
    anna.sendBytes(beats);
    EXPECT_TRUE(server.pollUntil([&] { return anna.received(S2C_HEARTBEAT).size() == 10'000; }));
}

TEST_F(SharedWorld, OfAStrangerNothingButTheCertificationIsRead) {
    const auto frameOf = [](MessageCode code, std::string_view text) { return *packFrame(PackGameData(code, text)); };
    anna.connect();
    anna.sendBytes(frameOf(C2S_SAY, "{\"broken"));
    EXPECT_TRUE(anna.isConnected());
    const std::string tooLong =
        frameOf(C2S_CERTIFICATION, valueToString("{\"sess\":\"", std::string(5000, 'x'), "\"}"));
    anna.sendBytes(tooLong);
    EXPECT_FALSE(anna.isConnected());

    // Nor is anything read of one who was refused and has a moment to hear why.
    anna.connect();
    anna.sendBytes(frameOf(C2S_CERTIFICATION, "{}") + tooLong);
    EXPECT_TRUE(anna.isConnected());
    EXPECT_EQ(anna.received(S2C_LOGON_ERROR).size(), 1u);
}

TEST_F(SharedWorld, LinksHeldOpenKeepNobodyOut) {
    const auto linksTo = [&](int port, size_t count) {
        std::vector<TcpSocket> links(count);
        for (TcpSocket& link : links) {
            link.connect("127.0.0.1", port);
            server.pollUntil([&] { return link.poll() == TcpSocket::State::Connected; });
        }
        return links;
    };
    for (const int port : {server.gamePort(), server.httpPort()}) {
        const auto idle = linksTo(port, 260);
        bothEnter();
    }

    // Nor do unfinished uploads take up the memory.
    const std::string head = "POST /image.php HTTP/1.1\r\nContent-Length: 4000000\r\n\r\n";
    auto uploads = linksTo(server.httpPort(), 6);
    for (TcpSocket& upload : uploads) upload.send(head + std::string(3'900'000, 'x'));
    EXPECT_TRUE(server.pollUntil([&] {
        std::string reply;
        for (TcpSocket& upload : uploads) upload.poll(), upload.read(reply);
        return std::ranges::count(uploads, TcpSocket::State::Connected, &TcpSocket::state) <= 4;
    }));
}

TEST_F(SharedWorld, NobodyIsHeardMoreOftenThanAPersonActs) {
    bothEnter();
    std::string walks;
    for (int i = 0; i < 2000; ++i) {
        const Value walk = Value::table({{"oid", bert.oid()}, {"x", 1}, {"y", 1}, {"ex", i % 100}, {"ey", 1}});
        walks += *packFrame(PackGameData(C2S_WALKTO, toWireTable(walk)));
    }
    bert.sendBytes(walks);
    EXPECT_LE(anna.received(S2C_WALKTO).size(), 60u);
    anna.forget();
    wait(1);
    EXPECT_THAT(anna.received(S2C_WALKTO).size(), testing::AllOf(testing::Ge(5u), testing::Le(15u)));

    anna.forget();
    for (int i = 0; i < 3; ++i) {
        bert.enter();  // a new link gives no new breath
        bert.sendBytes(walks);
    }
    EXPECT_LE(anna.received(S2C_WALKTO).size(), 15u);
}

TEST_F(SharedWorld, AClockThatWasAheadOnceHoldsNobodyBack) {
    constexpr double kYear = 365 * 24 * 3600;
    const double now = Clock::wall();
    anna.enter();
    anna.role().level = 60;
    anna.role().coins[g_COINS_COIN] = 1'000'000;
    Clock::setWall(now + kYear);
    anna.script("c2s_addConvoy", Value::table({{"quality", 1}}));
    anna.script("treasure_drawBox", Value::table({{"type", 1}}));
    anna.script("c2s_getPlayerConvoyCount");
    anna.script("treasure_getLeftTime");
    EXPECT_EQ(anna.receivedScripts("s2c_convoyCount").back()["count"], 1);
    EXPECT_NE(anna.receivedScripts("updateChestTimes").back()["silver"], 0);
    EXPECT_THAT(anna.receivedScripts("s2c_delConvoy"), IsEmpty());

    Clock::setWall(now);
    anna.script("c2s_getPlayerConvoyCount");
    anna.script("treasure_getLeftTime");
    EXPECT_EQ(anna.receivedScripts("s2c_convoyCount").back()["count"], 0);
    EXPECT_EQ(anna.receivedScripts("updateChestTimes").back()["silver"], 0);
    EXPECT_EQ(anna.receivedScripts("s2c_delConvoy").size(), 1u);
}

TEST_F(SharedWorld, AStoppedServerComesBackOnItsPortsWithItsRoles) {
    anna.enter();
    const int port = server.gamePort();
    anna.walkTo({3, 4});
    server.stop();
    EXPECT_FALSE(anna.isConnected());
    EXPECT_THROW(anna.connect(), std::runtime_error);
    ASSERT_TRUE(server.start());
    EXPECT_EQ(server.gamePort(), port);
    anna.enter();
    EXPECT_EQ(anna.received(S2C_NEWMAP).at(1)["2"], 3);
}

}  // namespace
}  // namespace vuro
