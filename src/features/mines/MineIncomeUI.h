#pragma once

#include "features/mines/Mines.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Collects what one mine has yielded, or all that have finished.
class MineIncomeUI final : public Page<MineIncomeUI> {
public:
    MineIncomeUI();

    void showMineIncome(int id);
    void showSample() override;

private:
    void AfterCreate() override;

    void drawAmount();
    void btnGet();
    void flyToBag(int64_t amount) const;

    int mMineId = Mines::kAll;
};

}  // namespace vuro
