#pragma once

#include <string>
#include <string_view>

// The rules that a line or a recording has to pass. Each refusal is told to the player.
namespace vuro::Sending {

// `mention` goes in front. True when the line went out; it shows once the server sends it back.
bool say(std::string_view channel, const std::string& typed, const std::string& mention = {});
bool shout(const std::string& typed);  // through the loudspeaker

bool mayEnter(std::string_view channel);   // guild and team ask for membership
bool mayRecord(std::string_view channel);  // starts the channel's pause between recordings
bool checkSoundSendCost(std::string_view channel);

void Reset();

}  // namespace vuro::Sending
