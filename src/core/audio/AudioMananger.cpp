/*
 * Decides which sounds may play and hands them to DRAudioEngine. A sound is first resolved to a
 * file path, then goes out as an effect or as a spoken line that can lower the music. Three
 * switches together decide whether music is allowed; they change through setMusicSwitch, which
 * compares before and after. The id and path of the current spoken line and recording are kept, so
 * that ending one can also uncache its file and, for a line, bring the music back up.
 */
#include "core/audio/AudioMananger.h"

#include <algorithm>
#include <utility>

#include "core/audio/DRAudioEngine.h"

namespace vuro {

namespace {

using DRAudioEngine::INVALID_AUDIO_ID;

constexpr int kLastVoicedId = 9999;
constexpr int kMaleVoices = 10000, kFemaleVoices = 20000;
constexpr int kLastMaleBody = 19;
constexpr int kModelBodyOffset = 1'000'000;
constexpr double kShortestDuckingLine = 0.5;
constexpr float kFullVolume = 100;

float volumeSetting(const Value& volume) {
    return volume.isNumber() ? static_cast<float>(std::clamp<double>(volume.toNumber(), 0, kFullVolume)) : kFullVolume;
}

}  // namespace

AudioMananger& AudioMananger::getInstance() {
    static auto* const manager = new AudioMananger;
    return *manager;
}

// The offset of 1,000,000 comes off first, then odd bodies up to 19 take the male voice. For sound
// 120, body 1000013 becomes 13 and gives 10120; body 1000014 gives 20120, and so does 21, being
// above 19. An id above 9999 stays as it is, and so does any id while the body is unknown.
int AudioMananger::voicedId(int id) const {
    const std::optional<int> realBody = ownRealBodyId ? ownRealBodyId() : std::nullopt;
    if (id > kLastVoicedId || !realBody) return id;
    const int body = *realBody > kModelBodyOffset ? *realBody - kModelBodyOffset : *realBody;
    return id + (body % 2 == 1 && body <= kLastMaleBody ? kMaleVoices : kFemaleVoices);
}

std::optional<SoundInfo> AudioMananger::getSoundInfo(const Value& sound) const {
    if (sound.isText()) {
        std::string text = sound.toText();
        if (text.empty()) return std::nullopt;
        // Text starting with 1 to 9 counts as a table number, so a path must not begin with one of
        // these digits; "0123" is a path.
        if (text[0] < '1' || text[0] > '9') return SoundInfo{std::move(text)};
    }
    const std::optional<int> id = sound.maybeInt();
    if (!id || sound.isBoolean() || !findSoundRow) return std::nullopt;
    const std::optional<SoundInfo> row = findSoundRow(voicedId(*id));
    return row && !row->soundPath.empty() ? row : std::nullopt;
}

AudioMananger::Played AudioMananger::playEffect(const Value& sound) {
    if (closed_ || !playEffects_ || effectVolume_ == 0) return {};
    const std::optional<SoundInfo> info = getSoundInfo(sound);
    if (!info) return {};
    // Presence counts, not value: a music factor of 0 still makes a spoken line.
    const bool spoken = info->bgvolume && info->duration;
    return {spoken ? playSpokenLine(*info) : DRAudioEngine::playEffect(info->soundPath), info->duration.value_or(0)};
}

int AudioMananger::playSpokenLine(const SoundInfo& line) {
    if (line.stopothers) DRAudioEngine::stopAllEffects();
    DRAudioEngine::stopDubbing();
    // Must precede setMusicTmpVolume and the new path, because it restores the music's level and
    // uncaches whatever dubbingPath_ holds.
    forgetSpokenLine();
    if (*line.duration >= kShortestDuckingLine) DRAudioEngine::setMusicTmpVolume(*line.bgvolume, *line.duration);
    dubbingPath_ = line.soundPath;
    return dubbingId_ = DRAudioEngine::playDubbing(dubbingPath_);
}

void AudioMananger::forgetSpokenLine() {
    DRAudioEngine::uncache(std::exchange(dubbingPath_, {}));
    dubbingId_ = INVALID_AUDIO_ID;
    restoreBGVolume();
}

void AudioMananger::stopEffect(int audioId) {
    // Without a spoken line dubbingId_ is itself negative, and could match an invalid id below.
    if (audioId < 0) return;
    DRAudioEngine::stopEffect(audioId);
    if (audioId == dubbingId_) forgetSpokenLine();
}

void AudioMananger::stopAllEffects() {
    DRAudioEngine::stopAllEffects();
    forgetSpokenLine();
}

void AudioMananger::preloadEffect(const Value& sound) {
    if (const auto info = getSoundInfo(sound)) DRAudioEngine::preload(info->soundPath);
}

void AudioMananger::playMusic(std::string_view path) {
    lastMusicFile_ = path;
    if (!checkPlayMusic()) return;
    playMusicFile_ = lastMusicFile_;
    DRAudioEngine::playMusic(playMusicFile_);
}

void AudioMananger::replayMusic(std::string_view path) {
    if (!path.empty()) playMusic(path);
}

void AudioMananger::setMusicSwitch(bool& which, bool value) {
    const bool wasAllowed = checkPlayMusic();
    which = value;
    // With two switches against music, releasing one still leaves it disallowed, and nothing
    // happens.
    if (checkPlayMusic() == wasAllowed) return;
    if (wasAllowed) return DRAudioEngine::pauseMusic();
    DRAudioEngine::resumeMusic();
    // Another track was asked for while music was off: it replaces the one just resumed.
    if (lastMusicFile_ != playMusicFile_) playMusic(lastMusicFile_);
}

void AudioMananger::pauseMusic() { setMusicSwitch(musicPaused_, true); }

void AudioMananger::resumeMusic() { setMusicSwitch(musicPaused_, false); }

void AudioMananger::restoreBGVolume() { DRAudioEngine::restoreMusicVolume(); }

void AudioMananger::enableBGMusic(bool on, std::string_view path) {
    if (!path.empty()) lastMusicFile_ = path;
    setMusicSwitch(playMusic_, on);
}

void AudioMananger::enableEffectMusic(bool on) {
    playEffects_ = on;
    if (!on) DRAudioEngine::stopAllEffects();
}

void AudioMananger::setEffectVolume(const Value& volume) {
    effectVolume_ = volumeSetting(volume);
    DRAudioEngine::setEffectsVolume(effectVolume_ / kFullVolume);
}

void AudioMananger::setBackGroundVolume(const Value& volume) {
    backGroundVolume_ = volumeSetting(volume);
    DRAudioEngine::setMusicVolume(backGroundVolume_ / kFullVolume);
}

void AudioMananger::setCloseAudio(bool closed) {
    // Reopening brings back music alone; the effects and recordings stopped here don't return.
    if (closed && !closed_) {
        stopAllEffects();
        stopRecordSound();
    }
    setMusicSwitch(closed_, closed);
}

int AudioMananger::playRecordSound(std::string_view path, bool asEffect) {
    if (closed_ || (asEffect && !playEffects_) || path.empty()) return INVALID_AUDIO_ID;
    // Replaying the same file keeps it cached. The comparison needs the old recordPath_, so it
    // comes before the assignment.
    stopRecordSound(path == recordPath_);
    recordPath_ = path;
    return recordId_ = DRAudioEngine::playSoundRecord(recordPath_);
}

void AudioMananger::stopRecordSound(bool keepFile) {
    if (std::exchange(recordId_, INVALID_AUDIO_ID) >= 0) DRAudioEngine::stopSoundRecord();
    if (!keepFile) DRAudioEngine::uncache(std::exchange(recordPath_, {}));
}

}  // namespace vuro
