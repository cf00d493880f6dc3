#pragma once

#include "features/team/TeamBoard.h"
#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// For a player without a team: the teams that he may join, and the ways to one of his own.
class TeamCreateUI final : public Page<TeamCreateUI> {
public:
    TeamCreateUI();
    void setTypeData(int type, int subType);  // shows it on that target
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override;
    void redraw();

    TeamTarget target_;
    Weak<EntryList> list_;
};

}  // namespace vuro
