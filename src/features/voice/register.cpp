/*
 * Hooks voice recording and playback into the program: two windows by name, two steps at start,
 * SoundRecMng::stopAll at the Notices reset, and closeSoundRecord when the game's exiting signal
 * fires.
 */
#include "core/Features.h"
#include "core/platform/JavaGameInterface.h"
#include "features/voice/Playback.h"
#include "features/voice/Recording.h"
#include "features/voice/SoundPlayUI.h"
#include "features/voice/SoundRecordingUI.h"

namespace vuro {

void registerVoice(Features& features) {
    features.window<SoundRecordingUI>("SoundRecordingUI");
    features.window<SoundPlayUI>("SoundPlayUI");
    features.start(SoundRecMng::initSoundRecord);
    features.start(SoundRecMng::removeOldFiles);
    features.reset(ResetStage::Notices, SoundRecMng::stopAll);
    JavaGameInterface::events().exiting.connect(SoundRecMng::closeSoundRecord);
}

}  // namespace vuro
