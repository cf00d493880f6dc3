#pragma once

#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Who asks to join the team.
class TeamApplyUI final : public Page<TeamApplyUI> {
public:
    TeamApplyUI();
    void showSample() override;

private:
    void AfterCreate() override;
    void redraw();

    Weak<EntryList> list_;
};

}  // namespace vuro
