#include "features/quest/NpcFightConfirm.h"

#include "core/constants/Tasks.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

NpcFightConfirm::NpcFightConfirm() : TalkPage("NpcFightConfirm") {
    button("btnNotYet", [this] { Close(); });
    button("btnFight", [this] {
        Close();
        StoryTaskData::sendTalkToNpcActionType(g_NPCTALKTOACTION_FIGHT);
    });
}

void NpcFightConfirm::setInfo(std::string_view name, int shape, std::string_view challenge) {
    if (!Show()) return;
    showNpcLine(challenge.empty() ? "想从这里过去，先问问我答不答应！你可敢与我一战？" : challenge, name, shape);
    get("imgMore").setVisible(false);
    get("answers").setVisible(true);
}

}  // namespace vuro
