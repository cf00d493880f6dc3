#pragma once

#include "config/tasks/StoryTalkConf.h"
#include "features/quest/TalkPage.h"

namespace vuro {

// A story talk, a line a tap, also while a task runs by itself.
class StoryTaskNpcUI final : public TalkPage, public Single<StoryTaskNpcUI> {
public:
    StoryTaskNpcUI();

    void setInfo(int talkId, std::optional<int> taskId);  // its end confirms the task
    void setHandInLine(std::string_view text, std::string_view name, int shape);
    void setTalkData(std::string_view text, std::string_view name, int shape);  // one line, and nothing after it

    void showSample() override;

private:
    void BeforeClose() override;
    void onTap() override;

    void showNextLine();
    void finish();

    std::span<const StoryTalkRow> linesLeft_;
    std::function<void()> ended_;
    int voice_ = -1;
};

}  // namespace vuro
