#include "features/npc/NpcTalk.h"

#include "base/Clock.h"
#include "features/npc/NpcTalkUI.h"

namespace vuro::NpcTalk {

bool hasBeenHeard(double seconds) {
    const NpcTalkUI& window = NpcTalkUI::getInstance();
    return Clock::monotonic() - window.mBeginShowTime >= std::max(seconds, window.mSoundDuration);
}

bool answer(std::string_view wanted) { return NpcTalkUI::getInstance().answer(wanted); }

}  // namespace vuro::NpcTalk
