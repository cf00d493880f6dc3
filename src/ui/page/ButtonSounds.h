#pragma once

#include <map>
#include <string>
#include <string_view>

namespace vuro {

// What single buttons play in place of the usual click: files of "sound/ui", by window and widget.
using ButtonSounds = std::map<std::string, std::map<std::string, std::string, std::less<>>, std::less<>>;
ButtonSounds& soundConf();

std::string GetSoundPath(std::string_view className, std::string_view widgetName);

}  // namespace vuro
