#pragma once

#include "features/guild/frame/Rows.h"
#include "ui/page/BasePage.h"

namespace vuro {

struct ActivityRow;

// The activities in which an item can be had: Show, then initData.
class FactionItemGet final : public Page<FactionItemGet> {
public:
    FactionItemGet() : Page("FactionItemGet") {}

    void initData(int itemId);
    void showSample() override;

private:
    void AfterCreate() override;
    void SetSelectIndex(int index);

    std::vector<const ActivityRow*> entries_;
    Rows rows_;
};

}  // namespace vuro
