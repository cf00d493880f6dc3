/*
 * Changes settings by tapping and checks that they act at once and are found again after the
 * stored record is reread.
 */
#include "features/settings/SystemSetUp.h"

#include "core/audio/AudioMananger.h"
#include "core/func/UserSettings.h"
#include "core/state/PlayerOptions.h"
#include "support/Game.h"

namespace vuro {
namespace {

TEST(SystemSetUp, ChoicesActAtOnceAndComeBackAtTheNextStart) {
    Game game;
    const AudioMananger& audio = AudioMananger::getInstance();
    EXPECT_TRUE(audio.checkPlayMusic()) << "the start opens the sound";
    SystemSetUp::getInstance().Show();
    game.tap("checkMusic");
    game.tap("checkPets");
    game.tap("volumeSound");
    EXPECT_EQ(game.textOf("volumeSoundText"), "50");
    EXPECT_FALSE(audio.checkPlayMusic());

    // Clears the settings in memory before the record is read, so what the checks find can only
    // come from storage.
    applySetUpInfo({});
    initSetUpInfo();
    EXPECT_FALSE(audio.checkPlayMusic());
    EXPECT_EQ(audio.effectVolume(), 50);
    EXPECT_TRUE(playerOptions().g_Config_close_pet);
}

TEST(SystemSetUp, DamagedRecordGivesSoundValues) {
    // Neither 900 nor a list is a volume, so the defaults apply.
    Game game({.prepare = [] { setUserString("systemSetUpData", R"({"musicVolume":900,"sound":[]})"); }});
    EXPECT_EQ(setUpInfo(), SetUpInfo());
}

}  // namespace
}  // namespace vuro
