#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Edits the player's own team orders.
class FightControl final : public Page<FightControl> {
public:
    FightControl();

private:
    void AfterCreate() override;

    void InitData();
    void save();
    Widget& box(int type, size_t index) const;
};

}  // namespace vuro
