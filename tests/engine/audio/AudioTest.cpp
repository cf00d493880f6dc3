/*
 * Checks playback by a clock that the tests move with pass, and the decoder on its own.
 * Audio::play returns an id at once, the file is loaded afterwards, and state then follows from
 * the time passed.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/SoundFile.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using enum Audio::State;

struct AudioTest : Sandbox {
    AudioTest() { putSound("two.wav", 2); }
    // Audio is shared by the whole program, so sounds left over would reach the next test.
    ~AudioTest() override { Audio::unloadAll(); }
};

TEST_F(AudioTest, StatesRunByTheClock) {
    const int id = Audio::play("two.wav");
    EXPECT_EQ(Audio::state(id), Starting);
    pass(1);
    EXPECT_EQ(Audio::duration(id), 2);
    Audio::pauseAll();
    pass(5);
    EXPECT_EQ(Audio::state(id), Paused);
    Audio::resume(id);
    // The 5 s of pause do not count: 1 + 0.9 = 1.9 s is still playing, and 0.2 s more passes the
    // end at 2. Neither looping nor seeking revives an ended sound.
    pass(0.9);
    EXPECT_EQ(Audio::state(id), Playing);
    pass(0.2);
    Audio::setLoop(id, true);
    Audio::seek(id, 0);
    EXPECT_EQ(Audio::state(id), Ended);
    EXPECT_GT(Audio::play("two.wav"), id);
}

TEST_F(AudioTest, ALoopEndsWithItsRoundAndASeekHoldsFromTheStart) {
    const int looping = Audio::play("two.wav", true), sought = Audio::play("two.wav");
    Audio::seek(sought, 1.5);
    pass(0.6);
    EXPECT_EQ(Audio::state(sought), Ended);
    pass(4);
    // At 4.6 s the third round is under way; it is played out to 6 s, so 5.9 still plays and 6.1
    // has ended.
    Audio::setLoop(looping, false);
    pass(1.3);
    EXPECT_EQ(Audio::state(looping), Playing);
    pass(0.2);
    EXPECT_EQ(Audio::state(looping), Ended);
}

TEST_F(AudioTest, UnloadingStopsThatFileUnderEitherName) {
    putSound("other.wav", 2);
    const int id = Audio::play("res/two.wav"), other = Audio::play("other.wav");
    Audio::unload("two.wav");
    // Started after the unloading, so it must load the file anew and play.
    const int again = Audio::play("two.wav");
    settle();
    EXPECT_EQ(Audio::state(id), Ended);
    EXPECT_EQ(Audio::state(other), Playing);
    EXPECT_EQ(Audio::state(again), Playing);
}

TEST_F(AudioTest, BadFilesDoNotPlay) {
    EXPECT_LT(Audio::play("missing.mp3"), 0);
    putSound("empty.wav", 0);
    const int ids[] = {Audio::play(put("page.mp3", "<html>not found</html>"), true), Audio::play("empty.wav", true)};
    settle();
    for (const int id : ids) EXPECT_EQ(Audio::state(id), Ended);
}

TEST_F(AudioTest, TheDecoderSeeksAndEnds) {
    SoundDecoder decoder(SoundFile::read("two.wav"));
    std::vector<int16_t> samples(10'000);
    EXPECT_TRUE(decoder.seek(1.5));
    // From 1.5 s to the end at 2 s there are 4000 samples, fewer than the buffer holds.
    EXPECT_EQ(decoder.decode(samples), 4000u);
    EXPECT_EQ(decoder.decode(samples), 0u);
    EXPECT_FALSE(decoder.seek(1e30));
}

}  // namespace
}  // namespace vuro
