/*
 * Checks the records the game posts about install, load, role and login, as a loopback web server
 * hears them. Each test sets up the device's answers and the player, calls a log function and
 * reads back the form fields of the last request. The wall clock starts at 5000, which makes the
 * times in the records exact. What has already been posted is remembered until reset.
 */
#include "network/http/JournalHttp.h"

#include <atomic>

#include "base/Clock.h"
#include "base/Text.h"
#include "engine/io/Digest.h"
#include "support/DeviceSandbox.h"
#include "support/Loopback.h"

namespace vuro {
namespace {

using namespace JournalHttp;
using testing::Contains, testing::IsSupersetOf;

struct JournalTest : DeviceSandbox {
    JournalTest() {
        settings().g_PushLog = server.url();
        Clock::setWall(5000);
        reset();
    }

    // As "name=value".
    std::vector<std::string> lastForm() {
        settle();
        // The body follows the blank line. Fields are split before they are decoded, so an "&"
        // inside a value such as a&b=小 doesn't cut it.
        std::vector<std::string> fields = split(split(server.heard().back(), "\r\n\r\n").back(), "&");
        for (std::string& field : fields) field = Digest::percentDecode(field);
        return fields;
    }

    // Declared before the server, whose replies read it; atomic, as it is changed while the server
    // runs.
    std::atomic<int> status = 200;
    loopback::Server server = loopback::web([this](auto&) { return loopback::httpReply("{}", status); });
};

TEST_F(JournalTest, TheInstallIsPostedUntilAGoodReplyHasCome) {
    runOn("Android", R"({"AppActivity.getFirstInstallTime": "1700000000001"})");
    // The 503 leaves the install open and the first 200 settles it, so the third call posts
    // nothing. The device gives milliseconds: 1700000000001 is rounded up to 1700000001 s.
    for (const int answer : {503, 200, 200}) {
        status = answer;
        anZhuangLog();
        settle();
    }
    EXPECT_EQ(server.heard().size(), 2u);
    EXPECT_THAT(lastForm(),
                IsSupersetOf({"operation=Install", "install_time=1700000001", "group_id=2", "os_name=android"}));
}

TEST_F(JournalTest, TheLoadIsPostedOnceALogin) {
    jiHuoLog();
    EXPECT_THAT(lastForm(), Contains("active_time=5000"));
    MyInfo.username = "ann";
    // The second map posts nothing. No time passes during the load, yet it is reported as 1 s.
    for (int map = 0; map < 2; ++map) {
        beginEnterGameLoad();
        finishEnterGameLoad(LoadPoster::EnterMap);
    }
    EXPECT_THAT(lastForm(),
                IsSupersetOf({"operation=Load", "account_id=ann", "load_time_long=1", "activate_game_time=5000"}));
    // Forgets that the load was posted, so the third request can come.
    reset();
    beginEnterGameLoad();
    Clock::advance(4);
    finishEnterGameLoad(LoadPoster::LoadingLayer);
    EXPECT_THAT(lastForm(), IsSupersetOf({"load_time_long=4", "reach_game_time=5004"}));
    EXPECT_EQ(server.heard().size(), 3u);
}

TEST_F(JournalTest, RecordsCarryDeviceChannelAndRole) {
    settings().g_GameChannel = "";
    EXPECT_EQ(buildPhoneInfo()["app_channel"].toText(), "99998");
    EXPECT_FALSE(buildPhoneInfo().has("os_name"));

    buildFor("9999");
    runOn("Android", R"({"getCurrChannel": "12", "getCurrChannelSub": "34",
        "AppActivity.getPhoneInfo": {"device_model": "M", "cpucores": 8, "imsi": "460"}})");
    // The role id is 2^53 + 1, which a double can't hold.
    MyInfo = {.username = "ann", .charid = 9007199254740993, .clientip = "10.0.0.1", .nickname = "a&b=小"};
    // The caller's curChannel wins over the channel the device reports.
    chuangJianRoleLog(Value::table({{"server", 3}, {"curChannel", "own"}}));
    EXPECT_THAT(lastForm(),
                IsSupersetOf({"operation=CreateRole", "server=3", "role_id=9007199254740993", "role_name=a&b=小",
                              "device_model=#M##8#", "isp=460", "ip=10.0.0.1", "app_channel=34", "game_channel=99998",
                              "channel_parent=9999", "curChannel=own", "subChannel=34"}));

    buildFor("9990");
    // This device names no channel, so the default 99998 is used. A field it doesn't know, such as
    // device_width, is still sent, but empty.
    runOn("iPhone", R"({"getPhoneInfo": {"osver": "Phone9", "osversion": "12", "uuid": "12345678"}})");
    completeLoginLog();
    EXPECT_THAT(lastForm(),
                IsSupersetOf({"operation=LoginUI", "reach_login_time=5000", "group_id=1", "device_model=Phone9",
                              "os_ver=12", "udid=12345678", "device_width=", "app_channel=99998"}));
}

}  // namespace
}  // namespace vuro
