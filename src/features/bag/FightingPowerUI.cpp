#include "features/bag/FightingPowerUI.h"

namespace vuro {

void FightingPowerUI::showByData(const Value& parts) {
    if (!parts.isTable() || !Show()) return;
    int64_t sum = 0;
    for (const char* part : {"level", "gear", "other"}) {
        sum += parts[part].toInt64();
        setText(part, parts[part].toInt64());
    }
    setText("degree", sum);
}

void FightingPowerUI::setRootPanelPos(Vec2 place) {
    if (IsShow()) get("rootPanel").setPosition(place);
}

void FightingPowerUI::showSample() { showByData(Value::table({{"level", 1860}, {"gear", 940}, {"other", 212}})); }

}  // namespace vuro
