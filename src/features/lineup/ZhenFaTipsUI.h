#pragma once

#include "features/lineup/Assistants.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The choice of a formation, with what it gives to each of the five positions.
class ZhenFaTipsUI final : public Page<ZhenFaTipsUI> {
public:
    ZhenFaTipsUI() : Page("ZhenFaTipsUI") {}

    void ShowUIByData(const AssistantSlots& lineUp, int lineUpType, int formation);
    void SetTeamPos(int formation);
    void showSample() override;

    bool initPos = false;  // it waits for the server's word on a choice
    Signal<int> chosen;

private:
    void AfterCreate() override;
    void choose(int formation);

    AssistantSlots lineUp_{};
    int lineUpType_ = 0, formation_ = 0;
};

}  // namespace vuro
