#pragma once

#include "features/team/TeamBoard.h"
#include "ui/page/BasePage.h"

namespace vuro {

class TeamChangeTargetUI final : public Page<TeamChangeTargetUI> {
public:
    TeamChangeTargetUI();
    void showTeamChangeTargetUI(TeamTarget proposed);

private:
    void AfterCreate() override;
    void SetDesc();

    TeamTarget chosen_;
};

}  // namespace vuro
