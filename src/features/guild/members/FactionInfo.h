#pragma once

#include "features/guild/frame/GuildPage.h"
#include "features/guild/members/MemberTable.h"

namespace vuro {

struct PlayerCard;

// The guild's figures, its notice, and the members who are online.
class FactionInfo final : public GuildTab, public Single<FactionInfo> {
public:
    FactionInfo();

private:
    void fill() override;

    void SetInfo() const;
    void SetOnlineMember();
    void editNotice();
    void takeNotice();
    void askForCard(int64_t charId);
    void showMenu(const PlayerCard& card);
    void goToGuildMap();

    MemberTable online_;
    int64_t selectCharId = 0;  // whose card the menu waits for
};

}  // namespace vuro
