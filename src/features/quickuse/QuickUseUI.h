#pragma once

#include "features/quickuse/CornerPage.h"

namespace vuro {

struct BagItem;

// Shows what waits in `offers()`, one at a time, and then the gift guides. Closing drops the rest.
class QuickUseUI final : public CornerPage, public Single<QuickUseUI> {
public:
    QuickUseUI();

    void setItemInfo();  // the next offer
    void reOpen();       // after the equip guide
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void showPanel(bool ofItem);
    void drawItem(const BagItem& item);
    void checkDelayClick(int seconds);
    void accept();
    void checkLiBaoGuide();
    void endGuide();

    int64_t curOid_ = 0;
    std::string_view openurl_;
};

}  // namespace vuro
