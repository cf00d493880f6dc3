#include "ui/page/PageSounds.h"

#include "core/audio/AudioMananger.h"

namespace vuro {

void PlayDefSound() { AudioMananger::getInstance().playEffect("sound/ui/btnChick.mp3"); }

void PlayLevelUpSound() { AudioMananger::getInstance().playEffect("sound/ui/levelUp.mp3"); }

}  // namespace vuro
