#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Signal.h"

namespace vuro {
class RichText2;
class Widget;
}  // namespace vuro

// Voice messages. The player holds a button and speaks; the recording is uploaded under a new key, and a chat line
// names that key. Listeners fetch the file by it and play it.
namespace vuro::SoundRecMng {

inline constexpr int recMaxTime = 11;  // seconds
inline constexpr int kLongestSent = recMaxTime + 5, kLongestHeard = recMaxTime + 10;

enum class RecStatus { Idle, Starting, Recording };

struct Addressee {
    int channel = 0;
    int64_t chatId = 0;  // the friend's character, on the friend channel
};

struct Events {
    Signal<bool> sendTypeSwitched;  // true: letting go now cancels
    // The server doesn't echo a voice line on the friend channel: here are its text and the friend.
    Signal<const std::string&, int64_t> sentToFriend;
};
Events& events();

bool initSoundRecord();  // false without a microphone
bool openSoundRecord();
bool closeSoundRecord();

// The voice button's touch: began, moved, and ended or cancelled.
bool startSoundRecord(int channel, int64_t chatId = 0);
void recordCheckTouchMoved(const Widget& button);
void endRecordSound(bool cancelled);

void switchSendType(bool cancel);
bool cancelSoundRecord();  // true when a recording was running
RecStatus recStatus();
inline bool isInRecord(RecStatus status) { return recStatus() == status; }
inline bool isInRecord() { return recStatus() != RecStatus::Idle; }

// The last kept recording as MP3, as WAV with A-law, or as WAV with linear samples.
std::optional<std::string> saveRecordToFile(bool wav, bool pcm);
std::string getSaveFilePath(bool wav);  // another one at each call

std::string createRandKey();
// The chat line follows when the file has arrived; a failure is shown.
void uploadSound(const std::string& path, const std::string& text, int seconds, Addressee to);

// A tapped message (`immediate`) plays at once and moves the icon in `richItem`; the others wait their turn.
void soundGetAndPlay(std::string_view key, int seconds, RichText2* richItem, bool immediate);
const std::string& playKey();  // of the message that plays or is about to

void stopAll();  // recording and playback, without a word; fetched files stay

}  // namespace vuro::SoundRecMng
