#include "features/baby/points/BabyPointAutoSetUI.h"

#include "features/baby/BabyWidgets.h"
#include "features/baby/points/BaseAttributes.h"
#include "model/baby/BabyRequests.h"
#include "ui/notice/Tell.h"

namespace vuro {

using namespace BabyWidgets;
using namespace BaseAttributes;

BabyPointAutoSetUI::BabyPointAutoSetUI() : BabyPage("BabyPointAutoSetUI") {
    helpButton("helpBtn", "BabyAutoSetPoint");
    button("okBtn", [this] { BabyData::GetData().hasAutoPlan() ? BabyRequests::setAutoPlan({}) : sendPoint(); });
    for (size_t index = 0; index < kKeys.size(); ++index) {
        button(valueToString("add", kKeys[index]), [this, index] { changeAttrPoint(index, 1); });
        button(valueToString("sub", kKeys[index]), [this, index] { changeAttrPoint(index, -1); });
    }
}

void BabyPointAutoSetUI::AfterCreate() {
    const BabyRecord& baby = BabyData::GetData();
    baseAttrAdd = baby.hasAutoPlan()
                      ? baby.autoPlan
                      : recommendedShares(baby.aptitudes.value_or(BabyPoints{}), {LI, TI, MIN, NAI, XIN});
    watchBaby([this] { updateViewDisplay(); });
    updateViewDisplay();
}

void BabyPointAutoSetUI::changeAttrPoint(size_t index, int step) {
    if (step > 0 ? getPetPoint() <= 0 : baseAttrAdd[index] <= 0) return;
    baseAttrAdd[index] += step;
    updateViewDisplay();
}

void BabyPointAutoSetUI::updateViewDisplay() {
    const bool planned = BabyData::GetData().hasAutoPlan();
    setText("labelTxt", planned ? "取消" : "确定");
    setChildWidgetVisible("planTxt", planned);
    setText("leftPointsTxt", getPetPoint());
    for (size_t index = 0; index < kKeys.size(); ++index) {
        setText(valueToString("val", kKeys[index]), baseAttrAdd[index]);
        get(valueToString("sub", kKeys[index])).setVisible(baseAttrAdd[index] > 0);
        get(valueToString("add", kKeys[index])).setVisible(getPetPoint() > 0);
    }
}

void BabyPointAutoSetUI::sendPoint() {
    if (getPetPoint() > 0) return tell(valueToString("你还有", getPetPoint(), "点尚未分配，请先分配完！"));
    ask("启用自动配点时会立即对剩余潜力点进行分配，确定要启用吗？", [this, shares = baseAttrAdd] {
        if (callback) callback();
        BabyRequests::setAutoPlan(shares);
    });
}

}  // namespace vuro
