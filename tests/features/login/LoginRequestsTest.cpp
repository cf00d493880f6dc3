/*
 * Tests the web requests behind the login: how they are repeated, when they are given up, and what
 * is taken from their replies. The pages of the test server are made to fail or to answer in
 * chosen ways, and the times and numbers of the requests it receives are compared. The results are
 * partly kept in login_deal, so values such as g_PayOpen are set before a request to see whether
 * it changes them.
 */
#include "core/Settings.h"
#include "features/login/Road.h"
#include "features/login/login_deal.h"
#include "features/login/server_global.h"

namespace vuro {
namespace {

using namespace testing;

TEST(LoginRequests, SixAttemptsAlternateBetweenTheAddressesBeforeThePlayerIsTold) {
    OnlineGame game({.start = Game::Start::Login});
    settings().g_LoginPhp = game.server.url("/a/");
    settings().g_LoginPhp_Backup = game.server.url("/b/");
    // Unusable replies of several sorts: an empty object, a page of HTML, bytes that are not
    // UTF-8, good JSON with status 500, a bare number and an empty body. They must all count as
    // failures.
    const server::WebReply failures[] = {{"{}"}, {"<html>"}, {"\xff\xfe"}, {R"({"code": 1})", 500}, {"7"}, {""}};
    std::string hosts;
    std::vector<double> times;
    game.server.replacePage(kAccountPage, [&](const server::WebRequest& request) {
        // The paths begin with /a/ or /b/, so this character tells which address was asked.
        hosts += request.path[1];
        times.push_back(Clock::monotonic());
        return failures[(times.size() - 1) % std::size(failures)];
    });
    game.type("editAccount", "traveller");
    game.type("editPassword", "secret");
    game.tap("btn_login");
    game.tap("btn_login");  // has no effect while the window waits

    ASSERT_TRUE(game.isTold("登录失败，请稍后重试。", 40));
    EXPECT_EQ(hosts, "ababab");
    times.push_back(Clock::monotonic());
    // The last time is that of the message, so the pause after the sixth failure counts too.
    // Together the pauses are 2 + 5 * 5 = 27 seconds, well within the 40 allowed above.
    for (size_t i = 1; i < times.size(); ++i) EXPECT_NEAR(times[i] - times[i - 1], i == 1 ? 2 : 5, 0.4) << i;
    EXPECT_FALSE(game.seesText("登录中"));
    game.tap("btn_login");
    game.frames(3);
    EXPECT_EQ(hosts.size(), 7);
}

TEST(LoginRequests, RequestsThatFailSideBySideEachKeepTheirRetries) {
    OnlineGame game;
    server_global.serverUrl = server_global.serverUrlBak = game.server.url(kServerPage);
    settings().g_LoginPhp_Backup = settings().g_LoginPhp;
    const auto pages = {kAccountPage, kServerPage, kCreatePage};
    for (const char* page : pages) answerWith(game.server, page, "");
    std::vector<Value> replies;
    const auto keep = [&](const Value& reply) { replies.push_back(reply); };
    // The three requests are under way together and all fail at first. If they shared one retry, a
    // later request would displace an earlier one and fewer than three replies would come.
    login_deal::Login_server(101, "traveller", keep);
    login_deal::Login("traveller", "secret", keep);
    login_deal::create("程远山", 1, 0, 1, keep);
    game.wait(1);
    for (const char* page : pages) answerWith(game.server, page, R"({"code": 0, "msg": "a\/b"})");
    game.wait(12);

    ASSERT_THAT(replies, SizeIs(3));
    EXPECT_EQ(replies[0]["msg"].toText(), "a/b");
    for (const char* page : pages) EXPECT_THAT(game.server.receivedForms(page), SizeIs(2)) << page;
}

TEST(LoginRequests, NothingComesOfARequestOnceThePlayerHasGoneBack) {
    OnlineGame game;
    game.signIn("traveller");
    bool answered = false;
    login_deal::Login_server(101, "traveller", [&](const Value&) { answered = true; });
    answerWith(game.server, kCreatePage, "");
    login_deal::create("程远山", 1, 0, 1, {});
    setLoginWin();
    // Six failed attempts take about 27 seconds, so 35 would be enough for the message to appear
    // if the retries went on.
    EXPECT_FALSE(game.isTold("失败", 35));
    EXPECT_FALSE(answered);
    // The first request may or may not have reached the server before the player went back, but a
    // repeat must not.
    EXPECT_THAT(game.server.receivedForms(kCreatePage), SizeIs(Le(1)));
}

TEST(LoginRequests, TheServerLoginPrefersTheDomainAndKeepsThePayState) {
    OnlineGame game;
    game.signIn("traveller");
    login_deal::g_PayOpen = 1;
    answerWith(game.server, kServerPage,
               R"({"code": 1, "serverip": "10.0.0.1", "serverdomain": "s1.example", "create_time": 77})");
    Value reply;
    login_deal::Login_server(
        102, "traveller", [&](const Value& given) { reply = given; }, true);
    game.frames(3);
    EXPECT_EQ(reply["serverip"].toText(), "s1.example");
    EXPECT_EQ(login_deal::create_time, "77");
    // A login through a channel sets this to 0, while a login to a server must leave it alone.
    EXPECT_EQ(login_deal::g_PayOpen, 1);
    const Value form = game.server.receivedForms(kServerPage).at(0);
    EXPECT_EQ(valueToString(form["zoneid"], " ", form["serverid"], " ", form["reconnect"], " ", form["channel"]),
              "1 102 1 99998");
}

TEST(LoginRequests, OnlyUnregisteredAccountsMadeAfterTheCutOffMustRegisterToPay) {
    // The account must register if shiming is 0 and shiming_time lies before shiming_create.
    // 1600000000 falls in September 2020, so a cut-off in January 2020 gives true and one in 2021
    // false. Both date texts and numbers are read; a malformed date or a missing field gives
    // false.
    const std::pair<const char*, bool> cases[] = {
        {R"({"shiming": 0, "shiming_time": "2020-01-01 00:00:00", "shiming_create": 1600000000})", true},
        {R"({"shiming": 0, "shiming_time": 1500000000, "shiming_create": "1600000000"})", true},
        {R"({"shiming": 0, "shiming_time": "2021-01-01 00:00:00", "shiming_create": 1600000000})", false},
        {R"({"shiming": 0, "shiming_time": "2020-01-01 00:00:0", "shiming_create": 1600000000})", false},
        {R"({"shiming": 0, "shiming_time": "2020-01-01 00:00:00"})", false},
        {R"({"shiming_time": 1500000000, "shiming_create": 1600000000})", false},
    };
    for (const auto& [reply, mustRegister] : cases) {
        login_deal::convertShiming(json(reply));
        EXPECT_EQ(login_deal::shiming_pay, mustRegister) << reply;
    }
}

TEST(LoginRequests, AnAccountNameMayBeginWithItsChannel) {
    // The name is split at its first underscore, so later ones stay in the account. Without a
    // channel before it the whole name is kept and the channel is "0".
    EXPECT_THAT(login_deal::getUserChannel("106_a_b"), Pair("106", "a_b"));
    EXPECT_THAT(login_deal::getUserChannel("106_"), Pair("106", ""));
    EXPECT_THAT(login_deal::getUserChannel("_a"), Pair("0", "_a"));
    EXPECT_THAT(login_deal::getUserChannel("a"), Pair("0", "a"));
}

}  // namespace
}  // namespace vuro
