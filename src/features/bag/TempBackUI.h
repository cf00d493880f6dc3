#pragma once

#include "features/bag/parts/ItemSlot.h"
#include "ui/page/BasePage.h"

namespace vuro {

// What found no room in the bag.
class TempBackUI final : public Page<TempBackUI> {
public:
    TempBackUI();
    void showSample() override;

private:
    void AfterCreate() override;

    ItemSelection selection_;
};

}  // namespace vuro
