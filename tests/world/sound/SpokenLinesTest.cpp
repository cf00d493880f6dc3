#include "core/audio/AudioMananger.h"
#include "engine/audio/Audio.h"
#include "support/Game.h"

namespace vuro {
namespace {

TEST(SpokenLines, AStartedClientPlaysALineOfTheTable) {
    Game game;
    const auto line = AudioMananger::getInstance().playEffect(30001);
    game.frames(2);
    EXPECT_EQ(line.duration, 13);
    EXPECT_EQ(Audio::state(line.audioId), Audio::State::Playing);
}

}  // namespace
}  // namespace vuro
