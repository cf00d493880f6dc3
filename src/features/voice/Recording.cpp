/*
 * Records a voice message while a button is held and hands the file to the upload.
 * startSoundRecord sets the status to Starting and arms a short timer; startSoundRecordStep2 then
 * switches the recorder on and arms the time limit. Letting go, the time limit, a cancel and the
 * failures in between go through recEnd, which brings the status back to Idle. One state serves
 * the whole namespace, so there is one recording at a time. initSoundRecord has to succeed first,
 * since recorder() gives null until then.
 */
#include "features/voice/Recording.h"

#include <unistd.h>

#include <chrono>
#include <cmath>
#include <filesystem>

#include "base/Clock.h"
#include "base/Log.h"
#include "core/KMTimer.h"
#include "core/audio/AudioMananger.h"
#include "engine/audio/KMSoundRecordMng.h"
#include "engine/io/Files.h"
#include "engine/widget/Widget.h"
#include "features/voice/Playback.h"
#include "features/voice/SpeechRecognition.h"
#include "features/voice/Upload.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro::SoundRecMng {

namespace {

constexpr double kStartDelay = 0.4, kShortestPress = 1.1;
constexpr float kButtonMargin = 16;
constexpr int kLowestRate = 8000;
constexpr char kFileStart[] = "soundrec_";
constexpr std::chrono::days kFilesAreKept{7};
constexpr char kStartTimer[] = "SoundRecMng_waitForRec", kTimeoutTimer[] = "SoundRecMng_recTimeout";

enum class End {
    Cancelled = -5,
    TimedOut = -4,
    NotRecording = -3,
    StartedTwice = -1,
    Stopped = 0,
    NotOpen = 1,
    NotStarted = 2,
    Closed = 3,
    TooShort = 6,
    RecorderLost = 7,
};

struct State {
    RecStatus recStatus = RecStatus::Idle;
    bool recSendType = true;             // false: letting go cancels
    std::optional<double> recBeginTime;  // of the press that is held
    int64_t recBegTime = 0;
    int recDuration = 0;
    int sendChannel = 0;
    int64_t sendChatId = 0;
    bool bInit = false, bOpenRecord = false, bHasRecord = false;
    // Process 1234 starts at 34 * 10,000 + 1 = 340001, which leaves it 10,000 names before it
    // reaches those of process 1235.
    int saveIncKey = getpid() % 100 * 10'000 + 1;  // two clients may share a folder; later ones take the names again
} state;

KMSoundRecordMng* recorder() { return state.bInit ? KMSoundRecordMng::getInstance() : nullptr; }
int64_t wholeSeconds() { return static_cast<int64_t>(Clock::monotonic()); }

void closeRecUI() { UIManager::closeUI("SoundRecordingUI"); }

void showRecUI() {
    closeRecUI();
    UIManager::showUI("SoundRecordingUI");
}

void stopRecorder() {
    KMTimer::killTimer(kStartTimer);
    KMTimer::killTimer(kTimeoutTimer);
    state.recStatus = RecStatus::Idle;
    if (recorder()) recorder()->stopSoundRecord();
}

void sendRecording() {
    // Lengths from 1 to 15 pass, as kLongestSent is 16.
    if (state.recDuration <= 0 || state.recDuration >= kLongestSent) return tell("录音记录时间异常，录音失败。");
    const auto path = saveRecordToFile(false, false);
    if (!path) return tell("保存录音失败。");
    uploadSound(*path, "", state.recDuration, {state.sendChannel, state.sendChatId});
}

// The one exit of every attempt.
void recEnd(End code, std::string_view message = {}) {
    // The status must be Idle before the page closes: its BeforeClose calls cancelSoundRecord,
    // which would otherwise enter recEnd again and report a cancelled message.
    stopRecorder();
    closeRecUI();
    // saveRecordToFile refuses to work while this is false, so it is set before sendRecording. The
    // message is shown only when nothing was kept.
    state.bHasRecord = code == End::Stopped || code == End::TimedOut;
    if (state.bHasRecord) {
        sendRecording();
    } else if (!message.empty()) {
        tell(message);
    }
    AudioMananger::getInstance().resumeMusic();
    checkPlaySound();
}

int recordedSeconds(const KMSoundRecordMng& from) {
    // Without a usable rate or any data the clock decides, and the added 1 makes up for the
    // fractions cut off: from second 100 to second 103 gives 4.
    if (from.getSampleRate() < kLowestRate || from.getDataSize() == 0)
        return static_cast<int>(wholeSeconds() - state.recBegTime + 1);
    // Two bytes make a sample: 40,000 bytes at 8000 Hz are 20,000 samples or 2.5 seconds, which
    // gives 3.
    return static_cast<int>(std::ceil(static_cast<double>(from.getDataSize()) / 2 / from.getSampleRate()));
}

void stopSoundRecord(bool timedOut) {
    if (!state.bOpenRecord) return recEnd(End::Closed, "录音引擎已经关闭，正确停止录音。");
    if (state.recStatus != RecStatus::Recording) return recEnd(End::NotRecording, "错误的录音关闭状态。");
    if (!recorder()) return recEnd(End::RecorderLost, "录音异常，停止录音。");
    stopRecorder();
    state.recDuration = recordedSeconds(*recorder());
    if (timedOut) return recEnd(End::TimedOut, "录音超时，停止录音。");
    // Lengths measured from the data are rounded up, so up to one full second comes out as 1 and
    // is dropped.
    if (state.recDuration <= 1) return recEnd(End::TooShort, "录音时间太短。");
    recEnd(End::Stopped, "停止录音。");
}

void cancelAndTell() {
    if (cancelSoundRecord()) tell("语音消息已取消。");
}

void recSoundTimeout() { state.recSendType ? stopSoundRecord(true) : cancelAndTell(); }

void startSoundRecordStep2() {
    if (!state.bOpenRecord) return recEnd(End::NotOpen, "没有启动录音引擎，无法录音(2)。");
    if (state.recStatus != RecStatus::Starting) return;
    state.recStatus = RecStatus::Recording;
    AudioMananger::getInstance().stopAllEffects();
    if (!recorder()) return recEnd(End::NotStarted, "初始化录音失败");
    if (const int error = recorder()->startSoundRecord())
        return recEnd(End::NotStarted, valueToString("开始录音失败，错误号：", error));
    state.recBegTime = wholeSeconds();
    state.recDuration = 0;
    KMTimer::delayCall(kTimeoutTimer, recMaxTime, recSoundTimeout);
}

// False for a press that is too young to count as holding the button.
bool checkRecBeginTime() { return !state.recBeginTime || Clock::monotonic() >= *state.recBeginTime + kShortestPress; }

}  // namespace

bool initSoundRecord() {
    if (!KMSoundRecordMng::getInstance()) return false;
    // bInit has to be set before openSoundRecord, because recorder() depends on it. The exchange
    // also makes the speech token a matter of the first success only.
    if (!std::exchange(state.bInit, true)) tryInitSpeechRecognition();
    openSoundRecord();
    return true;
}

bool openSoundRecord() {
    if (!state.bOpenRecord && recorder()) state.bOpenRecord = recorder()->openSoundRecord() == 0;
    return state.bOpenRecord;
}

bool closeSoundRecord() {
    if (!recorder()) return false;
    if (std::exchange(state.bOpenRecord, false)) recorder()->closeSoundRecord();
    return true;
}

bool startSoundRecord(int channel, int64_t chatId) {
    if (!state.bOpenRecord) {
        recEnd(End::NotOpen, "没有启动录音引擎，无法录音(1)。");
        return false;
    }
    if (isInRecord()) {
        recEnd(End::StartedTwice, "录音已经开始了。");
        return true;
    }
    state.sendChannel = channel;
    state.sendChatId = chatId;
    state.recSendType = true;
    state.recBeginTime = Clock::monotonic();
    // The status is still Idle here, so closing a leftover page doesn't cancel the attempt that is
    // about to begin.
    showRecUI();
    AudioMananger::getInstance().stopAllEffects();
    AudioMananger::getInstance().pauseMusic();
    yieldToRecording();
    state.recStatus = RecStatus::Starting;
    KMTimer::delayCall(kStartTimer, kStartDelay, startSoundRecordStep2);
    return true;
}

void recordCheckTouchMoved(const Widget& button) {
    const Vec2 finger = button.toLocal(button.touchMovePoint());
    // On a button 100 wide, x from -16 to 116 still means sending.
    switchSendType(finger.x < -kButtonMargin || finger.y < -kButtonMargin ||
                   finger.x > button.width() + kButtonMargin || finger.y > button.height() + kButtonMargin);
}

void switchSendType(bool cancel) {
    // recSendType is the opposite of cancel, so unequal values mean that nothing changes.
    // Listeners get no signal for moves that stay on one side.
    if (state.recSendType != cancel) return;
    state.recSendType = !cancel;
    sendTypeSwitched(cancel);
}

// When the time limit has already ended the recording, letting go finds the status Idle and only
// resets the fields of the press.
void endRecordSound(bool cancelled) {
    if (!checkRecBeginTime()) {
        cancelSoundRecord();
        tell("长按按钮启动录音，放开按钮发送语音！");
    } else if (cancelled || !state.recSendType) {
        cancelAndTell();
    } else if (isInRecord()) {
        cclog("停止录音");
        stopSoundRecord(false);
    }
    state.recSendType = true;
    state.recBeginTime.reset();
}

bool cancelSoundRecord() {
    if (!isInRecord()) return false;
    recEnd(End::Cancelled);
    return true;
}

void removeOldFiles() {
    std::error_code ignored;
    const auto oldest = std::filesystem::file_time_type::clock::now() - kFilesAreKept;
    for (const auto& entry : std::filesystem::directory_iterator(Files::writableFolder(), ignored)) {
        if (entry.path().filename().string().starts_with(kFileStart) && entry.last_write_time(ignored) < oldest)
            Files::removeFile(entry.path());
    }
}

RecStatus recStatus() { return state.recStatus; }

void resetRecording() {
    cancelSoundRecord();
    // cancelSoundRecord does nothing when idle, so a recording kept earlier has to be forgotten
    // here.
    state.bHasRecord = false;
    state.recSendType = true;
    state.recBeginTime.reset();
}

std::optional<std::string> saveRecordToFile(bool wav, bool pcm) {
    if (!state.bHasRecord) return std::nullopt;
    const std::string path = getSaveFilePath(wav);
    // bHasRecord becomes true only after stopSoundRecord has found a recorder, so there is one to
    // ask.
    const bool saved = !wav  ? recorder()->SaveToMP3File(path)
                       : pcm ? recorder()->SaveToPCMWavFile(path)
                             : recorder()->SaveToALAWWavFile(path);
    return saved ? std::optional(path) : std::nullopt;
}

// Recordings and fetched messages draw on the same counter, so one doesn't overwrite the other
// within a run.
std::string getSaveFilePath(bool wav) {
    return valueToString(Files::writableFolder(), "/", kFileStart, state.saveIncKey++, wav ? ".wav" : ".mp3");
}

}  // namespace vuro::SoundRecMng
