/*
 * Keeps a pending distribution of potential points beside the baby's own total, so the points left
 * to spend are worked out from both on demand and have no field of their own.
 */
#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// Spends the baby's potential points. Nothing is sent until the player confirms.
class BabyPointSetUI final : public BabyPage, public Single<BabyPointSetUI> {
public:
    BabyPointSetUI();

private:
    void AfterCreate() override;

    void wireStep(Widget& stepButton, size_t index, int step);
    void wireTips();
    bool changeAttrPoint(size_t index, int step);
    void updateAttrView();
    void checkAttrChange(const BabyRules::Yield& yield, const BabyPoints& base, int aptitude);
    void resetUIData() { baseAttrAdd = {}; }

    void recommend();
    void setRemommendPoint();
    void confirm();
    void wash();
    void leave();

    int usePoint() const { return BabyRules::sum(baseAttrAdd); }
    // Holding 20 points with 5 pending leaves 15; resetUIData brings it back to 20.
    int remaining() const { return BabyData::getPetPoint() - usePoint(); }

    BabyPoints baseAttrAdd{};  // pending
};

}  // namespace vuro
