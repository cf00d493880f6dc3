/*
 * Follows a role into the world, out of it and back in: first entry, reconnect, change of role,
 * ban, and the trip to a cross server. The client reports its progress to the server in numbered
 * stages, and a full list of them is the sign that an entry is complete. Tests that enter more
 * than once therefore empty the list first with takeStages(). Where the order of messages or odd
 * payloads matter, handlers are called directly instead of through the socket.
 */
#include "core/audio/AudioMananger.h"
#include "core/state/ClientConfig.h"
#include "core/state/CrossServer.h"
#include "core/state/RoleFlags.h"
#include "core/state/ServerClock.h"
#include "engine/world/SceneManager.h"
#include "features/entry/InWorld.h"
#include "features/login/LoginFlow.h"
#include "features/login/reconnectLogin.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/Dispatch.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/SocketHeartBeat.h"
#include "network/TGameSocket.h"
#include "support/CallLog.h"
#include "world/house/HouseManager.h"
#include "world/map/Doors.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;

// Calls a frame handler by its name with a single message, without a socket. The name must be
// registered, as the result of the search is used unchecked.
void handle(std::string_view handler, const Value& message) {
    (*Registry::instance().findFrameHandler(handler))({message});
}

// Waits up to 30 seconds for as many stage reports as a full entry sends, which is eight. Earlier
// reports would be counted too, so takeStages() has to come first. The optional function runs at
// each check and can watch what happens on the way.
bool isBack(InWorld& game, const std::function<void()>& eachFrame = {}) {
    const auto hasAllStages = [&] {
        if (eachFrame) eachFrame();
        return game.server.received(C2S_CLIENT_STAT).size() >= kAllStages.size();
    };
    return game.waitUntil(hasAllStages, 30);
}

TEST(WorldEntry, ANewRoleStandsInTheTownAndSeesItsNumbers) {
    InWorld game({.draw = true});
    game.wait(2);
    game.shot("entry/town");

    EXPECT_EQ(game.takeStages(), kAllStages);
    // The map of the entry itself isn't reported as a map change.
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), IsEmpty());
    EXPECT_THAT(game.server.received(C2S_CLIENT_INFO), SizeIs(1));
    for (const char* request :
         {"c2s_zhenfa_list", "c2s_guidelevel_get", "c2s_lilian_info", "c2s_mountList", "L_C2S_M_28", "L_C2S_M_9_1"})
        EXPECT_THAT(game.server.receivedScripts(request), SizeIs(1)) << request;

    for (const auto& [widget, text] : std::map<std::string, std::string>{{"txtRoleName", "程远山"},
                                                                         {"txtLevel", "1"},
                                                                         {"txtGold", "100"},
                                                                         {"txtVitality", "120/120"},
                                                                         {"txtMapName", "西岐城"},
                                                                         {"txtMapPos", "(131, 68)"}})
        EXPECT_EQ(game.textOf(widget), text);
    EXPECT_EQ(ObjectManager::myMoney(), 10'000);
    EXPECT_GT(ObjectManager::getMyDegree(), 0);
    EXPECT_EQ(SceneManager::GetControlObjectId(), game.oid());
    EXPECT_EQ(AudioMananger::getInstance().ownRealBodyId(), game.server.player().role.body());
    EXPECT_FALSE(game.seesText("正在加载中"));
}

TEST(WorldEntry, AReconnectKeepsTheMapAndReportsEachStageOnce) {
    InWorld game;
    game.takeStages();
    // The address is kept, not a copy: if it is the same after the reconnect, the map wasn't
    // loaded anew.
    const MapFile* const shown = &SceneManager::map();
    const size_t doors = MapManager::teleportersArr.size(), objects = ObjectMng::allObjects().size();

    game.server.cut();
    std::set<std::string> purses;
    // Collects every text the purse shows on the way back. It may be empty or "100", but a "0" in
    // between would fail the test.
    ASSERT_TRUE(isBack(game, [&] { purses.insert(game.textOf("txtGold")); }));
    game.wait(2);

    EXPECT_THAT(purses, ElementsAre("", "100")) << "what isn't known yet isn't 0";
    EXPECT_EQ(game.takeStages(), kAllStages);
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), IsEmpty());
    EXPECT_EQ(&SceneManager::map(), shown);
    EXPECT_EQ(MapManager::teleportersArr.size(), doors);
    EXPECT_EQ(ObjectMng::allObjects().size(), objects);
    EXPECT_EQ(reconnectLogin::reconnectStatus(), reconnectLogin::Status::Idle);
    EXPECT_EQ(SceneManager::GetControlObjectId(), game.oid());
    EXPECT_TRUE(MapManager::mMapValid && ObjectMng::playerTouchMove);
    EXPECT_EQ(game.textOf("txtMapName"), "西岐城");
    EXPECT_EQ(game.textOf("txtGold"), "100");
}

TEST(WorldEntry, AReconnectLoadsTheMapWhereTheServerHasTheRoleNow) {
    InWorld game;
    game.takeStages();
    server::Role& role = game.server.player().role;
    game.server.cut();
    // The role is moved while the link is down, so the client can learn of it only from the new
    // entry and can't simply keep its old map.
    role.place = {1101, {25, 20}};
    ASSERT_TRUE(isBack(game));
    game.wait(1);

    EXPECT_EQ(game.takeStages(), kAllStages);
    EXPECT_EQ(game.textOf("txtMapName"), "悦来客栈");
    EXPECT_EQ(ObjectManager::getSelfObject()->getPos(), Cell(25, 20));
}

TEST(WorldEntry, TheNextRoleSeesNothingOfTheLast) {
    InWorld game;
    game.say(S2C_COINS, json(R"({"1": 9000})"));
    game.sayScript("updateMonthCardInfo", json(R"({"days": 3})"));
    HouseManager::getInstance().SetData(json(R"({"hl": 5})"));
    game.server.world.transfer(game.server.player(), {1002, {40, 16}});
    // The role is left at an awkward moment, in the middle of a load and with the fight flag set.
    // Both must be undone, above all the lock on received data, or the next login would get no
    // answer.
    ASSERT_TRUE(game.waitUntil([] { return MapManager::mLoadingMap; }));
    SceneManager::SetInFight(true);

    setLoginWin();
    game.wait(1);
    EXPECT_FALSE(MapManager::bInit || MapManager::mapInfo || TGameSocket::getInstance().lockRecvData);
    EXPECT_FALSE(game.sees("txtRoleName") || SceneManager::IsInFight());
    EXPECT_EQ(ObjectManager::getMyOid(), 0);
    // Throws away what the first role caused, so that the checks below see only the second.
    game.takeStages();
    game.takeNotices();

    game.enterWorld("叶小满");
    EXPECT_EQ(game.takeStages(), kAllStages);
    EXPECT_EQ(game.textOf("txtRoleName"), "叶小满");
    EXPECT_EQ(game.textOf("txtMapName"), "西岐城");
    // The purse goes from 9000 to the new role's amount. If the old value had survived, the
    // difference would be announced as spending.
    EXPECT_THAT(game.takeNotices(), Not(Contains(HasSubstr("你花费了"))));
    EXPECT_TRUE(OwnPlayer::getInstance().mMeInfo.mMonthCards.isNothing());
    EXPECT_EQ(HouseManager::getInstance().GetMyHouseHl(), 0);
}

TEST(WorldEntry, RecordsThatComeBeforeTheMapWaitForItAndNoneIsLost) {
    Game game;
    CallLog::listen("MallUI", "checkFirstLoginFlag");
    // Two logins and three ability records come before there is a map. Later ones win, so the name
    // is "second" and the degree 20, while the record of object 8 must be kept beside them.
    handle("playerLogin", json(R"({"name": "first", "body": 1000003})"));
    handle("playerLogin", json(R"({"name": "second", "body": 1000003})"));
    for (const char* record : {R"({"oid": 7, "degree": 10})", R"({"oid": 7, "degree": 20})", R"({"oid": 8})"})
        handle("playerAbility", json(record));
    game.wait(3);
    // Nothing of the login may run yet, since the map is still to come.
    EXPECT_THAT(CallLog::take(), IsEmpty());

    handle("enterNewMap", json(R"({"1": 7, "2": 131, "3": 68, "4": 1001, "6": 1})"));
    EXPECT_TRUE(game.seesText("正在加载中，请稍候……"));
    game.wait(20);
    // The login steps run once, although two login records were waiting.
    EXPECT_THAT(CallLog::take(), UnorderedElementsAre("MallUI.checkFirstLoginFlag()"));
    EXPECT_TRUE(ObjInfoData::getInstance().getInfoByOid(8));
    EXPECT_EQ(ObjectManager::myName(), "second");
    EXPECT_EQ(ObjectManager::getMyDegree(), 20);
}

TEST(WorldEntry, WithoutAMapTheLoginGoesOnAfterItsWait) {
    Game game;
    handle("playerLogin", json(R"({"body": 1000003})"));
    // No map ever comes. After 14 seconds the login still waits, and within 7 more it must have
    // gone on, without an own object.
    game.wait(14);
    EXPECT_FALSE(ObjectMng::IsLoginGame());
    EXPECT_TRUE(game.waitUntil(ObjectMng::IsLoginGame, 7));
    EXPECT_EQ(ObjectManager::getSelfObject(), nullptr);
}

TEST(WorldEntry, StagesRunUpToALimitThatOnlyRisesAndANewPlayerIsWelcomedOnce) {
    InWorld game;
    CallLog::listen("WelcomeUI", "ShowById");
    game.say(S2C_CLIENT_CONFIG, json(R"({"7": 9})"));
    // The lower limit of 5 has no effect after the 9, so the stages below run up to 9 and then end
    // with 100.
    game.say(S2C_CLIENT_CONFIG, json(R"({"7": 5})"));
    game.sayScript("ShowFight", 1);
    roleFlags().g_ShowGuideFirst = false;
    // Starts the chain of stages again from 1 and returns the calls logged meanwhile. Old reports
    // are dropped first, so that the list holds this run alone.
    const auto runStages = [&] {
        game.takeStages();
        MapManager::SendStateInfo(1);
        game.wait(2);
        EXPECT_THAT(game.takeStages(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 100));
        return CallLog::take();
    };
    EXPECT_THAT(runStages(), ElementsAre("WelcomeUI.ShowById()"));
    EXPECT_TRUE(roleFlags().g_ShowGuideFirst);
    // The first run has set g_ShowGuideFirst, so the second doesn't welcome the player again.
    EXPECT_THAT(runStages(), Not(Contains("WelcomeUI.ShowById()")));
}

TEST(WorldEntry, TheConfigurationAppliesEachKeyByItself) {
    InWorld game;
    // The accepted interval lies strictly between 10 and 300: both of these leave it at 15, while
    // 11 and 299 are taken.
    for (const auto& [asked, interval] : {std::pair(10, 15), {300, 15}, {11, 11}, {299, 299}}) {
        game.say(S2C_CLIENT_CONFIG, Value::table({{"1", asked}}));
        EXPECT_EQ(SocketHeartBeat::tInterval(), interval);
    }
    // The setting chooses how many objects are shown, and the limit is 5 higher: 1 gives 25 and so
    // 30. Text such as "many" counts like 0 and gives 15.
    for (const auto& [asked, shown] : {std::pair<Value, int>(0, 10), {1, 25}, {2, 50}, {7, 30}, {"many", 10}}) {
        game.say(S2C_CLIENT_CONFIG, Value::table({{"6", asked}, {"8", 1}}));
        EXPECT_EQ(ObjectMng::objectMax, shown + 5);
    }
    EXPECT_TRUE(crossServer().g_KUAFU_SEV);
    // A message with only "3" sets the delay and leaves objectMax at its 15, but the cross-server
    // flag goes off when "8" is missing.
    game.say(S2C_CLIENT_CONFIG, json(R"({"3": 20})"));
    EXPECT_FALSE(crossServer().g_KUAFU_SEV);
    EXPECT_EQ(std::tuple(ObjectMng::objectMax, clientConfig().g_PLAYER_MAX_LEVEL, clientConfig().g_SpeedUpDelay),
              std::tuple(15, 100, 20));

    const auto now = static_cast<int64_t>(Clock::wall());
    // The difference is server time minus own time, here 10 seconds. A time that isn't a number or
    // is missing leaves it alone, and a time 50 seconds back makes it -50.
    handle("On_S2C_HEARTBEAT", Value::table({{"1", now + 10}}));
    handle("On_S2C_HEARTBEAT", json(R"({"1": "soon"})"));
    handle("curtimeTime", Value::table());
    EXPECT_EQ(serverClock().g_SER_SUB_TIME, 10);
    handle("curtimeTime", Value::table({{"t", now - 50}}));
    EXPECT_EQ(serverClock().g_SER_SUB_TIME, -50);
}

TEST(WorldEntry, ABanShowsOneDialogAndLeadsToTheLogin) {
    InWorld game;
    // The message is a number instead of a text, so the client has to fall back on its own
    // wording.
    game.say(S2C_FORBID_LOGIN, json(R"({"msg": 5})"));
    game.wait(3);
    EXPECT_TRUE(game.seesText("此帐号禁止登录。"));
    EXPECT_FALSE(MapManager::bInit || TGameSocket::getInstance().isConnected());
    // The one certification is that of the first entry. A second would mean that the client had
    // tried to reconnect in spite of the ban.
    EXPECT_THAT(game.server.received(C2S_CERTIFICATION), SizeIs(1));
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitFor("editAccount"));
}

TEST(WorldEntry, ATicketLeadsToTheCrossServerAndItsFarewellBackHome) {
    TestServer arena;
    InWorld game;
    // Two servers take part, so both have to be settled whenever the game runs its surroundings.
    // Otherwise the arena would not answer.
    game.surroundings = [&] {
        game.server.settle();
        arena.settle();
    };
    // This is a copy: the guest stands in the inn on the arena, while the role at home keeps its
    // place in the town.
    server::Role guest = game.server.player().role;
    guest.place = {1101, {25, 20}};
    arena.accounts.add(guest.username);
    const server::Role& role = arena.accounts.addRole(guest);
    const Value ticket = Value::table({{"serverip", "127.0.0.1"},
                                       {"serverport", arena.gamePort()},
                                       {"username", role.username},
                                       {"charid", role.charid},
                                       {"sess", arena.accounts.newSession(role)}});
    game.takeStages();

    // 70000 is above 65535 and can't be a port, so the ticket is ignored and the present link
    // stays.
    game.say(S2C_LOGIN_KUAFU, json(R"({"serverip": "127.0.0.1", "serverport": 70000})"));
    EXPECT_TRUE(TGameSocket::getInstance().isConnected());
    game.say(S2C_LOGIN_KUAFU, ticket);
    ASSERT_TRUE(game.waitUntil([&] { return arena.received(C2S_CLIENT_STAT).size() == kAllStages.size(); }));
    // The ticket is passed on unchanged as the certification, so the fields the server put in are
    // those the arena checks.
    EXPECT_THAT(arena.received(C2S_CERTIFICATION), ElementsAre(ticket));
    EXPECT_EQ(game.textOf("txtMapName"), "悦来客栈");

    arena.player().send(S2C_LOGOUT_KUAFU);
    // The stages of the return are counted at home, where the list was emptied before the trip.
    ASSERT_TRUE(isBack(game));
    EXPECT_EQ(game.textOf("txtMapName"), "西岐城");
}

TEST(WorldEntry, ACrossServerThatIsDownLeadsToTheServerListAndInAgain) {
    TestServer arena;
    // Stopped before use, the arena has a port on which nobody answers.
    arena.stop();
    InWorld game;
    game.takeStages();
    game.say(S2C_LOGIN_KUAFU, Value::table({{"serverip", "127.0.0.1"}, {"serverport", arena.gamePort()}}));
    ASSERT_TRUE(game.waitFor("btnEnter"));
    // The failed trip has already taken down the home screen and the login, so entering from the
    // list is a full new entry with all its stages.
    EXPECT_FALSE(game.sees("txtRoleName") || ObjectMng::IsLoginGame());
    game.tap("btnEnter");
    EXPECT_TRUE(isBack(game));
}

TEST(WorldEntry, PayloadsOfTheWrongKindHarmNothing) {
    InWorld game;
    // The numbers lie at the edges of the 64-bit and 32-bit integers, and 1e300 and 1e30 are
    // beyond both, so an unchecked conversion or sum would overflow. "oid" and "lv" are tables
    // where a number belongs.
    const Value huge =
        json(R"({"1": 9223372036854775807, "2": -9223372036854775807, "3": 1e300, "9": -9223372036854775807,
        "oid": [], "type": 2147483647, "t": -9223372036854775807, "energy": 1e30, "lv": {}, "level": 2147483647})");
    for (const Value& payload : {Value(), Value("text"), Value(5), json("[[], null, {}]"), huge}) {
        for (const char* handler : {"playerAbility", "enterGameEnd", "setHeartBeat", "On_S2C_HEARTBEAT", "curtimeTime",
                                    "s2cLoginKuaFu", "updateObjData", "playerLevelUp", "updatePlayerCoins",
                                    "updateEnergy", "updateDegree", "updateSkillPoint", "upgradeSkillAll"})
            handle(handler, payload);
        // These functions are reached through a script message, so they go through the dispatcher
        // and not through handle().
        for (const char* fn : {"updateVipInfo", "s2c_energy_buycount", "s2c_skill_addpoint", "s2c_zhao_cai_guan",
                               "SDK_submitRoleLevelup"})
            onSubMessageReceive(scriptMessage(fn, payload));
        // Gives work that a handler has put off the time to run before the next payload comes.
        game.wait(1);
    }
    // The client must still show its role and hold its link after all the payloads.
    EXPECT_EQ(game.textOf("txtRoleName"), "程远山");
    EXPECT_TRUE(TGameSocket::getInstance().isConnected());
}

}  // namespace
}  // namespace vuro
