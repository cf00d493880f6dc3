#pragma once

#include "features/chat/PlayerCards.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Another player's card, with what can be done with him.
class FriendsOpPanel final : public Page<FriendsOpPanel> {
public:
    FriendsOpPanel();
    void setFriendData(const PlayerCard& card) { card_ = card; }
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { card_ = {}; }
    void offer(std::string name, std::function<void(const PlayerCard&)> action);

    PlayerCard card_;
};

}  // namespace vuro
