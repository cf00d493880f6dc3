#pragma once

#include "features/team/TeamBoard.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The own team: a seat for each member, and what the player's place in it lets him do.
class TeamMemberUI final : public Page<TeamMemberUI> {
public:
    TeamMemberUI();
    void showSample() override;

private:
    void AfterCreate() override;
    void showTeamMember();
    void drawSeat(Widget& seat, const TeamMember* member);
    void drawOffers(Widget& seat, const TeamMember& member);
    void drawButtons();
    void checkShowNotcie();
};

}  // namespace vuro
