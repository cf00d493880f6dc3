/*
 * Checks small client tables and the settings derived from them: notices, processor classes, the
 * photo service, chat rows and the configuration files read at run time. Most tests only look up
 * rows. The photo test writes to the shared settings and the last one fills a shared instance, so
 * both clean up after themselves.
 */
#include <gtest/gtest.h>

#include "../core/InTemporaryFolder.h"
#include "base/Json.h"
#include "config/DeviceInfoConf.h"
#include "config/GameConf.h"
#include "config/KMConfig.h"
#include "config/ServerNotesConf.h"
#include "config/rewards/BulletScreenConf.h"
#include "config/rewards/ChatQiPaoConf.h"
#include "config/rewards/FaceConf.h"
#include "core/Settings.h"

namespace vuro {
namespace {

TEST(ClientTables, AnUnknownNoticeShowsItsCode) {
    EXPECT_EQ(ServerNotesConf::noticeText(4106), "空间已满,请先整理");
    // A code without a text is shown in hexadecimal: 4111 is 4096 + 15, so 0x100f.
    EXPECT_EQ(ServerNotesConf::noticeText(4111), "errorid:0x100f");
}

TEST(ClientTables, ProcessorsAreClassedByTheHardwareLine) {
    // Only the value of a "Hardware" line counts. The same SDM845 gives 4 there and the default of
    // 2 on a "model" line, and a line without a colon also gives 2.
    for (const auto& [text, level] : {std::pair{"model : x\nHardware\t: Qualcomm SDM845\r\n", 4},
                                      {"Hardware: Kirin960", 3},
                                      {"Hardware: Exynos 7870", 2},
                                      {"model: SDM845", 2},
                                      {"Hardware", 2}}) {
        EXPECT_EQ(DeviceInfoConf::levelOfCpuInfo(text), level) << text;
    }
}

TEST(ClientTables, ThePhotoServiceFollowsTheChannel) {
    struct Case {
        bool channelBuild;
        const char *channel, *developers, *everyone, *photo, *version;
    };
    // Only a channel build on channel 100 goes straight to the public address and sets a version.
    // The others take the developers' address, then the public one if that is empty, and keep
    // their own if both are.
    for (const Case& c : {Case{true, "100", "dev", "all", "all", "1.0.0"}, Case{false, "10", "dev", "all", "dev", ""},
                          Case{true, "777", "dev", "all", "dev", ""}, Case{true, "777", "", "all", "all", ""},
                          Case{true, "10", "", "", "own", ""}}) {
        applySettings(Value::table({{"g_GameOtherLogin", c.channelBuild},
                                    {"g_OtherLoginChannel", c.channel},
                                    {"developerPhotoUrl", c.developers},
                                    {"publicPhotoUrl", c.everyone},
                                    {"g_photoServerUrl", "own"}}));
        GameConf::applyChannelChoice();
        EXPECT_EQ(settings().g_photoServerUrl, c.photo) << c.channel;
        EXPECT_EQ(settings().g_GameAppleLoginSendVersion, c.version) << c.channel;
        // The settings outlive the case, so they go back to their defaults before the next one.
        settings() = {};
    }
}

TEST(ClientTables, ChatRowsAreFoundByPositionTypeAndScene) {
    // Positions run from 1 to 104 and differ from the index of the row: position 19 holds index
    // 90.
    EXPECT_EQ(FaceConf::getDataByIdx(19)->index, 90);
    EXPECT_EQ(FaceConf::getDataByIdx(104)->index, 175);
    EXPECT_FALSE(FaceConf::getDataByIdx(0) || FaceConf::getDataByIdx(105));
    EXPECT_EQ(ChatQiPaoConf::getDataByTypeJob(10, 7)->unlockid.back(), 25008);
    EXPECT_FALSE(ChatQiPaoConf::getDataByTypeJob(3, 7));
    EXPECT_GE(BulletScreenConf::getDataListBySceneId(2082).size(), 13u);
    EXPECT_TRUE(BulletScreenConf::getDataListBySceneId(1).empty());
}

using KMConfigTest = InTemporaryFolder;

TEST_F(KMConfigTest, FilesRowsAndDecodesFragments) {
    // Column a is a fragment without braces, b joins two objects with "<>" and c is the plain text
    // "null". Column d is asked for below but absent, and must not appear in the result.
    addResource("rows.json", R"([{"id": 7, "a": "\"x\":1", "b": "{\"y\":1}<>{\"y\":2}", "c": "null"}])");
    auto& config = KMConfig::Instance();
    config.Init(addResource("list.json", R"({"config_file_list": [
        {"key": "filed", "file": "rows.json", "index": "id", "tojson": "a,b,c,d"},
        {"key": "listed", "file": "rows.json", "tojson": "a,b"}, {"key": "missing", "file": "none.json"}]})"));
    EXPECT_EQ(config.getInfo("filed")[7],
              parseJson(R"({"id":7, "a":{"x":1}, "b":[{"y":1},{"y":2}], "c":"null"})").value());
    // Without an index the rows are numbered from 1. Here the joined column b gives an empty
    // table, not the list it gives in "filed".
    EXPECT_EQ(config.getInfo("listed")[1]["b"], Value::table());
    EXPECT_TRUE(config.getInfo("missing").isNothing());
    config.destroy();
    EXPECT_TRUE(config.getInfo("filed").isNothing());
}

}  // namespace
}  // namespace vuro
