/*
 * Checks what can be heard while the client runs: the town's music, the click of tapped widgets
 * and a line of the sound table. The online tests enter the world, act on widgets by name and ask
 * heardOn for the file; the last needs no server and asks Audio for the state directly.
 */
#include "core/audio/AudioMananger.h"
#include "core/audio/DRAudioEngine.h"
#include "support/OnlineGame.h"
#include "ui/page/BasePage.h"

namespace vuro {
namespace {

using enum DRAudioEngine::ChannelType;

// The file that is heard on a channel of the type; empty for none.
std::string heardOn(DRAudioEngine::ChannelType type) {
    // Each playing channel overwrites the name, so of several the last one visited counts.
    std::string file;
    DRAudioEngine::forEachChannel(type, [&](const DRAudioEngine::Channel& channel) {
        if (Audio::state(channel.audioId) == Audio::State::Playing) file = channel.soundFile;
    });
    return file;
}

TEST(SoundInPlay, TheTownHasItsMusicAndButtonsClick) {
    OnlineGame game;
    game.enterWorld();
    game.wait(60);
    EXPECT_THAT(heardOn(BGMUSIC), testing::EndsWith("town.mp3"));

    game.press(Key::Escape);
    game.wait(1);
    ASSERT_EQ(heardOn(EFFECT), "");
    game.tap("btnClose");
    EXPECT_THAT(heardOn(EFFECT), testing::EndsWith("btnChick.mp3"));
}

TEST(SoundInPlay, TabsAndWhatStandsInListsClickToo) {
    OnlineGame game;
    game.enterWorld();
    const auto expectClick = [&](std::string_view widget) {
        // An earlier click must have died away first, or it would pass for the click of this
        // widget.
        ASSERT_TRUE(game.waitUntil([] { return heardOn(EFFECT).empty(); })) << widget;
        game.tap(widget);
        EXPECT_THAT(heardOn(EFFECT), testing::EndsWith("btnChick.mp3")) << widget;
    };
    expectClick("homeNoTask");
    GetPageInst("FriendsList")->Show();
    expectClick("btnMail");
    GetPageInst("TeamApplyUI")->showSample();
    expectClick("entry1__btnReject");
}

TEST(SoundInPlay, AStartedClientPlaysALineOfTheTable) {
    Game game;
    const auto line = AudioMananger::getInstance().playEffect(30001);
    game.frames(2);
    EXPECT_EQ(line.duration, 13);
    EXPECT_EQ(Audio::state(line.audioId), Audio::State::Playing);
}

}  // namespace
}  // namespace vuro
