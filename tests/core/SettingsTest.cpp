/*
 * Applies tables of values to the shared settings and checks what is taken, what is complained
 * about and which addresses are derived from the host. Values that don't fit are named in the
 * returned complaints while the others still take effect. settings() is shared between tests, so
 * the fixture resets it after each one.
 */
#include "core/Settings.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "base/Log.h"

namespace vuro {
namespace {

using testing::HasSubstr;

class SettingsTest : public testing::Test {
    void TearDown() override { settings() = {}; }
};

TEST_F(SettingsTest, AppliesWhatFitsAndNamesTheRest) {
    // g_TalkingDataCPA is refused as a whole for its member x, so its valid "open" isn't taken
    // either. g_OtherLoginChannel sets g_GameChannel, while the g_GiftChannel given here keeps its
    // "7".
    const auto complaints = applySettings(*parseJson(R"({"g_IsRegi": 3, "g_Nothing": 1, "g_DisplayStats": "yes",
        "g_tester_local_mappx": 1.5, "g_TalkingDataGA": {"open": true}, "g_TalkingDataCPA": {"open": true, "x": 1},
        "g_GiftChannel": "7", "g_OtherLoginChannel": "106"})"));
    EXPECT_THAT(complaints, testing::ElementsAre(HasSubstr("g_Nothing"), HasSubstr("g_DisplayStats"),
                                                 HasSubstr("mappx"), HasSubstr("g_TalkingDataCPA")));
    EXPECT_EQ(settings().g_IsRegi, 3);
    EXPECT_FALSE(settings().g_DisplayStats);
    EXPECT_TRUE(settings().g_TalkingDataGA.open);
    EXPECT_FALSE(settings().g_TalkingDataCPA.open);
    EXPECT_EQ(settings().g_GameChannel, "106");
    EXPECT_EQ(settings().g_GiftChannel, "7");
    EXPECT_EQ(applySettings(Value::list({1})).size(), 1u);
}

TEST_F(SettingsTest, AddressesFollowTheirHostUnlessGiven) {
    // The slash that ends the host isn't doubled, and b.test further down gets the one it lacks.
    // An address given in the table wins over the derived one, even when it is empty.
    EXPECT_THAT(applySettings(*parseJson(R"({"g_SoundGet": "", "webHost": "https://a.test/"})")), testing::IsEmpty());
    EXPECT_EQ(settings().g_LoginPhp, "https://a.test/LoginPHP/game/module/");
    EXPECT_EQ(settings().g_PushLog, "https://a.test/GameLogPHP/index.php/main/push_log");
    EXPECT_EQ(settings().g_SoundGet, "");
    EXPECT_EQ(settings().g_LoginPhp_Backup, "");

    // Emptying the host also empties the addresses derived from it earlier.
    applySettings(*parseJson(R"({"webHost": "", "backupWebHost": "https://b.test"})"));
    EXPECT_EQ(settings().g_LoginPhp, "");
    EXPECT_EQ(settings().g_LoginPhp_Backup, "https://b.test/LoginPHP/game/module/");
}

TEST_F(SettingsTest, KeysAndPasswordsAreMaskedInTheLog) {
    // Applying the password also makes the log mask it in unrelated text.
    applySettings(Value::table({{"mailPassword", "open-sesame"}}));
    EXPECT_THAT(Log::masked("sent open-sesame"), testing::Not(HasSubstr("sesame")));
}

}  // namespace
}  // namespace vuro
