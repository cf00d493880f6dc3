#pragma once

#include "core/constants/Tasks.h"
#include "features/quest/TalkPage.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

// An NPC challenges the player, who fights or leaves.
class NpcFightConfirm final : public TalkPage, public Single<NpcFightConfirm> {
public:
    NpcFightConfirm() : TalkPage("NpcFightConfirm") {
        button("btnNotYet", [this] { Close(); });
        button("btnFight", [this] {
            Close();
            StoryTaskData::sendTalkToNpcActionType(g_NPCTALKTOACTION_FIGHT);
        });
    }

    // An empty challenge is what anyone would say.
    void setInfo(std::string_view name, int shape, std::string_view challenge) {
        if (!Show()) return;
        showNpcLine(challenge.empty() ? "想从这里过去，先问问我答不答应！你可敢与我一战？" : challenge, name, shape);
        get("imgMore").setVisible(false);
        get("answers").setVisible(true);
    }

    void showSample() override { setInfo("山贼头目", 1000204, ""); }

private:
    void onTap() override {}
};

}  // namespace vuro
