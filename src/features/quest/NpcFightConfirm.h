#pragma once

#include "features/quest/TalkPage.h"

namespace vuro {

// An NPC challenges the player, who fights or leaves.
class NpcFightConfirm final : public TalkPage, public Single<NpcFightConfirm> {
public:
    NpcFightConfirm();

    void setInfo(std::string_view name, int shape, std::string_view challenge);  // empty: what anyone would say
    void showSample() override { setInfo("山贼头目", 1000204, ""); }

private:
    void onTap() override {}
};

}  // namespace vuro
