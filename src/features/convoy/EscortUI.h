#pragma once

#include "features/convoy/CartNode.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The map of the convoy roads with the carts on them.
class EscortUI final : public Page<EscortUI> {
public:
    EscortUI();

    void showRobUI(int64_t charid);
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { leave(); }
    void leave();

    void updateEscortLines();
    void createEscortLines(const ConvoyCart& cart);
    CartNode* nodeOf(int64_t charid) const;
    void followOwnCart(CartNode& node);
    void removeAllPath();
    void updateCountTimes(int escorts, int robberies);

    void checkShowRobUI(CartNode& tapped);
    void playerSafeTimeCd(int64_t seconds);
    void showLog();
    void checkShowRedNote();

    int robTimes = 0;  // the escorts made today
    int64_t robTarget_ = 0;
};

}  // namespace vuro
