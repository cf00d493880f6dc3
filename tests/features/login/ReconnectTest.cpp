/*
 * Breaks, silences, stops and restarts a test server under a running client, then checks that the
 * client gets back into the world or out to the login screen. PlayingGame enters the world first,
 * notes the C2S_CLIENT_STAT reports of that entry and clears the server's records, so that
 * comesBack() counts just the reports of the reconnect. A test that cuts again and calls
 * comesBack() again has to clear server.requests in between, or the old reports would satisfy the
 * wait at once. tickets() counts the forms sent to kServerPage and so shows how often the client
 * has tried.
 */
#include "base/Log.h"
#include "core/Settings.h"
#include "core/audio/DRAudioEngine.h"
#include "core/state/ClientConfig.h"
#include "core/state/MyInfo.h"
#include "engine/platform/KMGameInterface.h"
#include "features/login/Road.h"
#include "features/login/login_deal.h"
#include "features/login/reconnectLogin.h"
#include "features/login/update/UpdateManager.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "server/features/Questions.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/scene/LoadingLayer.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;
using reconnectLogin::reconnectStatus;
using reconnectLogin::Status;

constexpr char kGiveUp[] = "与服务器断开连接，点击确定登录服务器";

// In the world, with the server's records forgotten.
struct PlayingGame : OnlineGame {
    // stages() reads the server's records, so firstStages is taken before they are cleared. The
    // other way round it would be empty, and comesBack() would find enough stages at once.
    explicit PlayingGame(Options options = {}, std::string_view name = "程远山") : OnlineGame(std::move(options)) {
        enterWorld(name);
        firstStages = stages();
        server.requests.clear();
        server.webRequests.clear();
    }

    [[nodiscard]] bool reaches(Status status, double seconds = 10) {
        return waitUntil([status] { return reconnectStatus() == status; }, seconds);
    }
    // The stages are awaited first because the status may still be Idle just after a cut.
    // `seconds` bounds that wait alone; the return to Idle has the ten seconds of reaches(). The
    // own object and the two screens are looked at once, after both waits.
    [[nodiscard]] bool comesBack(double seconds = 10) {
        return waitUntil([this] { return stages().size() >= firstStages.size(); }, seconds) && reaches(Status::Idle) &&
               ObjectMng::getSelfObject() && sees("HomeUI") && !sees("reconnectUI");
    }
    // Keeps the order of arrival, so a comparison with firstStages finds a missing, a doubled and
    // a misplaced report alike.
    std::vector<int> stages() const {
        std::vector<int> reported;
        for (const Value& report : server.received(C2S_CLIENT_STAT)) reported.push_back(report["type"].toInt());
        return reported;
    }
    // Clearing server.requests leaves this count alone; server.webRequests.clear() sets it back to
    // zero.
    size_t tickets() const { return server.receivedForms(kServerPage).size(); }

    std::vector<int> firstStages;
};

// Gives INVALID_AUDIO_ID when no music channel exists, and the last one visited when there are
// several. The same id before and after a cut means that the piece was not started again.
int musicPlaying() {
    int audioId = DRAudioEngine::INVALID_AUDIO_ID;
    DRAudioEngine::forEachChannel(DRAudioEngine::ChannelType::BGMUSIC,
                                  [&](const DRAudioEngine::Channel& channel) { audioId = channel.audioId; });
    return audioId;
}

// Leaves out objects without a netObject. The test compares the total number of objects
// separately, so a doubled local one is noticed too.
std::vector<int64_t> objectIds() {
    std::vector<int64_t> ids;
    for (const auto& object : ObjectMng::allObjects()) {
        if (object->netObject) ids.push_back(object->getOid());
    }
    return ids;
}

// Three cuts in a row show that a reconnect leaves nothing behind that disturbs the next one. Map,
// place, music and objects are noted once, before the first cut, and compared after each.
TEST(Reconnect, ACutLinkComesBackOntoTheSameMapWithNothingLostOrDoubled) {
    PlayingGame game({.draw = true});
    Peer other(game.server, "路人甲");
    other.enter();
    game.server.webRequests.clear();
    game.wait(3);
    game.shot("login/5-world");
    const std::vector<int64_t> objects = objectIds();
    const size_t allObjects = ObjectMng::allObjects().size();
    ASSERT_THAT(objects, Contains(other.oid()));
    const Cell place = ObjectMng::getSelfObject()->getPos();
    const int piece = musicPlaying();

    for (int cut = 1; cut <= 3; ++cut) {
        SCOPED_TRACE(cut);
        game.server.requests.clear();
        // A new amount for each cut, 701 to 703, proves that the client has received the money
        // anew and doesn't show what it knew before.
        game.server.player("程远山").role.coins[g_COINS_MONEY] = 700 + cut;
        game.server.cut("程远山");
        ASSERT_TRUE(game.reaches(Status::SameMap));
        ASSERT_TRUE(game.comesBack());
        game.wait(3);
        // The web records are not cleared inside the loop, so the count grows by one with each
        // cut: 1, 2, 3.
        EXPECT_EQ(game.tickets(), cut);
        EXPECT_EQ(game.stages(), game.firstStages);
        // A return onto the same map reports the usual stages but confirms no change of map.
        EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), IsEmpty());
        // Positive after a return to a server that kept running; the test with the restarted
        // server expects 0 here.
        EXPECT_GT(reconnectLogin::reconnectEndTime, 0);
        EXPECT_THAT(objectIds(), UnorderedElementsAreArray(objects));
        EXPECT_EQ(ObjectMng::allObjects().size(), allObjects);
        EXPECT_EQ(ObjectMng::getSelfObject()->getPos(), place);
        EXPECT_EQ(musicPlaying(), piece) << "it started anew";
        EXPECT_EQ(OwnPlayer::getInstance().getSelfMoney(), 700 + cut);
    }
    game.shot("login/6-back");
    game.wait(40);  // no time-out is left over
    EXPECT_EQ(game.tickets(), 3);
}

// Whatever asks, the client forgets it with its link, and the server still waits for the answer.
TEST(Reconnect, WhatWaitedForAnAnswerIsAskedAgain) {
    PlayingGame game;
    Peer other(game.server, "路人甲");
    other.enter();
    // Both scripts share this table, so it holds the player's id under cid as well as char_id.
    const Value me = Value::table({{"cid", MyInfo.charid}, {"char_id", MyInfo.charid}});
    int answers = 0;
    const struct {
        const char *text, *answer;
        std::function<void()> ask;
    } questions[] = {
        {"是否亲自迎战？", "btn_sure",
         [&] {
             // Adding `yes` counts consent alone. The other two questions have no part in
             // `answers`, which is why it must be exactly 1 at the end, although this question was
             // shown twice.
             server::ask(game.server.player("程远山"), {.text = "是否亲自迎战？", .seconds = 60},
                         [&](server::Player&, bool yes) { answers += yes; });
         }},
        {"想邀请你切磋比试", "btn_cancel", [&] { other.script("c2s_fight_pk", me); }},
        {"邀请你加入队伍", "btn_sure", [&] { other.script("c2s_invite_join_team", me); }},
    };
    for (const auto& question : questions) {
        SCOPED_TRACE(question.text);
        question.ask();
        const auto isAsked = [&] { return game.seesText(question.text); };
        ASSERT_TRUE(game.waitUntil(isAsked));
        game.server.requests.clear();
        game.server.cut("程远山");
        // The question has to vanish before the comeback is awaited. Otherwise the later wait for
        // isAsked() could be met by the old window, and a question that is never repeated would go
        // unnoticed.
        ASSERT_TRUE(game.waitUntil([&] { return !isAsked(); }));
        ASSERT_TRUE(game.comesBack());
        ASSERT_TRUE(game.waitUntil(isAsked));
        game.wait(0.5);
        game.tap(question.answer);
        EXPECT_FALSE(isAsked());
    }
    EXPECT_EQ(answers, 1);
}

// The eight characters of this name take 24 bytes in UTF-8, while the common standard libraries
// keep at most 15 or 22 inside the string object.
TEST(Reconnect, ALongAccountNameComesBackToo) {
    PlayingGame game({}, "踏雪无痕大侠再世");  // too long for a string's own buffer
    game.server.cut();
    EXPECT_TRUE(game.comesBack());
}

TEST(Reconnect, ARoleThatWasMovedOrHasLeftMeanwhileEntersAnew) {
    PlayingGame game;
    // Moves the role on the server while the client still believes it is on the old map. This
    // comes before the cut, so that the server knows the new map when the client returns.
    game.server.player().role.place.mapId = 1002;
    game.server.cut();
    ASSERT_TRUE(game.comesBack());
    EXPECT_EQ(MapManager::mMapId, 1002);
    EXPECT_EQ(game.stages(), game.firstStages);

    // The reports of the first comeback must go, or they would satisfy the second one before the
    // restarted server has seen the client.
    game.server.requests.clear();
    game.server.stop();
    game.server.start();
    ASSERT_TRUE(game.comesBack());
    EXPECT_EQ(game.stages(), game.firstStages);
    // Tells this entry apart from a resumed one, after which the value is greater than 0.
    EXPECT_EQ(reconnectLogin::reconnectEndTime, 0);
}

TEST(Reconnect, AStoppedServerIsToldOfAndTheNextRoleSeesNothingOfTheLast) {
    PlayingGame game({.draw = true});
    // Set on the server alone. The client learns of level 9 by coming back, and the new role's
    // level 1 at the end then shows that nothing was carried over.
    game.server.player().role.level = 9;
    game.server.cut();
    ASSERT_TRUE(game.comesBack());
    game.server.player().notice("给程远山的密信");
    ASSERT_TRUE(game.isTold("密信"));
    ASSERT_EQ(OwnPlayer::getInstance().getSelfLevel(), 9);
    // Remembered now because m_selfOid belongs to the role that is in the world; the last line of
    // the test looks for the old object under this id.
    const int64_t lastRole = ObjectMng::m_selfOid;

    ASSERT_TRUE(UIManager::showUI("SystemSetUp"));  // must not stand in the way
    game.server.stop();
    ASSERT_TRUE(game.waitFor("btnReturnLogin"));
    game.wait(8);
    game.shot("login/reconnecting");
    game.tap("btnReturnLogin");
    EXPECT_TRUE(game.sees("editAccount"));
    EXPECT_FALSE(game.sees("HomeUI"));

    game.server.start();
    // Forgets the attempts made while the server was down. In the 40 seconds that follow, a retry
    // still running after the return to the login would show up as a ticket.
    game.server.webRequests.clear();
    game.wait(40);
    EXPECT_EQ(game.tickets(), 0);
    game.enterWorld("沈青禾");
    EXPECT_TRUE(game.seesText("沈青禾"));
    EXPECT_FALSE(game.seesText("程远山"));
    EXPECT_EQ(OwnPlayer::getInstance().getSelfLevel(), 1);
    EXPECT_EQ(ObjectMng::getObject(lastRole), nullptr);
}

// Stops the server after 2, 4, 6 and more frames of the entry, so that each round catches the
// client a little further on. The loop ends after the first round in which the stop came once the
// client was in the world. If that takes 60 frames, the test fails instead of running on.
TEST(Reconnect, WheneverTheServerStopsDuringTheEntryThereIsAWayBack) {
    OnlineGame game({.start = Game::Start::Login});
    // A temporary Peer, gone at the end of the statement, signs the account in once before the
    // rounds begin.
    Peer(game.server, "traveller").signIn();
    bool hadEntered = false;
    for (int frames = 2; !hadEntered; frames += 2) {
        SCOPED_TRACE(frames);
        ASSERT_LT(frames, 60);
        game.signIn("traveller");
        game.tap("btnEnter");
        game.frames(frames);
        // Read before the stop, because it must tell how far the entry had come at that moment.
        hadEntered = ObjectMng::IsLoginGame();
        game.server.stop();
        const char* const exits[] = {"btn_sure", "btnReturnLogin", "btnBack"};
        ASSERT_TRUE(game.waitUntil([&] { return !game.seesText("服务器中"); }, 35));
        game.wait(2);
        // The order of `exits` decides when several buttons are visible: a message with btn_sure
        // is answered before the buttons behind it are tried. If none is visible, the iterator
        // equals the end and the assertion stops the test before it is dereferenced.
        const auto* exit = std::ranges::find_if(exits, [&](const char* name) { return game.sees(name); });
        ASSERT_NE(exit, std::end(exits));
        game.tap(*exit);
        ASSERT_TRUE(game.sees("editAccount")) << *exit;
        game.server.start();
    }
}

TEST(Reconnect, NeitherAHiddenHomeScreenNorTheLoadingScreenKeepsThePanelFromThePlayer) {
    PlayingGame game;
    // Both obstacles are in place before the server stops, so the panel has to appear with its
    // parent screen hidden and the loading screen up.
    uisys::home::getUiWithKey("HomeUI")->setVisible(false);
    LoadingLayer::Instance().show();
    game.server.stop();
    game.tap("btnReturnLogin");
    EXPECT_TRUE(game.sees("editAccount"));
}

// Leaving by choice also ends the link, yet it must not count as a lost one: five seconds later
// there is no ticket and no message. The second half shows that a real cut is still noticed after
// such a change.
TEST(Reconnect, AChangeOfAccountStartsNoneAndLeavesNoWarning) {
    PlayingGame game;
    game.press(Key::Escape);
    game.tap("btnChange");
    game.wait(5);
    EXPECT_EQ(game.textOf("editAccount"), "");
    EXPECT_FALSE(game.sees("btn_sure") || game.sees("HomeUI"));
    EXPECT_EQ(game.tickets(), 0);
    game.enterWorld("沈青禾");
    game.server.requests.clear();
    game.server.cut("沈青禾");
    EXPECT_TRUE(game.comesBack());
}

TEST(Reconnect, AfterFiveMinutesWithoutAnAnswerItGivesUp) {
    PlayingGame game;
    // The page answers but gives no ticket, so the client keeps asking until its time is up.
    answerWith(game.server, kServerPage, "");
    game.server.cut();
    // Nothing may be told for 299 seconds and the message must come within the next 3, which
    // places the end at five minutes. The 60 tickets expected below are one for every five seconds
    // on average.
    EXPECT_FALSE(game.isTold(kGiveUp, 299));
    EXPECT_TRUE(game.isTold(kGiveUp, 3));
    EXPECT_EQ(game.tickets(), 10 * 6);
    game.tap("btn_sure");
    EXPECT_TRUE(game.sees("editAccount"));
}

TEST(Reconnect, ARefusalLeadsToTheLoginWithItsReason) {
    PlayingGame game;
    // Changed before the cut, so the refusal meets the first ticket request. A refusal ends the
    // reconnect at once, unlike an empty answer, which is asked for again.
    game.server.options.zones[0].realms[0].state = server::RealmState::Maintenance;
    game.server.cut();
    EXPECT_TRUE(game.isTold("服务器维护中"));
    EXPECT_TRUE(game.sees("editAccount"));
    EXPECT_EQ(reconnectStatus(), Status::Idle);
}

TEST(Reconnect, TheHeartbeatNoticesASilentServerAndTheWayOutStaysOpen) {
    PlayingGame game;
    game.server.setSilent(true);
    // The link is not closed here, so the missing answers alone can reveal the silence. Two
    // heartbeat intervals and two seconds are allowed for that.
    ASSERT_TRUE(game.reaches(Status::Certifying, 2 * game.server.options.heartbeatSeconds + 2));
    EXPECT_TRUE(game.sees("reconnectUI"));
    game.wait(32);
    EXPECT_EQ(game.tickets(), 2);
    EXPECT_TRUE(game.sees("btnReturnLogin"));
    game.server.setSilent(false);
    EXPECT_TRUE(game.comesBack(35));
}

TEST(Reconnect, ItStartsOverFromEveryStateInWhichItIsStuck) {
    PlayingGame game;
    // The tickets are counted after the state has been reached, so the one that led there is not
    // taken for a new start. A state that isn't reached within 35 seconds gives false.
    const auto startsOverFrom = [&](Status status) {
        if (!game.reaches(status, 35)) return false;
        const size_t before = game.tickets();
        return game.waitUntil([&] { return game.tickets() > before; }, 35);
    };
    // Swallows the stage reports, without which the client doesn't get past SameMap.
    game.server.replaceFrame(C2S_CLIENT_STAT, [](server::Player&, const Value&) {});
    game.server.cut();
    EXPECT_TRUE(startsOverFrom(Status::SameMap));

    // Certifies the client with an S18 of type 1 and sends nothing more, which holds it at
    // Resumed. No new cut is needed, since the running reconnect meets this on its next start.
    game.server.replaceCertification([&](server::Connection& connection, const Value&) {
        server::Role& role = *game.server.accounts.findRole(MyInfo.charid);
        game.server.world.attach(role, connection).script("S18", Value::table({{"type", 1}}));
    });
    EXPECT_TRUE(startsOverFrom(Status::Resumed));

    // A ticket that names port 1 of the local machine, where no test server listens, so the client
    // stays at Connecting.
    answerWith(game.server, kServerPage, R"({"code": 1, "serverip": "127.0.0.1", "serverport": 1})");
    EXPECT_TRUE(startsOverFrom(Status::Connecting));
    game.tap("btnReturnLogin");
    EXPECT_TRUE(game.sees("editAccount"));
}

TEST(Reconnect, AnAccountThatSignsInElsewhereDoesNotFightBack) {
    PlayingGame game;
    Peer twin(game.server, "程远山");
    twin.enter();
    // Clears what the twin's own entry left in the web records, so that a later ticket could come
    // from the replaced client alone.
    game.server.webRequests.clear();
    EXPECT_TRUE(game.isTold("你的账号在其他地方登录了"));
    game.wait(5);
    EXPECT_EQ(game.tickets(), 0);
    game.tap("btn_sure");
    EXPECT_TRUE(game.sees("editAccount"));
}

TEST(Reconnect, TheVersionIsCheckedFirst) {
    PlayingGame game;
    applySettings(Value::table({{"webHost", game.server.url("")}}));
    // The list copies the current version before the loop starts, so the assignment inside cannot
    // change what is compared. The round with "0.9" and the one with the current version ask for
    // the version list once between them.
    for (const std::string& version : {game.server.options.clientVersion, std::string("0.9")}) {
        game.server.options.clientVersion = version;
        game.server.requests.clear();
        game.server.cut();
        ASSERT_TRUE(game.comesBack()) << version;
    }
    EXPECT_THAT(game.server.receivedForms("/versionlist"), SizeIs(1));

    answerWith(game.server, "/version", "<html>");
    game.server.cut();
    EXPECT_TRUE(game.isTold("获取客户端最新配置信息失败"));
    // The assignment yields the new string, so the page and the server's options both say 99.0.
    answerWith(game.server, "/version", game.server.options.clientVersion = "99.0");
    game.tap("btn_sure");
    EXPECT_TRUE(game.isTold("已经推出新的客户端配置了"));
    game.tap("btn_cancel");
    EXPECT_TRUE(game.sees("editAccount"));
    // Two tickets for the two comebacks. Neither the unreadable version page nor the newer version
    // let the client get as far as asking for one.
    EXPECT_EQ(game.tickets(), 2);
}

TEST(Reconnect, WithoutWifiItWaitsForASteadyNetwork) {
    PlayingGame game({.prepare = [] { settings().platform = "Android"; }});
    const auto setNetwork = [](const char* type) {
        KMGameInterface::getInstance().setAnswers(Value::table({{"AppActivity.getActiveNetworkType", type}}));
    };
    setNetwork("");
    game.server.cut();
    // Passes 400 seconds in 400 frames. That is longer than the five minutes after which
    // unanswered requests are given up, yet the panel with its way out is still there.
    for (int second = 0; second < 400; ++second) Clock::advance(1), game.frames();
    EXPECT_TRUE(game.sees("btnReturnLogin"));
    setNetwork("mobile");
    // No ticket may be asked for in the first 2.9 seconds of the new network; the comeback follows
    // after that.
    game.wait(2.9);
    EXPECT_EQ(game.tickets(), 0);
    EXPECT_TRUE(game.comesBack());
}

TEST(Reconnect, ALongStayInTheBackgroundRenewsTheLinkUnseen) {
    PlayingGame game;
    clientConfig().g_SpeedUpDelay = 20;
    // The clock jumps without frames in between, as for an app that is suspended. With the delay
    // at 20, resuming after 38 seconds starts nothing, while 42 seconds lead to Asking.
    for (const int seconds : {38, 42}) {
        game.wait(1);
        Clock::advance(seconds);
        KMGameInterface::getInstance().raiseCallback("nativeOnResume");
        EXPECT_EQ(reconnectStatus() == Status::Asking, seconds > 40);
    }
    EXPECT_FALSE(game.sees("reconnectUI"));
    EXPECT_TRUE(game.comesBack());
}

TEST(Reconnect, OneThatBeganUnseenShowsItsPanelWhileNoTicketComes) {
    PlayingGame game;
    clientConfig().g_SpeedUpDelay = 20;
    answerWith(game.server, kServerPage, "");
    game.wait(1);
    Clock::advance(42);
    KMGameInterface::getInstance().raiseCallback("nativeOnResume");
    // At 20 seconds the attempt is still hidden; after 35 in total without a ticket the player
    // must see the panel.
    game.wait(20);
    EXPECT_FALSE(game.sees("reconnectUI"));
    game.wait(15);
    EXPECT_TRUE(game.sees("btnReturnLogin"));
}

TEST(Reconnect, NoSecretOfTheWholeRoadIsLogged) {
    OnlineGame game;
    std::string log;
    // Moves the collected log into `log` on each call, so that the text of the entry and of the
    // reconnect can be searched together at the end.
    game.surroundings = [&] {
        game.server.settle();
        log += Log::collected();
        Log::clearCollected();
    };
    game.enterWorld();
    game.server.cut();
    game.wait(5);

    std::vector<std::string> secrets = {Peer::kPassword, login_deal::loginAuthkey,
                                        game.server.receivedForms(kCreatePage).at(0)["sign"].toText()};
    for (const Value& proof : game.server.received(C2S_CERTIFICATION)) secrets.push_back(proof["sess"].toText());
    // Three values from the sign-in and one `sess` for each of the two certifications, the entry
    // and the reconnect. A smaller count would mean that something went unchecked.
    ASSERT_THAT(secrets, SizeIs(5));
    // An empty log would pass the search below, so a line that must be in it is looked for first.
    ASSERT_NE(log.find("Login attempt 1"), log.npos);
    for (const std::string& secret : secrets) EXPECT_EQ(log.find(secret), log.npos) << secret;
}

}  // namespace
}  // namespace vuro
