/*
 * Plays the login as a player sees it, from the opening film and the account window through the
 * server list, the queue and the creation of a role to the connection with the game server. The
 * tests tap and type in the client, while the test server's replies are replaced to bring about
 * refusals, silence and errors. Most checks look at what the player is told and which window is
 * left, and the requests recorded by the server show whether the client asked again or kept quiet.
 */
#include "features/login/LoginFlow.h"

#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "engine/io/Files.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/VideoPlayer.h"
#include "features/login/Road.h"
#include "features/login/server_global.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using namespace testing;

constexpr char kConnectFailed[] = "连接服务器失败，请稍后重试！";

// Sends the form with the Enter key, so the keyboard's way in is tested and not the button.
void submit(Game& game, std::string_view account, std::string_view password) {
    game.type("editAccount", account);
    game.type("editPassword", password);
    game.press(Key::Enter);
}

// What the box holds when one types without a tap.
std::string typedInto(Game& game, std::string_view box) {
    // These frames let a pending change of focus take place before the text arrives; the later
    // ones let the box take it in.
    game.frames();
    Director::inject({.kind = InputEvent::Kind::Text, .text = "x"});
    game.frames();
    return game.textOf(box);
}

TEST(LoginFlow, ANewPlayerPicksAServerAndCreatesTheRoleThatHeChose) {
    OnlineGame game({.start = Game::Start::Login, .draw = true});
    game.wait(1);
    game.shot("login/1-login");
    game.signIn("traveller");
    EXPECT_EQ(game.textOf("chosen"), "一区  昆仑仙境");
    game.shot("login/2-servers");
    game.tap("zone2");
    game.tap("server201");
    game.shot("login/3-zone");
    game.tap("btnEnter");

    game.tap("btnFemale");
    game.tap("btnPrevious");
    game.tap("btnDice");
    game.wait(1);
    game.shot("login/4-role");
    // The name came from the dice, so it is read here to be compared with the role on the server
    // and the text at home.
    const std::string name = game.textOf("editName");
    game.tap("btnStart");
    ASSERT_TRUE(game.waitFor("HomeUI"));
    game.wait(3);
    EXPECT_TRUE(game.seesText(name));

    const server::Role& role = game.server.player().role;
    EXPECT_EQ(std::tuple(role.name, role.serverid, role.job, role.sex), std::tuple(name, 201, 14, 1));
    EXPECT_EQ(MyInfo.charid, role.charid);
    // The last server is stored under a key that ends in the account name, so accounts on one
    // device keep separate choices.
    EXPECT_EQ(getUserString("loginsvr_traveller"), "201");
    EXPECT_FALSE(game.sees("editName") || game.sees("btnEnter"));
    const std::vector<Value> journal = game.server.receivedForms("push_log");
    EXPECT_THAT(journal, Contains(ResultOf([](const Value& form) { return toJson(form); },
                                           AllOf(HasSubstr("CreateRole"), HasSubstr("traveller")))));
}

TEST(LoginFlow, AWrongPasswordIsRefusedOnceAndThePlayerMayTryAgain) {
    OnlineGame game({.start = Game::Start::Login});
    Peer(game.server, "traveller").signIn();
    // Forgets the requests made so far, so the count below covers just what this client sends. The
    // tap with no account must add nothing to it.
    game.server.webRequests.clear();

    game.tap("btn_login");
    EXPECT_TRUE(game.isTold("请输入账号"));
    submit(game, "traveller", "guess");
    EXPECT_TRUE(game.isTold("账号或密码错误"));
    // A lone "x" means that "guess" is gone and that the box has the focus, so the player can type
    // again at once.
    EXPECT_EQ(typedInto(game, "editPassword"), "x");
    game.press(Key::Escape);
    game.press(Key::Tab);
    EXPECT_EQ(typedInto(game, "editPassword"), "x");
    // Failed requests are repeated after 2 and then 5 seconds. Eight seconds would reveal such a
    // repeat, but a refusal is a valid answer and must not cause one.
    game.wait(8);
    EXPECT_THAT(game.server.receivedForms(kAccountPage), SizeIs(1));
    EXPECT_FALSE(game.sees("btnEnter"));

    game.signIn("traveller");
    game.tap("btnBack");
    EXPECT_EQ(game.textOf("editAccount"), "traveller");
    EXPECT_EQ(game.textOf("editPassword"), "");
    EXPECT_EQ(server_global.selectId, -1);
}

TEST(LoginFlow, RefusedServersAndNamesLeaveTheirWindowsUsable) {
    OnlineGame game;
    // Another player takes the name on server 201 first, which makes it a duplicate for the
    // traveller.
    Peer(game.server, "路人甲", 201).signIn();
    game.signIn("traveller");
    game.tap("zone2");
    game.tap("server202");
    game.tap("btnEnter");
    EXPECT_TRUE(game.isTold("服务器维护中"));

    game.tap("server201");
    game.tap("btnEnter");
    game.type("editName", "路人甲");
    game.tap("btnStart");
    EXPECT_TRUE(game.isTold("该角色名已被使用"));
    EXPECT_EQ(typedInto(game, "editName"), "x");
    game.type("editName", "路人甲");

    // Unlike a name in use, which keeps the window open for another try, this code must close it
    // and lead back to the server list with the server's own message.
    answerWith(game.server, kCreatePage, R"({"code": -8, "msg": "人太多了"})");
    game.tap("btnStart");
    EXPECT_TRUE(game.isTold("人太多了"));
    EXPECT_TRUE(game.sees("btnEnter"));
    EXPECT_FALSE(game.sees("editName"));
}

TEST(LoginFlow, TheQueueAsksAgainUntilThePlayerLeavesOrIsLetIn) {
    OnlineGame game({.draw = true});
    game.signIn("traveller");
    // Code -8 from this page puts the player in the queue. The number in the text changes from 3
    // to 1 below, which shows that the client has asked again.
    answerWith(game.server, kServerPage, R"({"code": -8, "msg": "你前面还有 3 位玩家"})");
    game.tap("btnEnter");
    ASSERT_TRUE(game.isTold("还有 3 位"));
    game.shot("login/queue");
    answerWith(game.server, kServerPage, R"({"code": -8, "msg": "你前面还有 1 位玩家"})");
    EXPECT_TRUE(game.isTold("还有 1 位", 11));

    game.tap("btnLeave");
    game.wait(25);
    // One request came from btnEnter and one from the queue. As the queue asks again within 11
    // seconds, 25 seconds would show a third if leaving did not stop it.
    EXPECT_THAT(game.server.receivedForms(kServerPage), SizeIs(2));

    game.tap("btnEnter");
    ASSERT_TRUE(game.waitFor("btnLeave"));
    answerWith(game.server, kServerPage, R"({"code": -1, "data": {"serverid": 101}})");
    EXPECT_TRUE(game.waitFor("editName", 11));
    EXPECT_FALSE(game.sees("btnLeave"));
}

TEST(LoginFlow, AGameServerThatIsUnreachableOrSilentLeadsBackToTheServerList) {
    OnlineGame game;
    game.signIn("traveller");
    game.tap("btnEnter");
    game.type("editName", "程远山");
    // The creation succeeds, but the address it gives has no game server behind it, so the
    // connection itself must fail.
    answerWith(game.server, kCreatePage, R"({"code": 1, "serverip": "127.0.0.1", "serverport": 1, "charid": 5})");
    game.tap("btnStart");
    EXPECT_TRUE(game.isTold("连接服务器中", 2));
    EXPECT_TRUE(game.isTold(kConnectFailed, 12));
    game.wait(8);

    // With a role on server 101 the client can go straight to the connection, without the window
    // for a name.
    game.server.accounts.addRole({.username = "traveller", .serverid = 101, .name = "程远山"});
    game.server.setSilent(true);
    game.tap("btnEnter");
    EXPECT_TRUE(game.isTold("连接服务器中"));
    // A silent server is given up after about 30 seconds: not within the first 28, but within the
    // 4 that follow.
    EXPECT_FALSE(game.isTold(kConnectFailed, 28));
    EXPECT_TRUE(game.isTold(kConnectFailed, 4));
    EXPECT_FALSE(game.seesText("连接服务器中"));
    EXPECT_FALSE(TGameSocket::getInstance().isConnected());
}

TEST(LoginFlow, ALogonErrorExplainsTheLossThatFollows) {
    OnlineGame game;
    Peer(game.server, "traveller").signIn();
    // The error arrives just before the connection is closed. The dialog must give the reason from
    // the error and not merely report the loss.
    game.server.replaceCertification([](server::Connection& connection, const Value&) {
        connection.send(S2C_LOGON_ERROR, Value::table({{"1", 1}, {"2", "昆仑仙境"}}));
        connection.dismiss();
    });
    game.signIn("traveller");
    game.tap("btnEnter");
    EXPECT_TRUE(game.isTold("登录出错：你已经登录 昆仑仙境。点击确定登录服务器"));
    game.server.webRequests.clear();
    game.press(Key::Enter);  // not for the server list behind the dialog
    game.wait(1);
    EXPECT_THAT(game.server.receivedForms(kServerPage), IsEmpty());
    game.tap("btn_cancel");
    EXPECT_TRUE(game.sees("editAccount"));
}

TEST(LoginFlow, TheUpdateNoticeShowsOnceAVersion) {
    OnlineGame game({.draw = true});
    settings().g_UpdateNoticeUrl = game.server.url("/news.txt");
    answerWith(game.server, "news.txt", "新服开放\r\n\r\n一、昆仑仙境现已开启。");
    game.signIn("traveller");
    ASSERT_TRUE(game.isTold("新服开放"));
    game.shot("login/notice");
    game.tap("btnOk");
    game.tap("btnBack");
    game.signIn("traveller");
    // The news is still on the server, yet a second sign-in must not show it again.
    EXPECT_FALSE(game.isTold("新服开放", 1));
}

TEST(LoginFlow, APhoneWithLittleMemoryIsWarnedOnce) {
    Game game({.start = Game::Start::Login, .prepare = [] {
                   applySettings(json(R"({"platform": "Android", "bridgeAnswers":
                       {"AppActivity.getDeviceMemoryInfo": {"totalMemory": 1048576000}}})"));
               }});
    // The size is given in bytes: 1048576000 / 1048576 = 1000, hence "1000M".
    EXPECT_TRUE(game.isTold("你的设备内存为1000M，可能无法长时间进行游戏"));
    game.wait(15);
    initOld();
    EXPECT_FALSE(game.isTold("你的设备内存", 3));
}

// Plays nothing: it keeps the path for the test to compare, and reports Stopped at once when it is
// stopped.
struct FakePlayer final : VideoPlayer {
    void setFullScreen(bool) override {}
    void play(const std::string& path) override { file = path; }
    void stop() override { events(Event::Stopped); }
    bool isPlaying() const override { return true; }
    std::string file;
};

TEST(StartMovie, LeadsToTheLoginOnceHoweverItEnds) {
    // Being weak, this does not keep the player alive, so it turns empty once the game lets go of
    // the player.
    Weak<FakePlayer> player;
    Game game({.start = Game::Start::Login, .prepare = [&] {
                   Files::write(Files::createDownloadDir() + "/mov/mov1.mp4", "a film");
                   VideoPlayer::factory = [&] {
                       const auto made = make<FakePlayer>();
                       player = made;
                       return made;
                   };
               }});
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"over", [&] { player->events(VideoPlayer::Event::Completed); }},
        {"broken", [&] { player->events(VideoPlayer::Event::Failed); }},
        {"skipped",
         [&] {
             game.touch({40, 40});
         }},
        {"back from the background", [] { KMGameInterface::getInstance().raiseCallback("nativeOnResume"); }},
        {"too long", [&] { game.wait(60); }},
    };
    // The game's start shows the film for the first round, and login_showMovie at the end of a
    // round shows it for the next. The windows are closed before that, or the login from the last
    // round would still be seen.
    for (const auto& [name, end] : ways) {
        game.wait(1);
        ASSERT_TRUE(player) << name;
        EXPECT_THAT(player->file, EndsWith("mov1.mp4"));
        EXPECT_FALSE(game.sees("btn_login")) << name;
        player->events(VideoPlayer::Event::Playing);
        end();
        game.wait(0.3);
        EXPECT_FALSE(player) << name;
        EXPECT_TRUE(game.sees("btn_login")) << name;
        BasePage::CloseAll();
        login_showMovie();
    }
}

}  // namespace
}  // namespace vuro
