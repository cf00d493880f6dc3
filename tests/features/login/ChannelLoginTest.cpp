/*
 * Drives the login through a platform SDK, with a recording bridge in the SDK's place. A test
 * raises callbacks as the SDK would, lets the game run, and then checks the windows, the commands
 * sent to the bridge and the forms that reached the login page. The bridge, the settings and the
 * login state are shared by the whole program, so commands are taken away between steps and
 * settings are made before or between the callbacks they affect.
 */
#include "base/Log.h"
#include "core/Settings.h"
#include "core/func/UserSettings.h"
#include "core/platform/GameBaseInterface.h"
#include "core/platform/JavaGameInterface.h"
#include "engine/io/Digest.h"
#include "engine/platform/KMGameInterface.h"
#include "features/login/Road.h"
#include "features/login/login_deal.h"

namespace vuro {
namespace {

using namespace testing;

constexpr char kKey[] = "0123456789abcdef";
constexpr char kToken[] = "token-of-the-store";
constexpr char kChannelPage[] = "login_channel.php";
constexpr char kFusion[] = "9999", kApple[] = "1", kPublisher[] = "1002";

KMGameInterface& bridge() { return KMGameInterface::getInstance(); }

// Empties the record as well, so an expectation sees just the commands sent since the last call.
std::vector<std::string> takeCommands() {
    std::vector<std::string> texts;
    for (const auto& command : bridge().recorded()) texts.push_back(command.text());
    bridge().clearRecorded();
    return texts;
}

// At its first window, which is the user agreement.
struct ChannelGame : OnlineGame {
    // Client and server get the same key, since replies are accepted by their signature. The
    // bridge answers with a token and an account until a test replaces these answers.
    explicit ChannelGame(const char* channel, bool draw = false)
        : OnlineGame({.start = Start::Login, .draw = draw, .prepare = [channel] {
                          settings().g_GameOtherLogin = true;
                          settings().g_OtherLoginChannel = channel;
                          settings().g_LoginValidityKey = kKey;
                          settings().bridgeAnswers = Value::table({{"getSid", kToken}, {"getAccount", "u7"}});
                      }}) {
        server.options.loginValidityKey = kKey;
    }

    void raise(std::string callback) {
        bridge().raiseCallback(std::move(callback));
        wait(0.4);
    }
};

TEST(UserAgreement, ComesBeforeTheLoginUntilItIsAccepted) {
    ChannelGame game(kApple, true);
    // A stored "yes" does not count as acceptance: the agreement must still show after initOld.
    // After btnAccept the same call must no longer bring it up.
    setUserString("gamelicenseset", "yes");
    initOld();
    EXPECT_TRUE(game.seesText("欢迎"));
    game.shot("login/agreement");
    game.tap("btnAccept");
    EXPECT_TRUE(game.sees("btnSdkLogin"));
    initOld();
    EXPECT_FALSE(game.sees("btnAccept"));
}

TEST(UserAgreement, RejectingItQuits) {
    ChannelGame game(kApple);
    game.tap("btnReject");
    EXPECT_TRUE(game.waitUntil(Director::isQuitting, 1));
    EXPECT_THAT(takeCommands(), Contains("exitSDK"));
    EXPECT_EQ(getUserString("gamelicenseset"), "");
}

TEST(ChannelLogin, TheSdksTokenSignsInAndItsLogoutLeadsBack) {
    ChannelGame game(kFusion);
    game.tap("btnAccept");
    EXPECT_THAT(takeCommands(), IsSupersetOf({"initSDK,true,2,true,true,,", "showLogin"}));
    // Before the SDK has reported a login there is nothing to log out of, so the call must return
    // empty text and send no command.
    EXPECT_EQ(JavaGameInterface::callJavaGameInterface("logout"), "");
    EXPECT_THAT(takeCommands(), IsEmpty());

    game.raise("nativeLoginResultCallback,0,");
    ASSERT_TRUE(game.waitFor("btnEnter"));
    game.wait(1);
    EXPECT_THAT(takeCommands(),
                IsSupersetOf({"getAnnouncementInfo,,", "setAccount,u7", "showFloatButton,true,0.0f,50.0f",
                              "antiAddictionQuery,token-of-the-store,u7"}));
    EXPECT_THAT(Log::collected(),
                AllOf(HasSubstr("OtherLogin attempt 1"), Not(HasSubstr(kToken)), Not(HasSubstr(kKey))));

    game.raise("nativeLogoutCallback,3");
    EXPECT_TRUE(game.sees("btnSdkLogin"));
    // A logout shows the game's own login button again but must not open the SDK's login unasked.
    EXPECT_THAT(takeCommands(), Not(Contains("showLogin")));

    // The first callback is raised without a wait, so two requests to switch arrive together and
    // must lead to one command.
    bridge().raiseCallback("nativeShowSwitchLoginCallback");
    game.raise("nativeShowSwitchLoginCallback");
    EXPECT_THAT(takeCommands(), Contains("switchLogin").Times(1));

    game.raise("nativeAutoSwitchLoginCallback");
    EXPECT_TRUE(game.waitFor("btnEnter"));
}

TEST(ChannelLogin, AReplyCountsOnlyWithTheRightSignInEitherCase) {
    ChannelGame game(kApple);
    game.tap("btnAccept");
    // With both addresses alike, a retry reaches the same page whichever address it uses.
    settings().g_LoginPhp_Backup = settings().g_LoginPhp;
    // The signature covers the user id, the channel and the key in this order, so here "u5" and
    // then the key. It is sent in upper case to show that case does not matter.
    const auto replySignedWith = [](std::string key) {
        std::string sign = Digest::md5(
            "u"
            "5" +
            key);
        std::ranges::transform(sign, sign.begin(), ::toupper);
        return toJson(json(R"({"code": 1, "userid": "u", "channel": "5", "data": {}})").set("sign", sign));
    };
    // Starts at 1 so that the 0 expected at the end proves that the login has set it.
    login_deal::g_PayOpen = 1;
    answerWith(game.server, kChannelPage, replySignedWith("another key"));
    game.raise("nativeLoginResultCallback,1");
    EXPECT_THAT(game.server.receivedForms(kChannelPage), SizeIs(1));
    EXPECT_FALSE(game.sees("btnEnter"));

    answerWith(game.server, kChannelPage, replySignedWith(kKey));
    // No new callback is raised: the retry after the wrongly signed reply must fetch this one by
    // itself.
    EXPECT_TRUE(game.waitFor("btnEnter", 3));
    EXPECT_EQ(settings().g_GameChannel, "5");
    EXPECT_EQ(login_deal::g_PayOpen, 0);
}

TEST(ChannelLogin, EachFamilyReadsTheResultCodesItsOwnWay) {
    // The same code differs by channel: 3 is a failed initialisation for kApple but missing user
    // information for kFusion. A null notice is not checked, while a null command means that no
    // command may be sent.
    const struct {
        const char *channel, *result, *notice, *command;
    } cases[] = {
        {kPublisher, "20004,密码过期", "登录失败：密码过期", "showLogin,false,"},
        {kPublisher, "20005", "登录初始化失败，请稍后重试。", "initSDK,"},
        {kApple, "2", "登录失败，请稍后重试。", nullptr},
        {kApple, "3", "初始化失败，请稍后重试。", nullptr},
        {kFusion, "1", "初始化失败，请退出并重新启动游戏。", nullptr},
        {kFusion, "3", "登录失败，未能获取用户信息，请重新登录游戏。", nullptr},
        {kFusion, "0,1", nullptr, nullptr},  // neither the login nor the server list is shown
        {"106", "0", nullptr, nullptr},
    };
    ChannelGame game(kFusion);
    for (const auto& [channel, result, notice, command] : cases) {
        SCOPED_TRACE(valueToString(channel, " ", result));
        settings().g_OtherLoginChannel = channel;
        takeCommands();
        game.raise(valueToString("nativeLoginResultCallback,", result));
        EXPECT_TRUE(!notice || game.isTold(notice));
        // Conditional builds both matchers whichever one applies, so Contains needs a text even
        // when command is null.
        EXPECT_THAT(takeCommands(), Conditional(command != nullptr, Contains(command ? command : ""), IsEmpty()));
    }
    EXPECT_THAT(game.server.receivedForms(kChannelPage), IsEmpty());
}

TEST(ChannelLogin, AnSdkThatNeverNamesItsAccountFailsAfterAMinute) {
    ChannelGame game(kApple);
    game.tap("btnAccept");
    bridge().setAnswers(Value::table({{"getSid", kToken}}));
    game.raise("nativeLoginResultCallback,0");
    // The two waits enclose the minute: no failure for 57 seconds, then one within the next 4.
    EXPECT_FALSE(game.isTold("登录失败", 57));
    EXPECT_TRUE(game.isTold("登录失败", 4));
    EXPECT_THAT(takeCommands(), Contains("showLogin,false,"));
}

TEST(ChannelLogin, AFailedInitialisationReplacesTheSdksScreenAndIsTriedAgain) {
    ChannelGame game(kApple);
    JavaGameInterface::initLoginSDKCode = 7;
    game.tap("btnAccept");
    EXPECT_TRUE(game.isTold("初始化登录模块失败，错误号：7"));
    game.wait(16);
    // Nothing was taken since the start, so this covers the whole run: showLogin may not have been
    // sent at any point.
    EXPECT_THAT(takeCommands(), AllOf(Contains("initSDK,"), Not(Contains("showLogin"))));
}

TEST(ChannelLogin, TheFusionSdkExitsOnlyWithCodeZero) {
    ChannelGame game(kFusion);
    game.raise("nativeExitCallback,1");
    EXPECT_FALSE(Director::isQuitting());
    // A callback without a code must quit the game, whereas code 1 must not.
    game.raise("nativeExitCallback");
    EXPECT_TRUE(Director::isQuitting());
}

TEST(NativeCallbacks, MayReadTheChannelButNoSecretAndReportTheNetwork) {
    ChannelGame game(kFusion);
    EXPECT_EQ(bridge().raiseCallback("nativeGetScriptValue,g_OtherLoginChannel"), "9999");
    EXPECT_EQ(bridge().raiseCallback("nativeGetScriptValue,g_LoginValidityKey"), "nil");

    const auto& network = GameBaseInterface::gameData;
    game.raise("networkReachability,0,wifi,2");
    EXPECT_EQ(network.networkReachability, 3);
    EXPECT_EQ(network.networkReachabilityState, "wifi");
    // This callback names no state, so the earlier "wifi" must be cleared and not linger.
    game.raise("networkReachability,1");
    EXPECT_EQ(network.networkReachability, 1);
    EXPECT_EQ(network.networkReachabilityState, std::nullopt);

    settings().g_GameOtherLogin = false;
    takeCommands();
    // The bridge still has an answer for getSid, but with g_GameOtherLogin off the call must not
    // reach it.
    EXPECT_EQ(JavaGameInterface::callJavaGameInterface("getSid"), "");
    EXPECT_THAT(takeCommands(), IsEmpty());
}

}  // namespace
}  // namespace vuro
