#pragma once

#include <string_view>

namespace vuro {

inline constexpr std::string_view kUiSoundFolder = "sound/ui/";
inline constexpr std::string_view kClickSound = "btnChick.mp3";
inline constexpr std::string_view kLevelUpSound = "levelUp.mp3";

void PlayDefSound();
void PlayLevelUpSound();

}  // namespace vuro
