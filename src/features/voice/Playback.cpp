#include "features/voice/Playback.h"

#include <algorithm>

#include "core/KMTimer.h"
#include "core/audio/AudioMananger.h"
#include "engine/widget/RichText2.h"
#include "features/voice/Recording.h"
#include "features/voice/Upload.h"
#include "features/voice/VoiceDownloads.h"
#include "ui/notice/Tell.h"

namespace vuro::SoundRecMng {

namespace {

constexpr char kPlayTimer[] = "SoundRecMng_playSound";
constexpr int kIconTag = 1000;
constexpr size_t kMostWaiting = 50;  // a busy channel talks faster than it can be heard

void onDownloadEnd(const std::string& key, const VoiceDownloads::Failure* failure);

struct State {
    std::deque<PlayEntry> soundFileList;
    PlayEntry playing;              // or about to, while its file is being fetched
    bool waitForPlaySound = false;  // its file is playing
    bool bCurPlay = false;          // it was tapped
    Weak<RichText2> playRichItem;
    VoiceDownloads downloads{onDownloadEnd};
} state;

AudioMananger& audio() { return AudioMananger::getInstance(); }

void setPlayRichItem(RichText2* item) {
    if (item == state.playRichItem.get()) return;
    if (state.playRichItem) state.playRichItem->runActionByTag(kIconTag, false);
    state.playRichItem = item;
    if (item) item->runActionByTag(kIconTag, true);
}

void silence() {
    KMTimer::killTimer(kPlayTimer);
    if (std::exchange(state.waitForPlaySound, false)) audio().stopRecordSound();
}

// True when the message had been tapped.
bool endMessage() {
    silence();
    state.playing = {};
    if (!std::exchange(state.bCurPlay, false)) return false;
    setPlayRichItem(nullptr);
    if (!isInRecord()) audio().resumeMusic();
    return true;
}

// It ends by the seconds of its chat line, whether the sound can't be heard or is longer.
void playOneSoundFile(const VoiceFile& file) {
    state.waitForPlaySound = true;
    if (state.bCurPlay) {
        audio().stopAllEffects();
        audio().pauseMusic();
    }
    audio().playRecordSound(file.soundPath);
    KMTimer::delayCall(kPlayTimer, file.durTime, [] {
        endMessage();
        checkPlaySound();
    });
}

void playOneSoundInfo(const PlayEntry& entry) {
    silence();
    state.playing = entry;
    const VoiceFile* file = state.downloads.fetched(entry.strKey);
    if (!file) return state.downloads.fetchNow(entry);
    playOneSoundFile(*file);
    state.downloads.tryDownloadSound();
}

void onDownloadEnd(const std::string& key, const VoiceDownloads::Failure* failure) {
    if (failure && failure->timedOut) tell(failure->text);
    if (key != playKey()) return;
    if (!failure) return playOneSoundFile(*state.downloads.fetched(key));
    if (endMessage() && !failure->timedOut) tell(failure->text);
    checkPlaySound();
}

// Whether the key waits to be played. With `trim` it leaves the queue, and all that waits ahead of it.
bool checkPlayList(const std::string& key, bool trim) {
    auto& queue = state.soundFileList;
    const auto found = std::ranges::find(queue, key, &PlayEntry::strKey);
    if (found == queue.end()) return false;
    if (!trim) return true;
    std::for_each(queue.begin(), found, [](const PlayEntry& skipped) { state.downloads.drop(skipped.strKey); });
    queue.erase(queue.begin(), found + 1);
    return true;
}

}  // namespace

void soundGetAndPlay(std::string_view key, int seconds, RichText2* richItem, bool immediate) {
    if (seconds < 1 || seconds > kLongestHeard) return;
    if (key.empty()) return immediate ? tell("无效的语音信息。") : void();
    if (key == playKey()) return;
    const PlayEntry entry{std::string(key), seconds, immediate};
    const bool waits = checkPlayList(entry.strKey, immediate);
    if (immediate) {
        state.bCurPlay = true;
        setPlayRichItem(richItem);
        state.soundFileList.push_front(entry);
    } else {
        if (waits || state.soundFileList.size() >= kMostWaiting) return;
        state.soundFileList.push_back(entry);
        state.downloads.append(entry);
    }
    checkPlaySound();
}

// An automatic message also waits for one that is still being fetched.
void checkPlaySound() {
    if (isInRecord() || state.soundFileList.empty() || (!state.soundFileList.front().bImmediate && !playKey().empty()))
        return state.downloads.tryDownloadSound();
    const PlayEntry entry = state.soundFileList.front();
    state.soundFileList.pop_front();
    playOneSoundInfo(entry);
}

void yieldToRecording() {
    if (playKey().empty()) return;
    silence();
    state.soundFileList.push_front(std::exchange(state.playing, {}));
}

const std::string& playKey() { return state.playing.strKey; }

void stopAll() {
    state.soundFileList.clear();
    resetRecording();
    state.downloads.clear();
    endMessage();
}

}  // namespace vuro::SoundRecMng
