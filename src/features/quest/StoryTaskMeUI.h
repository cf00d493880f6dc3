#pragma once

#include "features/quest/TalkPage.h"
#include "world/tasks/TaskTalks.h"

namespace vuro {

// The player's last word before a hand-in.
class StoryTaskMeUI final : public TalkPage, public Single<StoryTaskMeUI> {
public:
    StoryTaskMeUI() : TalkPage("StoryTaskMeUI") {}

    void setInfo(std::string_view text) {
        if (Show()) showOwnLine(text);
    }
    void showSample() override { setInfo("幸不辱命，东西带到了。"); }

private:
    void onTap() override {
        Close();
        StoryTaskData::sendTalkToNpc();
    }
};

}  // namespace vuro
