#include "ui/page/PageSounds.h"

#include "base/Clock.h"
#include "core/audio/AudioMananger.h"
#include "ui/page/ButtonSounds.h"

namespace vuro {

namespace {

std::string soundFile(std::string_view name) { return valueToString("sound/ui/", name); }

}  // namespace

ButtonSounds& soundConf() {
    static ButtonSounds sounds;
    return sounds;
}

std::string GetSoundPath(std::string_view className, std::string_view widgetName) {
    if (const auto page = soundConf().find(className); page != soundConf().end()) {
        const auto own = page->second.find(widgetName);
        if (own != page->second.end()) return soundFile(own->second);
    }
    return soundFile("btnChick.mp3");
}

void PlayDefSound() { AudioMananger::getInstance().playEffect(GetSoundPath({}, {})); }

void PlayLevelUpSound() {
    constexpr double kTogether = 0.3;
    static double nextStart = 0;
    if (Clock::monotonic() < nextStart) return;
    nextStart = Clock::monotonic() + kTogether;
    AudioMananger::getInstance().playEffect(soundFile("levelUp.mp3"));
}

}  // namespace vuro
