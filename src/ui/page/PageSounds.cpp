#include "ui/page/PageSounds.h"

#include "core/audio/AudioMananger.h"

namespace vuro {

void PlayDefSound() { AudioMananger::getInstance().playEffect(valueToString(kUiSoundFolder, kClickSound)); }

void PlayLevelUpSound() { AudioMananger::getInstance().playEffect(valueToString(kUiSoundFolder, kLevelUpSound)); }

}  // namespace vuro
