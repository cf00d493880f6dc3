#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/audio/Audio.h"

// Seven channels, each holding at most one sound: 1 music, 2 to 5 effects, 6 spoken lines, 7 voice messages. A sound
// plays at its channel's lasting `volume` times the temporary factor `volume2`, both from 0 to 1.
namespace vuro::DRAudioEngine {

inline constexpr int INVALID_AUDIO_ID = Audio::kNoSound;

enum class ChannelType { BGMUSIC, EFFECT, DUBBING, RECORD };

struct Channel {
    int channelId;
    ChannelType channelType;
    bool bRepeat = false;
    float volume = 1;
    float volume2 = 1;
    int audioId = INVALID_AUDIO_ID;
    std::string soundFile;
    double startTime = 0;
};

// Silences all channels and gives them their first values again.
void init();

// The audio id, or INVALID_AUDIO_ID. Without `loop`, the channel's bRepeat decides.
int playAudio(ChannelType type, std::string_view path, double startTime = 0, std::optional<bool> loop = std::nullopt);
// A free channel of the type, else the one with the oldest sound; among several that sound is stopped.
int getVaildChannelId(ChannelType type);

void forEachChannel(ChannelType type, const std::function<void(Channel&)>& action);
template <class T>
void setChannelTypeValue(ChannelType type, T Channel::*field, const std::type_identity_t<T>& value) {
    forEachChannel(type, [&](Channel& channel) { channel.*field = value; });
}

// False for an unknown channel or id; the first three also for an empty channel.
bool stopByChannelId(int channelId);
bool pauseByChannelId(int channelId);
bool resumeByChannelId(int channelId);
bool setVolumeByChannelId(int channelId, float volume);
bool setVolume2ByChannelId(int channelId, float factor);
bool setTmpVolumeByChannelId(int channelId, float factor, double seconds);  // refuses less than 0.2 s
bool restoreTmpVolumeByChannelId(int channelId);
std::optional<float> getVolumeByChannelId(int channelId);
Audio::State getStateByChannelId(int channelId);
double getDurationByChannelId(int channelId);  // -1 without a sound

bool stopByAudioId(int audioId);
bool pauseByAudioId(int audioId);
bool resumeByAudioId(int audioId);
bool setVolumeByAudioId(int audioId, float volume);
bool setVolume2ByAudioId(int audioId, float factor);
bool setTmpVolumeByAudioId(int audioId, float factor, double seconds);
bool restoreTmpVolumeByAudioId(int audioId);
std::optional<float> getVolumeByAudioId(int audioId);
Audio::State getStateByAudioId(int audioId);
double getDurationByAudioId(int audioId);

void stopByChannelType(ChannelType type);
void pauseByChannelType(ChannelType type);
void resumeByChannelType(ChannelType type);
void setVolumeByChannelType(ChannelType type, float volume);
void setVolume2ByChannelType(ChannelType type, float factor);
void setTmpVolumeByChannelType(ChannelType type, float factor, double seconds);
void restoreTmpVolumeByChannelType(ChannelType type);
float getVolumeByChannelType(ChannelType type);        // of its first channel
Audio::State getStateByChannelType(ChannelType type);  // these two: of its first channel with a sound
double getDurationByChannelType(ChannelType type);

void stopAll();
void pauseAll();
void resumeAll();
void setVolumeAll(float volume);
void uncacheAll();

int playMusic(std::string_view path);
void pauseMusic();
void resumeMusic();
void setMusicVolume(float volume);
void setMusicTmpVolume(float factor, double seconds);
void restoreMusicVolume();

int playEffect(std::string_view path);
int playDubbing(std::string_view path);
int playSoundRecord(std::string_view path);
void stopEffect(int audioId);
void stopDubbing();
void stopSoundRecord();
// These two: every channel but the music's.
void stopAllEffects();
void setEffectsVolume(float volume);

void preload(std::string_view path);
void uncache(std::string_view path);

}  // namespace vuro::DRAudioEngine
