/*
 * Checks how the channel of a build and the platform decide which channel id, request fields,
 * switches and resource names apply, and that the log file takes lines only while it is on.
 * Settings, platform and SDK answers are global, so each test sets what it needs and the fixture
 * puts them back afterwards. The temporary folder keeps written resources and logs out of other
 * tests.
 */
#include "core/Channel.h"

#include <gmock/gmock.h>

#include "InTemporaryFolder.h"
#include "base/Log.h"
#include "core/LogFile.h"
#include "core/Settings.h"
#include "core/channelSpecInfo.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using ChannelId = GameBaseInterface::ChannelId;

class ChannelTest : public InTemporaryFolder {
protected:
    // Tests count on starting from these values: the Android one expects its first answer before
    // it has set any platform.
    void TearDown() override {
        settings() = {};
        Platform::setKind(Platform::Kind::Windows);
        KMGameInterface::getInstance().setAnswers({});
    }

    static void buildFor(const char* channel) {
        applySettings(Value::table({{"g_GameOtherLogin", true}, {"g_OtherLoginChannel", channel}}));
    }

    static void beIPhoneOf(const char* subChannel) {
        Platform::setKind(Platform::Kind::IPhone);
        // An answer is keyed by the name of the call, followed by a comma and the argument if
        // there is one.
        KMGameInterface::getInstance().setAnswers(
            Value::table({{"getRHConfig,Tazmir_SubChannelID", subChannel}, {"getRHConfig,Tazmir_ChannelID", "7"}}));
    }

    static std::vector<int> switchedKinds() {
        std::vector<int> kinds{1, 2, 3, 4, 5};
        // What is erased are the kinds for which the function says no, so the kinds that are
        // switched remain, in ascending order.
        std::erase_if(kinds, std::not_fn(isHideHeroIconChannel));
        return kinds;
    }
};

TEST_F(ChannelTest, FamiliesNeedAChannelBuild) {
    EXPECT_FALSE(isOtherLogin(g_OtherLogin_trunk));
    // The cases include both sides of an edge: 99 belongs to the Apple family and 100 does not.
    // Text that is no number, such as x, is still a channel but never Apple.
    for (const auto& [channel, apple] : {std::pair{"1", true},
                                         {"99", true},
                                         {"100", false},
                                         {"5000", false},
                                         {"5050", true},
                                         {"9990", true},
                                         {"9999", false},
                                         {"x", false}}) {
        buildFor(channel);
        EXPECT_TRUE(isOtherLogin(channel));
        EXPECT_EQ(isOtherLogin(g_OtherLogin_Apple), apple) << channel;
    }
}

TEST_F(ChannelTest, TheAndroidFusionBuildAsksItsSdkOnAndroidOnly) {
    buildFor(g_OtherLogin_fusionAndroid);
    KMGameInterface::getInstance().setAnswers(Value::table({{"getCurrChannel", "176"}, {"getCurrChannelSub", "2"}}));
    // The SDK has answers ready, but off Android they are not used and the build's own id stands,
    // with an empty sub-channel.
    EXPECT_EQ(GameBaseInterface::getChannelId(), (ChannelId{"99998", ""}));
    Platform::setKind(Platform::Kind::Android);
    EXPECT_EQ(GameBaseInterface::getChannelId(), (ChannelId{"176", "2"}));
    EXPECT_TRUE(JavaGameInterface::isNoSwitchAccount());
}

TEST_F(ChannelTest, TheIosFusionBuildFollowsItsSubChannel) {
    beIPhoneOf("10000");
    Value request = Value::table({{"channel", "own"}});
    // The sub-channel alone switches nothing; the build must name a channel too. Kind 5 then holds
    // for both builds below, kind 1 only for the iOS fusion build.
    EXPECT_THAT(switchedKinds(), ElementsAre());
    buildFor(g_OtherLogin_Vivo);
    EXPECT_THAT(switchedKinds(), ElementsAre(5));
    JavaGameInterface::iosRHAddParams(request);
    // Only the iOS fusion build rewrites the request; any other keeps the caller's channel.
    EXPECT_EQ(request["channel"], "own");

    buildFor(g_OtherLogin_fusionIos);
    EXPECT_THAT(switchedKinds(), ElementsAre(1, 5));
    JavaGameInterface::iosRHAddParams(request);
    EXPECT_EQ(request["channel"], "7");
    EXPECT_EQ(request["subChannel"], "10000");
}

TEST_F(ChannelTest, RenamedResourcesAreFoundUnderTheirUsualNames) {
    addResource("config/reskey.csv", "9,abc,xyz\n3,abc,xyz\n1,abcd,pic\n4,../,j\n");
    // Each file contains its own name, so what is read tells which file was found.
    for (const char* name : {"x/abca.txt", "x/a.pic", "x/abaa.abp", "x/plain.png", "a.j"}) addResource(name, name);
    loadChannelSpecInfo();
    EXPECT_EQ(Files::read("x/a.txt"), "x/abca.txt");
    EXPECT_EQ(Files::read("res/x/a.png"), "x/a.pic");
    // A file that exists only under its usual name is still found.
    EXPECT_EQ(Files::read("x/plain.png"), "x/plain.png");
    // The file a.j lies one folder up, and the ../ in the key file does not make it an answer for
    // x/a.json.
    EXPECT_EQ(Files::read("x/a.json"), std::nullopt);

    beIPhoneOf("10090014");
    // The names are worked out on loading, so a changed sub-channel needs a new load. Then x/a.png
    // leads to another file, although x/a.pic is still there.
    loadChannelSpecInfo();
    EXPECT_EQ(Files::read("x/a.png"), "x/abaa.abp");
}

using LogFileTest = InTemporaryFolder;

TEST_F(LogFileTest, HoldsTheLinesOfTheTimeThatItIsOn) {
    setFileLog(true);
    cclog("kept");
    setFileLog(false);
    cclog("dropped");
    // EndsWith proves both halves: the first line was written, and nothing followed it.
    EXPECT_THAT(Files::read(logFilePath()).value(), testing::EndsWith("]:kept\n"));
}

}  // namespace
}  // namespace vuro
