#include "features/voice/register.h"

#include "core/Features.h"
#include "core/platform/JavaGameInterface.h"
#include "features/voice/SoundRecMng.h"

namespace vuro {

void registerVoice(Features& features) {
    features.start(SoundRecMng::initSoundRecord);
    features.reset(ResetStage::Notices, SoundRecMng::stopAll);
    JavaGameInterface::events().exiting.connect(SoundRecMng::closeSoundRecord);
}

}  // namespace vuro
