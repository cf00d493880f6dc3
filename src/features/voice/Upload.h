#pragma once

#include <cstdint>
#include <string>

#include "base/Signal.h"

// A recording is uploaded under a new key, and a chat line names that key.
namespace vuro::SoundRecMng {

inline constexpr int recMaxTime = 11;  // seconds, as for all lengths
inline constexpr int kLongestSent = recMaxTime + 5, kLongestHeard = recMaxTime + 10;

struct Addressee {
    int channel = 0;
    int64_t chatId = 0;  // the friend's character, on the friend channel
};

// The server doesn't echo a voice line on the friend channel: here are its text and the friend.
inline Signal<const std::string&, int64_t> sentToFriend;

std::string createRandKey();
// The chat line follows when the file has arrived; a failure is shown.
void uploadSound(const std::string& path, const std::string& text, int seconds, Addressee to);

}  // namespace vuro::SoundRecMng
