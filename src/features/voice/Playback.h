#pragma once

#include <string>
#include <string_view>

namespace vuro {
class RichText2;
}

// Listeners fetch a voice message by the key in its chat line, and play it.
namespace vuro::SoundRecMng {

// A tapped message (`immediate`) plays at once and moves the icon in `richItem`; the others wait their turn.
void soundGetAndPlay(std::string_view key, int seconds, RichText2* richItem, bool immediate);
const std::string& playKey();  // of the message that plays or is about to

void checkPlaySound();    // gives the next message its turn, if it may have it
void yieldToRecording();  // the message has its turn again afterwards

void stopAll();  // recording and playback, without a word; fetched files stay

}  // namespace vuro::SoundRecMng
