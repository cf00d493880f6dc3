#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class TableViewWrap;

// The level gifts. The hub's page shows the same state.
class LevelGiftsUI final : public Page<LevelGiftsUI> {
public:
    LevelGiftsUI() : Page("LevelGiftsUI") {}

private:
    void AfterCreate() override;
};

// The gifts of the first seven days in the order of the days. The hub's page shows the same state.
class SevenDaysGiftsUI final : public Page<SevenDaysGiftsUI> {
public:
    SevenDaysGiftsUI() : Page("SevenDaysGiftsUI") {}
    void showSample() override;

private:
    void AfterCreate() override;
    void setListView() const;

    Weak<TableViewWrap> listView;
};

}  // namespace vuro
