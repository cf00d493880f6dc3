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
    bool isForStarFiends() const { return forStarFiends_; }
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override { forStarFiends_ = false; }
    void Reset() override;
    void redraw();

    TeamTarget target_;
    bool forStarFiends_ = false;
    Weak<EntryList> list_;
};

}  // namespace vuro
