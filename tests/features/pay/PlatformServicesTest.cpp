/*
 * Checks the services a device offers around the game: its speed class, push tokens and sharing.
 * The device is imitated through settings and prepared answers of the bridge, and the calls sent
 * to the native side are compared word for word. Answers come back through raised callbacks, and
 * some of them are checked on the screen as well.
 */
#include "base/Json.h"
#include "base/Log.h"
#include "core/platform/Device.h"
#include "core/platform/JavaXinGePush.h"
#include "core/platform/ShareSDKInterface.h"
#include "engine/platform/KMPushNotification.h"
#include "features/pay/Buyer.h"
#include "model/device/KMDeviceInfo.h"

namespace vuro {
namespace {

using namespace testing;

// The settings have to be in place before setUpDevice(), which comes last for that reason. A test
// that shares calls initSDK() after this.
void runOn(std::string platform, Value answers = {}) {
    settings().platform = std::move(platform);
    settings().bridgeAnswers = std::move(answers);
    setUpDevice();
}

TEST(DeviceClass, FollowsTheModelOrTheProcessor) {
    // The last three names are malformed: without both a number before the comma and one after it
    // the class falls back to 1, as it does for the unknown Watch. "iPad6,11" has a second number
    // of two digits.
    const std::pair<const char*, int> models[] = {
        {"iPhone8,1", 1}, {"iPhone9,3", 3}, {"iPhone10,3", 4}, {"iPad2,1", 1},   {"iPad6,11", 2},
        {"iPad7,5", 3},   {"Watch9,1", 1},  {"iPhone10", 1},   {"iPhone10,", 1}, {",3", 1}};
    for (const auto& [model, speed] : models) {
        runOn("iPhone", Value::table({{"getPhoneInfo", Value::table({{"osver", model}})}}));
        EXPECT_EQ(KMDeviceInfo::checkDeviceSpeed(), speed) << model;
    }
    runOn("Android", Value::table({{"AppActivity.getCpuInfo", "processor: 0\nHardware : SDM845\n"}}));
    EXPECT_EQ(KMDeviceInfo::checkDeviceSpeed(), 4);
    runOn("Windows");
    EXPECT_EQ(KMDeviceInfo::checkDeviceSpeed(), 2);
}

TEST(DeviceClass, TheBenchmarkLeavesOutOutliersAndStopsAfterASecond) {
    // Static, so that the two lambdas handed to testMultiTime() can use them without a capture.
    // Since now is not set back between the measurements, only differences of time may count.
    static double now;
    static std::deque<double> runs;
    const auto measure = [](std::deque<double> durations) {
        runs = std::move(durations);
        return KMDeviceInfo::testMultiTime([] { return now; }, [] { now += runs.at(0), runs.pop_front(); });
    };
    // The first four runs take 0.61 s, the fifth passes one second and ends the series. Without
    // 0.01 and 0.9 the rest averages 0.2, which is scaled by 50. In the next line the third run
    // ends it at 1.2 s and 0.4 remains.
    EXPECT_NEAR(measure({0.01, 0.3, 0.1, 0.2, 0.9}), 0.2 * 50, 1e-6);
    EXPECT_NEAR(measure({0.3, 0.4, 0.5}), 0.4 * 50, 1e-6);
    // With runs that take no time the second is never reached, so a limit on their number has to
    // end the series. A 51st run would make runs.at(0) throw.
    EXPECT_EQ(measure(std::deque<double>(50, 0)), 0);
}

TEST(Push, AndroidBindsAndKeepsTheTokenOutOfSight) {
    // The switches are set in prepare, ahead of the game's start, because the binding is requested
    // without any further step by the test.
    Game game({.start = Game::Start::Login, .prepare = [] {
                   settings().platform = "Android";
                   settings().g_bXinGePushOpen = settings().g_bXinGePushMsg = true;
               }});
    game.wait(0.3);
    EXPECT_THAT(Buyer::sent("KMXinGePushRecv"), ElementsAre(ElementsAre("initBindMobile")));
    // The first number is the result: 1 leaves the token empty, 0 stores it. The message on the
    // screen shows no more than its first three characters.
    Buyer::bridge().raiseCallback("XinGePush,onRegisterResult,1,refused");
    EXPECT_EQ(JavaXinGePush::pushToken, "");
    Buyer::bridge().raiseCallback("XinGePush,onRegisterResult,0,0123456789ab");
    EXPECT_EQ(JavaXinGePush::pushToken, "0123456789ab");
    EXPECT_EQ(game.textOf("testMessage"), "信鸽推送初始化成功，推送ID:012***");
}

TEST(Push, TheAppleTokenIsPostedElevenTimesAtMost) {
    OnlineGame game({.prepare = [] { settings().platform = "iPhone"; }});
    settings().g_GameApplePushNotifyUrl = game.server.url("/apns");
    // A reply without "res" is no confirmation, so the token is posted once and then ten times
    // more. A "res" of 0 ends it after the first post.
    for (const auto& [reply, posts] : {std::pair("{}", 11), {R"({"res": 0})", 1}}) {
        // Emptied for each reply, or the posts of the first round would be counted in the second.
        game.server.webRequests.clear();
        game.server.replacePage("apns", [body = reply](const auto&) { return server::WebReply{body}; });
        KMPushNotification::getInstance()->raise(EPushMsg_RegPush_Success, "device-token-1");
        game.wait(15);
        EXPECT_THAT(game.server.receivedForms("apns"),
                    AllOf(SizeIs(posts), Each(Value::table({{"token", "device-token-1"}}))));
    }
    EXPECT_THAT(Log::collected(), Not(HasSubstr("device-token-1")));
}

TEST(Share, SendsCheckedParametersAndAnswersOnce) {
    using namespace ShareSDKInterface;
    Game game;
    EXPECT_FALSE(isChannelSupport());
    EXPECT_FALSE(shareToWechat({}));

    runOn("Android", Value::table({{"ShareSDK", "true"}}));
    settings().m_shareUrl = "a.b";
    initSDK();
    Buyer::bridge().clearRecorded();
    std::vector<std::string> answers;
    const auto note = [&](int code, const std::string& message) { answers.push_back(valueToString(code, message)); };
    // No address is given, so the one from the settings is sent. Title, address and text go out
    // percent-encoded: the blank as %20, the dot as %2e, the comma as %2c. The shareType of 3
    // leaves as 4.
    EXPECT_TRUE(shareToWechatMoments({.title = "a b", .text = "x,y", .callback = note, .shareType = 3}));
    using Call = std::vector<std::string>;
    EXPECT_THAT(Buyer::sent("ShareSDK"),
                ElementsAre(Call{"initShareParams"}, Call{"setShareParam", "setTitle", "a%20b"},
                            Call{"setShareParam", "setImagePath", ""}, Call{"setShareParam", "setUrl", "a%2eb"},
                            Call{"setShareParam", "setText", "x%2cy"}, Call{"setShareParam", "setShareType", "4"},
                            Call{"share", "WechatMoments", "2"}));
    EXPECT_TRUE(setShareParam("setExecuteUrl", {1, true}) && setShareParam("setTags", {}));
    // Joined by ||, so one accepted call is enough to fail the test: a text where setFamily does
    // not take it, a title without a value, and an unknown name.
    EXPECT_FALSE(setShareParam("setFamily", {"yes"}) || setShareParam("setTitle", {}) || setShareParam("other", {1}));
    // Raised twice, but noted once, as the callback is used up by the first answer. The comma in
    // the message survives, and the code 2 stands in front of it.
    for (int time = 0; time < 2; ++time) Buyer::bridge().raiseCallback("nativeShareSDKScriptCallback,2,2,no,pe");
    EXPECT_THAT(answers, ElementsAre("2no,pe"));
}

TEST(Share, TheBabyIsSharedWhereTheChannelAllowsIt) {
    Buyer game(50, {.draw = true});
    game.push("S242", {});
    EXPECT_FALSE(game.sees("btnShareNow"));
    runOn("iPad", Value::table({{"ShareSDK", "true"}}));
    ShareSDKInterface::initSDK();
    game.push("S242", {});
    game.shot("pay/share");
    game.tap("btnShareNow");
    EXPECT_THAT(game.sent("ShareSDK").back(), ElementsAre("share", "Wechat", "2"));
    game.bridge().raiseCallback("nativeShareSDKScriptCallback,1,2,");
    EXPECT_TRUE(game.comesToSee("分享成功"));
}

}  // namespace
}  // namespace vuro
