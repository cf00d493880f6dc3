#pragma once

#include "features/baby/raising/BabyItemPage.h"

namespace vuro {

// Changes the baby's specialty; the server draws the new one.
class BabyEnergy final : public BabyItemPage, public Single<BabyEnergy> {
public:
    BabyEnergy();

private:
    void showInformation() override;
    void change();
};

}  // namespace vuro
