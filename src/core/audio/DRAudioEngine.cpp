/*
 * Plays sounds through Audio on seven numbered channels: one for music, four for effects, one for
 * dubbing and one for recordings. Operations on an audio id first find the channel that holds it,
 * those on a type run over its channels, and both mostly end in the operation on a channel id. The
 * channel array is the shared state: it holds the current sound of each channel and two volume
 * levels, whose product is what is heard. A timer per channel ends a temporary volume.
 */
#include "core/audio/DRAudioEngine.h"

#include <algorithm>
#include <array>
#include <span>

#include "base/Clock.h"
#include "core/KMTimer.h"

namespace vuro::DRAudioEngine {

namespace {

using enum ChannelType;
using Channels = std::array<Channel, 7>;

constexpr double kShortestTmpVolume = 0.2;
// stopAllEffects and setEffectsVolume reach dubbing and recordings too, but leave music alone.
constexpr ChannelType kEffectTypes[] = {EFFECT, DUBBING, RECORD};

// Two lookups depend on this order: ids run from 1 without a gap because numbered() uses id - 1 as
// the index, and types must ascend in enum order because channelsOf() searches with equal_range.
// Only music repeats by default.
Channels freshChannels() {
    return {{{1, BGMUSIC, true}, {2, EFFECT}, {3, EFFECT}, {4, EFFECT}, {5, EFFECT}, {6, DUBBING}, {7, RECORD}}};
}

Channels& mAudioInfo() {
    static Channels& channels = *new Channels(freshChannels());
    return channels;
}

std::span<Channel> channelsOf(ChannelType type) {
    return std::ranges::equal_range(mAudioInfo(), type, {}, &Channel::channelType);
}

// Ids outside 1 to 7 give null, so the -1 of channelHolding() passes through the channel
// operations as "no such channel".
Channel* numbered(int channelId) {
    return channelId >= 1 && channelId <= std::ssize(mAudioInfo()) ? &mAudioInfo()[channelId - 1] : nullptr;
}

int channelHolding(int audioId) {
    const auto found = std::ranges::find(mAudioInfo(), audioId, &Channel::audioId);
    // The sign check matters because a channel whose start failed keeps a negative id, which a
    // search for an invalid sound could find.
    return audioId >= 0 && found != mAudioInfo().end() ? found->channelId : -1;
}

int soundOn(int channelId) {
    const Channel* const channel = numbered(channelId);
    return channel ? channel->audioId : INVALID_AUDIO_ID;
}

// The action also runs with a negative id when the channel is silent or unknown; the answer just
// tells whether there was a sound.
bool onSound(int channelId, void (*action)(int audioId)) {
    const int audioId = soundOn(channelId);
    action(audioId);
    return audioId >= 0;
}

float clamped(float value) { return std::clamp(value, 0.f, 1.f); }

// A volume of 0.8 with a factor of 0.5 plays at 0.4.
float effectiveVolume(const Channel& channel) { return clamped(channel.volume) * clamped(channel.volume2); }

bool setLevel(int channelId, float Channel::*level, float value) {
    Channel* const channel = numbered(channelId);
    if (!channel) return false;
    // Stored even while the channel is silent: playAudio starts the next sound at this level.
    channel->*level = clamped(value);
    Audio::setVolume(channel->audioId, effectiveVolume(*channel));
    return true;
}

std::string tmpVolumeKey(int channelId) { return "DRAudioEngine_tmpVolume_" + std::to_string(channelId); }

// Each argument type is deduced from both the operation and the call, and the two must agree
// exactly: a double passed for a float volume doesn't compile. The operations' answers are
// dropped.
template <class... Arguments>
void onType(ChannelType type, bool (*operation)(int channelId, Arguments...), Arguments... arguments) {
    for (const Channel& channel : channelsOf(type)) operation(channel.channelId, arguments...);
}

template <class Answer>
Answer firstAnswer(ChannelType type, Answer (*question)(int channelId), Answer none) {
    for (const Channel& channel : channelsOf(type)) {
        if (const Answer answer = question(channel.channelId); answer != none) return answer;
    }
    return none;
}

}  // namespace

// Sounds must stop while the channels still hold their ids. The timers must go as well, or an old
// one could cut short a temporary volume set afterwards. Volumes set earlier are lost with the old
// channels.
void init() {
    stopAll();
    for (const Channel& channel : mAudioInfo()) KMTimer::killTimer(tmpVolumeKey(channel.channelId));
    mAudioInfo() = freshChannels();
}

int playAudio(ChannelType type, std::string_view path, double startTime, std::optional<bool> loop) {
    if (path.empty()) return INVALID_AUDIO_ID;
    Channel& channel = *numbered(getVaildChannelId(type));
    // getVaildChannelId() doesn't stop the sound of a type with a single channel, so music,
    // dubbing and recordings are stopped here.
    stopByChannelId(channel.channelId);
    channel.audioId = Audio::play(path, loop.value_or(channel.bRepeat), effectiveVolume(channel));
    if (channel.audioId < 0) return channel.audioId;
    channel.soundFile = path;
    channel.startTime = Clock::monotonic();
    if (startTime > 0) Audio::seek(channel.audioId, startTime);
    return channel.audioId;
}

// Not a mere query: with several channels it stops the chosen one. It takes the first whose sound
// has ended, or else the one with the lowest audio id: with 11, 9, 12 and 10 all playing, 9 gives
// way.
int getVaildChannelId(ChannelType type) {
    const auto channels = channelsOf(type);
    if (channels.size() == 1) return channels.front().channelId;
    auto chosen = std::ranges::find(channels, Audio::State::Ended,
                                    [](const Channel& channel) { return Audio::state(channel.audioId); });
    // Ids rise with each start, and tell the oldest also among the sounds of one instant.
    if (chosen == channels.end()) chosen = std::ranges::min_element(channels, {}, &Channel::audioId);
    stopByChannelId(chosen->channelId);
    return chosen->channelId;
}

void forEachChannel(ChannelType type, const std::function<void(Channel&)>& action) {
    std::ranges::for_each(channelsOf(type), action);
}

// Both volume levels and a running temporary-volume timer belong to the channel and survive the
// stop, so the next sound inherits them.
bool stopByChannelId(int channelId) {
    if (!onSound(channelId, Audio::stop)) return false;
    Channel& channel = *numbered(channelId);
    channel.audioId = INVALID_AUDIO_ID;
    channel.soundFile.clear();
    channel.startTime = 0;
    return true;
}

bool setTmpVolumeByChannelId(int channelId, float factor, double seconds) {
    // The time is tested first, so a call refused as too short leaves the volume as it was.
    if (seconds < kShortestTmpVolume || !setVolume2ByChannelId(channelId, factor)) return false;
    KMTimer::delayCall(tmpVolumeKey(channelId), seconds, [channelId] { setVolume2ByChannelId(channelId, 1); });
    return true;
}

bool restoreTmpVolumeByChannelId(int channelId) {
    // Cancelled first, or a pending reset could undo a factor set later.
    KMTimer::killTimer(tmpVolumeKey(channelId));
    return setVolume2ByChannelId(channelId, 1);
}

std::optional<float> getVolumeByChannelId(int channelId) {
    const Channel* const channel = numbered(channelId);
    return channel ? std::optional(channel->volume) : std::nullopt;
}

bool pauseByChannelId(int channelId) { return onSound(channelId, Audio::pause); }
bool resumeByChannelId(int channelId) { return onSound(channelId, Audio::resume); }
bool setVolumeByChannelId(int channelId, float volume) { return setLevel(channelId, &Channel::volume, volume); }
bool setVolume2ByChannelId(int channelId, float factor) { return setLevel(channelId, &Channel::volume2, factor); }
Audio::State getStateByChannelId(int channelId) { return Audio::state(soundOn(channelId)); }
double getDurationByChannelId(int channelId) { return Audio::duration(soundOn(channelId)); }

// For a sound that was stopped or replaced channelHolding() answers -1, so an outdated id can't
// touch the sound that took its channel.
bool stopByAudioId(int audioId) { return stopByChannelId(channelHolding(audioId)); }
bool pauseByAudioId(int audioId) { return pauseByChannelId(channelHolding(audioId)); }
bool resumeByAudioId(int audioId) { return resumeByChannelId(channelHolding(audioId)); }
bool setVolumeByAudioId(int audioId, float volume) { return setVolumeByChannelId(channelHolding(audioId), volume); }
bool setVolume2ByAudioId(int audioId, float factor) { return setVolume2ByChannelId(channelHolding(audioId), factor); }
bool setTmpVolumeByAudioId(int audioId, float factor, double seconds) {
    return setTmpVolumeByChannelId(channelHolding(audioId), factor, seconds);
}
bool restoreTmpVolumeByAudioId(int audioId) { return restoreTmpVolumeByChannelId(channelHolding(audioId)); }
std::optional<float> getVolumeByAudioId(int audioId) { return getVolumeByChannelId(channelHolding(audioId)); }
Audio::State getStateByAudioId(int audioId) { return getStateByChannelId(channelHolding(audioId)); }
double getDurationByAudioId(int audioId) { return getDurationByChannelId(channelHolding(audioId)); }

void stopByChannelType(ChannelType type) { onType(type, stopByChannelId); }
void pauseByChannelType(ChannelType type) { onType(type, pauseByChannelId); }
void resumeByChannelType(ChannelType type) { onType(type, resumeByChannelId); }
void setVolumeByChannelType(ChannelType type, float volume) { onType(type, setVolumeByChannelId, volume); }
void setVolume2ByChannelType(ChannelType type, float factor) { onType(type, setVolume2ByChannelId, factor); }
void setTmpVolumeByChannelType(ChannelType type, float factor, double seconds) {
    onType(type, setTmpVolumeByChannelId, factor, seconds);
}
void restoreTmpVolumeByChannelType(ChannelType type) { onType(type, restoreTmpVolumeByChannelId); }
// The first channel speaks for its type, though volumes set by channel id may differ within it.
float getVolumeByChannelType(ChannelType type) { return clamped(channelsOf(type).front().volume); }
Audio::State getStateByChannelType(ChannelType type) {
    return firstAnswer(type, getStateByChannelId, Audio::State::Ended);
}
double getDurationByChannelType(ChannelType type) { return firstAnswer(type, getDurationByChannelId, -1.0); }

void stopAll() {
    for (const Channel& channel : mAudioInfo()) stopByChannelId(channel.channelId);
}

void setVolumeAll(float volume) {
    for (const Channel& channel : mAudioInfo()) setVolumeByChannelId(channel.channelId, volume);
}

// These three go to Audio as a whole and leave the channel records untouched.
void pauseAll() { Audio::pauseAll(); }
void resumeAll() { Audio::resumeAll(); }
void uncacheAll() { Audio::unloadAll(); }

int playMusic(std::string_view path) { return playAudio(BGMUSIC, path); }
void pauseMusic() { pauseByChannelType(BGMUSIC); }
void resumeMusic() { resumeByChannelType(BGMUSIC); }
void setMusicVolume(float volume) { setVolumeByChannelType(BGMUSIC, volume); }
void setMusicTmpVolume(float factor, double seconds) { setTmpVolumeByChannelType(BGMUSIC, factor, seconds); }
void restoreMusicVolume() { restoreTmpVolumeByChannelType(BGMUSIC); }

int playEffect(std::string_view path) { return playAudio(EFFECT, path); }
int playDubbing(std::string_view path) { return playAudio(DUBBING, path); }
int playSoundRecord(std::string_view path) { return playAudio(RECORD, path); }
void stopEffect(int audioId) { stopByAudioId(audioId); }
void stopDubbing() { stopByChannelType(DUBBING); }
void stopSoundRecord() { stopByChannelType(RECORD); }

void stopAllEffects() {
    for (const ChannelType type : kEffectTypes) stopByChannelType(type);
}

void setEffectsVolume(float volume) {
    for (const ChannelType type : kEffectTypes) setVolumeByChannelType(type, volume);
}

void preload(std::string_view path) { Audio::preload(path); }
void uncache(std::string_view path) { Audio::unload(path); }

}  // namespace vuro::DRAudioEngine
