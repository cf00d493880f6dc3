#pragma once

#include "features/convoy/Convoy.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Which of the carts that lie on top of each other is meant.
class EscortPlayerListUI final : public Page<EscortPlayerListUI> {
public:
    EscortPlayerListUI();

    void removeAllPlayer() { carts_.clear(); }
    void addPlayer(const ConvoyCart& cart) { carts_.push_back(cart); }
    void showSample() override;

private:
    void AfterCreate() override { setPlayerList(); }
    void setPlayerList();
    void Reset() override { removeAllPlayer(); }
    void showRobUI(const ConvoyCart& cart);

    std::vector<ConvoyCart> carts_;
};

}  // namespace vuro
