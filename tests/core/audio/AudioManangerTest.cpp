/*
 * Checks sound playback on two levels. The channel tests play files directly and look at which
 * channel holds which audio id; the manager tests add sound rows, voices chosen by body, music
 * that is lowered under speech, and the switches that silence things. Both use the same global
 * channels, which the fixture resets when it ends. pass() lets time run so that sounds end and
 * volumes return.
 */
#include "core/audio/AudioMananger.h"

#include <map>

#include "core/audio/DRAudioEngine.h"
#include "support/Sandbox.h"

namespace vuro {
namespace {

using namespace DRAudioEngine;
using enum Audio::State;
using enum ChannelType;

// The 20-second files play on through the waits below, while the one-second file is there to end
// or to loop.
struct ChannelsTest : Sandbox {
    ChannelsTest() {
        for (const char* name : {"a.wav", "b.wav", "line.wav"}) putSound(name, 20);
        putSound("short.wav", 1);
    }
    ~ChannelsTest() override {
        init();
        uncacheAll();
    }

    static std::vector<int> soundsOn(ChannelType type) {
        std::vector<int> ids;
        forEachChannel(type, [&](Channel& channel) { ids.push_back(channel.audioId); });
        return ids;
    }
    // Gives the id the music channel holds now, so it changes once other music starts. front()
    // needs at least one such channel.
    static int music() { return soundsOn(BGMUSIC).front(); }
};

TEST_F(ChannelsTest, ANewEffectTakesAnEndedChannelAndThenTheOldest) {
    // Four effects fill the channels. After 1.1 seconds just the third has ended, so the fifth
    // goes there; with none free, the sixth and seventh push out the first and second, the oldest.
    const int first = playEffect("a.wav"), second = playEffect("a.wav");
    playEffect("short.wav");
    const int fourth = playEffect("a.wav");
    pass(1.1);
    const int fifth = playEffect("a.wav");
    EXPECT_THAT(soundsOn(EFFECT), testing::ElementsAre(first, second, fifth, fourth));
    const int sixth = playEffect("a.wav"), seventh = playEffect("a.wav");
    EXPECT_THAT(soundsOn(EFFECT), testing::ElementsAre(sixth, seventh, fifth, fourth));
    EXPECT_EQ(Audio::state(first), Ended);
}

TEST_F(ChannelsTest, MusicLoopsAndItsVolumesMultiply) {
    const int old = playMusic("a.wav"), id = playMusic("short.wav");
    EXPECT_EQ(Audio::state(old), Ended);
    // A temporary volume for as little as 0.1 seconds leaves the music at 1.
    setMusicTmpVolume(0.6f, 0.1);
    EXPECT_EQ(Audio::volume(id), 1);
    // At 1.8 seconds the temporary 0.6 and the lasting 0.5 multiply to 0.3; by 2.3 the temporary
    // one has run out and 0.5 remains. The one-second file still plays then because music loops.
    setMusicTmpVolume(0.6f, 2);
    setMusicVolume(0.5);
    pass(1.8);
    EXPECT_FLOAT_EQ(Audio::volume(id), 0.3f);
    pass(0.5);
    EXPECT_FLOAT_EQ(Audio::volume(id), 0.5f);
    // Volumes are capped at 1.
    EXPECT_TRUE(setVolumeByAudioId(id, 1.5));
    EXPECT_EQ(getVolumeByChannelType(BGMUSIC), 1);
    EXPECT_EQ(getDurationByChannelType(BGMUSIC), 1);
}

TEST_F(ChannelsTest, WhatIsNotThereGivesTheDefault) {
    EXPECT_FALSE(stopByAudioId(-1));
    EXPECT_FALSE(setVolumeByAudioId(-1, 0));
    EXPECT_FALSE(pauseByChannelId(2));
    EXPECT_FALSE(getVolumeByChannelId(9));
    EXPECT_FALSE(restoreTmpVolumeByChannelId(0));
    EXPECT_EQ(getStateByChannelId(2), Ended);
    EXPECT_EQ(playEffect("missing.mp3"), INVALID_AUDIO_ID);
    // A play that fails must not take the channel from the music already there.
    const int id = playMusic("a.wav");
    EXPECT_EQ(playMusic(""), INVALID_AUDIO_ID);
    EXPECT_EQ(music(), id);
}

struct AudioManangerTest : ChannelsTest {
    AudioManangerTest() {
        // The callback reads rows, which is declared before manager and therefore outlives it.
        manager.findSoundRow = [this](int id) { return rows.contains(id) ? std::optional(rows[id]) : std::nullopt; };
        manager.setCloseAudio(false);
    }

    // After the path come the music's volume during the line, the duration in seconds and whether
    // other effects are stopped. 10007 and 20007 are the male and female variants of 7.
    std::map<int, SoundInfo> rows{{7, {"plain"}},
                                  {10007, {"male"}},
                                  {20007, {"female"}},
                                  {8, {""}},
                                  {30001, {"line.wav", 0.6f, 13}},
                                  {30002, {"short.wav", 0.6f, 0.3, true}}};
    AudioMananger manager;
};

TEST_F(AudioManangerTest, NamesSoundsByNumberVoiceAndPath) {
    // The dash stands for no result: row 8 has an empty path and 9 has no row. Body 3 turns 7 into
    // 10007 and body 2 into 20007; without a body the plain row is used. 10007 asked for directly
    // stays male even for body 2.
    const std::tuple<std::optional<int>, Value, std::string> cases[] = {
        {{}, 7, "plain"},         {3, 7, "male"},     {1000019, "7", "male"}, {2, 7, "female"}, {1000002, 7, "female"},
        {21, 7, "female"},        {2, 10007, "male"}, {{}, 8, "-"},           {{}, 9, "-"},     {{}, "7a.mp3", "-"},
        {{}, "07.mp3", "07.mp3"}, {{}, "", "-"},      {{}, {}, "-"},
    };
    for (const auto& [body, sound, path] : cases) {
        // Copied into the closure, since the manager keeps the callback longer than cases lives.
        manager.ownRealBodyId = [body = body] { return body; };
        EXPECT_EQ(manager.getSoundInfo(sound).value_or(SoundInfo{"-"}).soundPath, path) << sound.toText();
    }
}

TEST_F(AudioManangerTest, ASpokenLineDucksTheMusicUntilItEnds) {
    manager.playMusic("short.wav");
    const int effect = manager.playEffect("a.wav").audioId;
    // The reported 13 seconds come from the row, not from the 20-second file.
    const auto first = manager.playEffect(30001);
    EXPECT_EQ(first.duration, 13);
    pass(10);
    const int second = manager.playEffect(30001).audioId;
    pass(5);
    EXPECT_EQ(Audio::state(first.audioId), Ended);
    EXPECT_EQ(Audio::state(effect), Playing);
    // Two lines have lowered the music, so ending the first must not restore it while the second
    // still speaks.
    manager.stopEffect(first.audioId);
    EXPECT_FLOAT_EQ(Audio::volume(music()), 0.6f);
    manager.stopEffect(second);
    EXPECT_EQ(Audio::volume(music()), 1);

    manager.playEffect(30001);
    manager.playEffect(30002);  // too short to duck, and it stops the others
    EXPECT_EQ(Audio::volume(music()), 1);
    EXPECT_EQ(Audio::state(effect), Ended);
}

TEST_F(AudioManangerTest, HeldMusicResumesUnlessAnotherWasAskedFor) {
    // Three ways to hold the music, which have to behave alike. Each round ends with the hold
    // released, so the next one starts with music that can play.
    const std::function<void(bool)> holds[] = {
        [&](bool held) { held ? manager.pauseMusic() : manager.resumeMusic(); },
        [&](bool held) { manager.enableBGMusic(!held); },
        [&](bool held) { manager.setCloseAudio(held); },
    };
    for (const auto& hold : holds) {
        manager.playMusic("a.wav");
        settle();
        const int id = music();
        hold(true);
        // An empty name asks for nothing new, so the release resumes the same audio id instead of
        // starting over.
        manager.replayMusic("");
        EXPECT_EQ(Audio::state(id), Paused);
        hold(false);
        EXPECT_EQ(Audio::state(id), Playing);

        hold(true);
        // While held, the request is just remembered and the old id keeps the channel; the release
        // then ends it and starts b.wav.
        manager.replayMusic("b.wav");
        EXPECT_EQ(music(), id);
        hold(false);
        settle();
        EXPECT_EQ(Audio::state(id), Ended);
        EXPECT_EQ(Audio::state(music()), Playing);
        EXPECT_EQ(manager.playMusicFile(), "b.wav");
    }
}

TEST_F(AudioManangerTest, SwitchesAndVolumesSilenceEffects) {
    EXPECT_EQ(AudioMananger().playEffect("a.wav").audioId, -1);
    // Numbers are percentages, so 40 gives 0.4 and 150 is capped at 1. The string "40" doesn't
    // count as a number and gives full volume.
    const std::pair<Value, float> volumes[] = {{150, 1}, {40, 0.4f}, {"40", 1}};
    for (const auto& [setting, heard] : volumes) {
        manager.setEffectVolume(setting);
        EXPECT_FLOAT_EQ(Audio::volume(manager.playEffect("a.wav").audioId), heard);
    }
    manager.enableEffectMusic(false);
    EXPECT_EQ(getStateByChannelType(EFFECT), Ended);
    EXPECT_EQ(manager.playEffect("a.wav").audioId, -1);
    // With true as second argument a recording obeys the effects switch; without it, it plays
    // although effects are off.
    EXPECT_EQ(manager.playRecordSound("a.wav", true), -1);

    const int voice = manager.playRecordSound("a.wav");
    // An empty name fails without stopping the recording under way.
    EXPECT_EQ(manager.playRecordSound(""), -1);
    settle();
    EXPECT_EQ(Audio::state(voice), Playing);
    manager.setCloseAudio(true);
    EXPECT_EQ(Audio::state(voice), Ended);
}

}  // namespace
}  // namespace vuro
