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

void NpcFightConfirm::setInfo(std::string_view name, int shape) {
    if (!Show()) return;
    showNpcLine("想从这里过去，先问问我答不答应！你可敢与我一战？", name, shape);
    get("imgMore").setVisible(false);
    get("answers").setVisible(true);
}

}  // namespace vuro
