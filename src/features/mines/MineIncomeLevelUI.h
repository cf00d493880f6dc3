#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The table of income by mine level.
class MineIncomeLevelUI final : public Page<MineIncomeLevelUI> {
public:
    MineIncomeLevelUI() : Page("MineIncomeLevelUI") {}

    void showSample() override;

private:
    void AfterCreate() override;
};

}  // namespace vuro
