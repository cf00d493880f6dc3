#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// What the player's fighting power is made of. A touch beside it closes it.
class FightingPowerUI final : public Page<FightingPowerUI> {
public:
    FightingPowerUI() : Page("FightingPowerUI") {}

    // "level", "gear" and "other"; without them it stays closed.
    void showByData(const Value& parts) {
        if (!parts.isTable() || !Show()) return;
        int64_t sum = 0;
        for (const char* part : {"level", "gear", "other"}) {
            sum += parts[part].toInt64();
            setText(part, parts[part].toInt64());
        }
        setText("degree", sum);
    }

    // Of its lower left corner, on a screen of 1280 x 720.
    void setRootPanelPos(Vec2 place) {
        if (IsShow()) get("rootPanel").setPosition(place);
    }

    void showSample() override { showByData(Value::table({{"level", 1860}, {"gear", 940}, {"other", 212}})); }

private:
    void AfterCreate() override { AddMask(true); }
};

}  // namespace vuro
