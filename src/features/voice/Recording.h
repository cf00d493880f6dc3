#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Signal.h"

namespace vuro {
class Widget;
}

// Voice messages: the player holds a button and speaks; letting go uploads the recording (Upload.h).
namespace vuro::SoundRecMng {

enum class RecStatus { Idle, Starting, Recording };

inline Signal<bool> sendTypeSwitched;  // true: letting go now cancels

bool initSoundRecord();  // false without a microphone
bool openSoundRecord();
bool closeSoundRecord();

// The voice button's touch: began, moved, and ended or cancelled.
bool startSoundRecord(int channel, int64_t chatId = 0);
void recordCheckTouchMoved(const Widget& button);
void endRecordSound(bool cancelled);

void switchSendType(bool cancel);
bool cancelSoundRecord();  // true when a recording was running
void resetRecording();     // without a word
RecStatus recStatus();
inline bool isInRecord(RecStatus status) { return recStatus() == status; }
inline bool isInRecord() { return recStatus() != RecStatus::Idle; }

// The last kept recording as MP3, as WAV with A-law, or as WAV with linear samples.
std::optional<std::string> saveRecordToFile(bool wav, bool pcm);
std::string getSaveFilePath(bool wav);  // another one at each call
void removeOldFiles();                  // of earlier runs; another client may share the folder

}  // namespace vuro::SoundRecMng
