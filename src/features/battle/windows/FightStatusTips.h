#pragma once

#include "features/battle/commands/TeamOrders.h"
#include "features/battle/popups/StatusTexts.h"
#include "ui/page/BasePage.h"

namespace vuro {

class TableViewWrap;

// One fighter's life and statuses, and the orders that the player can put over it for his team.
class FightStatusTips final : public Page<FightStatusTips> {
public:
    FightStatusTips();

    void InitInfo(const FighterTipInfo& info);  // after Show
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { showBtn = false; }

    void CheckStatusBtn();
    void CreateStatus(int category, bool first, int chosenButton);
    void InitData();
    void InitDesc();
    void createListUnit(Widget& cell, int index);
    void SetSelectIndex(int number);  // from 1
    void btnShow();

    std::vector<StatusTexts::Listed> mStatus;
    std::vector<int> mBtnInfo;  // the category of each button
    int mSel = 0, sevIndex = 0;
    std::vector<TeamOrders::Entry> data;
    TableViewWrap* listView = nullptr;
    bool showBtn = false;
};

}  // namespace vuro
