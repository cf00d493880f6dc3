/*
 * Runs device, payment and channel queries against a pretended platform. runOn picks the platform
 * and, as JSON, the answers that native calls give by name; buildFor picks the login build. Tests
 * then check returned values or the native calls noted as comma-separated text in commands(). A
 * stored device id, the orders and the channel answer outlast a single call, so the order of steps
 * within a test matters.
 */
#include "core/platform/Analytics.h"
#include "core/platform/SendChannel.h"
#include "engine/io/Store.h"
#include "support/DeviceSandbox.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using DeviceTest = DeviceSandbox;

TEST_F(DeviceTest, EachPlatformTellsItsMemory) {
    runOn("Windows");
    EXPECT_GT(getDeviceValidMemorySize(), 1000);
    EXPECT_GT(getGameProcessMemoryInfo()["resident_size"].toNumber(), 1000);
    EXPECT_TRUE(getDeviceMemoryInfo().empty());
    // A reported size of 0 is passed over, and the free and inactive counts are added instead: 5 +
    // 6 = 11.
    runOn("iPad", R"({"getMemorySize": 0, "getMemoryInfo": {"free_count": 5, "inactive_count": 6}})");
    EXPECT_EQ(getDeviceValidMemorySize(), 11);
    EXPECT_FALSE(getGameProcessMemoryInfo().has("totalSize"));
    runOn("Android", R"({"AppActivity.getDeviceMemoryInfo": {"availMem": 7000},
        "AppActivity.getGameProcessInfo": {"memoryInfo": {"dalvikPrivateDirty": 1, "otherPrivateDirty": 2}}})");
    EXPECT_EQ(getDeviceValidMemorySize(), 7);
    EXPECT_EQ(getGameMemorySize(), 3);
    runOn("Other");
    EXPECT_EQ(getDeviceValidMemorySize(), 0);
}

TEST_F(DeviceTest, BatteryAndNetworkHaveNeutralAnswers) {
    // Each row holds the native answer, the plain result and the result with the flag. From 95 up
    // the level counts as full while 94 stays 94, and only the flagged form tells an unknown level
    // as -1.
    const std::tuple<std::string, double, double> levels[] = {
        {"-1", 100, -1}, {"95", 100, 100}, {"94", 94, 94}, {"", 90, -1}};
    for (const auto& [answer, plain, flagged] : levels) {
        runOn("iPhone", R"({"getBatteryLevel": ")" + answer + "\"}");
        EXPECT_EQ(Func::getBatterPercent(), plain) << answer;
        EXPECT_EQ(Func::getBatterPercent(true), flagged) << answer;
    }
    const char* const answers = R"({"AppActivity.getActiveNetworkType": "mobile_4g"})";
    // Windows gets the same answers as Android below but must ignore them and say "wifi". On
    // Android "mobile_4g" is cut to "mobile".
    runOn("Windows", answers);
    EXPECT_EQ(Func::getActiveNetworkType(), "wifi");
    EXPECT_FALSE(Func::getAndroidDeviceId());
    runOn("Android", answers);
    EXPECT_EQ(Func::getActiveNetworkType(), "mobile");
    EXPECT_EQ(Func::getNetworkStatus(), "wifi_2");
    EXPECT_EQ(Func::getBatterPercent(true), 90);
}

TEST_F(DeviceTest, TheFirstGoodDeviceIdStays) {
    // The stored id of 7 characters is replaced by the offered one of 8; from then on the stored
    // id wins over a new offer.
    Store::setString("curuuid", "7-bytes");
    for (const std::string offered : {"first-id", "second-id"}) {
        runOn("iPhone", R"({"getPhoneInfo": {"uuid": ")" + offered + "\"}}");
        EXPECT_EQ(Func::getAndroidPhoneInfo()["devid"].toText(), "first-id");
    }
}

TEST_F(DeviceTest, OnlyWebAddressesAreOpenedAndMissingArgumentsAreSkipped) {
    runOn("Android");
    for (const char* url : {"file:///etc/passwd", "intent://x", "https://example.org/a,b"}) Func::navigateToUrl(url);
    // The empty Value leaves no gap between the commas: "1" is followed directly by "x".
    callAndroidInterface("A", "b", {1, Value(), "x"});
    EXPECT_THAT(commands(), ElementsAre("AppActivity.navigateToUrl,https://example.org/a,b", "A.b,1,x"));
}

TEST_F(DeviceTest, APaymentIsCompletedFromItsOrder) {
    runOn("Windows");
    MyInfo = {.username = "ann", .charid = 5};
    // No order exists yet, so this payment sends nothing.
    Func::TalkingCpaPayMoney();
    Func::TalkingCpaCreateOrder(17, 30);
    Func::TalkingCpaCreateOrder("A1", 6, 1001);
    MyInfo.charid = 6;
    // Without arguments the latest order, A1, is paid under the account it was created with, so
    // ann_5 is sent although charid is now 6. A given id finds its own order, whose amount 30
    // gives way to 31. The unknown "other" falls back to the current account, ann_6, with empty
    // fields.
    Func::TalkingCpaPayMoney();
    Func::TalkingCpaPayMoney({}, "17", 31);
    Func::TalkingCpaPayMoney({}, "other");
    EXPECT_THAT(commands(),
                ElementsAre("tdonCreateOrder,ann_5,17,30,", "tdonCreateOrder,ann_5,A1,6,1001",
                            "tdonPayMoney,ann_5,A1,6,1001", "tdonPayMoney,ann_5,17,31,", "tdonPayMoney,ann_6,other,,"));
    runOn("Android");
    Func::TalkingCpaLogin("ann");
    Func::TalkingCpaPayMoney();
    buildFor(g_OtherLogin_Publisher);
    Func::TalkingCpaPayMoney();
    EXPECT_THAT(commands(), ElementsAre("AppActivity.TDonLogin,ann", "tdonPayMoney,ann_5,A1,6,1001"));
}

TEST_F(DeviceTest, FusionBuildsReportTheirSdksChannel) {
    EXPECT_EQ(getSendChannelId(true), "99998");
    buildFor(g_OtherLogin_fusionIos);
    // The answer "042" comes back without its leading zero.
    runOn("iPhone", R"({"getRHConfig,Tazmir_SubChannelID": "042"})");
    EXPECT_EQ(getSendChannelId(true), "42");
    EXPECT_EQ(getSendChannelId(), "9990");

    buildFor(g_OtherLogin_fusionAndroid);
    runOn("Android");
    EXPECT_EQ(getSendChannelId(), "0");
    runOn("Android", R"({"getCurrChannel": "224", "getCurrChannelSub": "9"})");
    EXPECT_EQ(getSendChannelId(), "0");  // asked once a run
    Value request = Value::table({{"channel_parent", "kept"}});
    // With parent "224" the request stays untouched, while "225" below adds the sub channel.
    setSendChannelInfo(request);
    EXPECT_EQ(toJson(request), R"({"channel_parent":"kept"})");
    runOn("Android", R"({"getCurrChannel": "225", "getCurrChannelSub": "9"})");
    setSendChannelInfo(request);
    EXPECT_EQ(request["subChannel"].toText(), "9");
}

}  // namespace
}  // namespace vuro
