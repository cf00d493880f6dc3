#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What the player's fighting power is made of. A touch beside it closes it.
class FightingPowerUI final : public Page<FightingPowerUI> {
public:
    FightingPowerUI() : Page("FightingPowerUI") {}

    void showByData(const Value& parts);  // "level", "gear" and "other"; without them it stays closed
    void setRootPanelPos(Vec2 place);     // of its lower left corner, on a screen of 1280 x 720
    void showSample() override;

private:
    void AfterCreate() override { AddMask(true); }
};

}  // namespace vuro
