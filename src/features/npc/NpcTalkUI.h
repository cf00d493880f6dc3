#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// An NPC speaks, and offers the tasks and services of NpcFuncData. A tap beside the options dismisses it.
class NpcTalkUI final : public Page<NpcTalkUI> {
public:
    NpcTalkUI() : Page("NpcTalkUI") {}

    void setNpcTalkSoundId(std::optional<int> soundId) { soundId_ = soundId; }  // for the next Show
    // The text is markup; `body` is a shape of RoleShapeConf, else a body, or 0 for no portrait.
    // `dismissed` runs once, and only when the player ends the talk.
    void setInfo(std::string_view text, std::string_view name, int body, std::function<void()> dismissed = {});
    void setBtn();
    void showLine(std::string_view text, std::string_view name, int body, int soundId);  // opens it, without options
    bool answer(std::string_view wanted);                                                // see NpcTalk.h

    void showSample() override;

    double mBeginShowTime = 0, mSoundDuration = 0;  // seconds

private:
    struct Option {
        std::string label;
        std::function<void()> chosen;
    };

    void AfterCreate() override;
    void BeforeClose() override;

    void showPortrait(int body);
    void addOption(std::string_view label, std::string_view sign, std::function<void()> chosen);
    void choose(Option option);
    void dismiss();

    std::vector<Option> options_;
    std::optional<int> soundId_;
    int voice_ = -1;
    std::function<void()> dismissed_;
};

}  // namespace vuro
