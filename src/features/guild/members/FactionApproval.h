#pragma once

#include "features/guild/frame/GuildPage.h"
#include "features/guild/members/MemberTable.h"

namespace vuro {

// The requests to join. The list changes only when the server says so.
class FactionApproval final : public GuildTab, public Single<FactionApproval> {
public:
    FactionApproval();

private:
    void fill() override;
    void showRights() const;
    void ShowPage();
    std::optional<Value> requestForSelected() const;
    void agree() const;

    MemberTable table_;
};

}  // namespace vuro
