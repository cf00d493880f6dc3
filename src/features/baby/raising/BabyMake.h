#pragma once

#include "features/baby/BabyPage.h"

namespace vuro {

// The making tab of the baby window.
class BabyMake final : public BabyTabPage, public Single<BabyMake> {
public:
    BabyMake();

    bool showIfGrown();  // else a notice

private:
    void AfterCreate() override;

    void UpdateInfo();
    void SelEnergy(int specialty);
    void makeNow();
};

}  // namespace vuro
