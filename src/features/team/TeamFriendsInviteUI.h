#pragma once

#include <set>

#include "ui/list/EntryList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Whom the player can invite: his friends who are online, and the players around him.
class TeamFriendsInviteUI final : public Page<TeamFriendsInviteUI> {
public:
    TeamFriendsInviteUI() : Page("TeamFriendsInviteUI") {}
    static void showInviteDialog(const Value& invitation);
    void showSample() override;

private:
    void AfterCreate() override;
    void redraw();

    Weak<EntryList> list_;
    std::set<int64_t> invited_;  // since the window was opened
};

}  // namespace vuro
