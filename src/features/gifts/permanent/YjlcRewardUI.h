#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The first tier of the permanent cumulative recharge. Its button buys the cheapest recharge there is.
class YjlcOneRewardUI final : public Page<YjlcOneRewardUI> {
public:
    YjlcOneRewardUI() : Page("YjlcOneRewardUI") {}
    void showSample() override;

private:
    void AfterCreate() override;
    void setInfoData() const;
};

// The further tiers, one on each tab.
class YjlcTwoRewardUI final : public Page<YjlcTwoRewardUI> {
public:
    YjlcTwoRewardUI();
    void showSample() override;

private:
    void AfterCreate() override;
    void setSelectedTabBtn(int position);
    void setInfoData() const;

    int selectedTabBtnIndex = 0;
};

}  // namespace vuro
