#include "features/baby/points/BabyPointSetUI.h"

#include "base/Log.h"
#include "config/combat/AbilityConf.h"
#include "core/constants/Items.h"
#include "engine/scene/Action.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/points/AttributeTip.h"
#include "features/baby/points/BabyPointAutoSetUI.h"
#include "features/baby/points/BaseAttributes.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

using namespace BabyWidgets;
using namespace BaseAttributes;

constexpr double kHoldSeconds = 0.5, kRepeatSeconds = 0.15;

}  // namespace

BabyPointSetUI::BabyPointSetUI() : BabyPage("BabyPointSetUI") {
    button("btnClose", [this] { leave(); });
    button("btnRecommend", [this] { recommend(); });
    button("btnConfirm", [this] { confirm(); });
    button("btnReset", [this] { wash(); });
}

void BabyPointSetUI::AfterCreate() {
    for (size_t index = 0; index < kKeys.size(); ++index) {
        wireStep(get(valueToString("add", kKeys[index])), index, 1);
        wireStep(get(valueToString("sub", kKeys[index])), index, -1);
    }
    wireTips();
    watchBaby([this] { updateAttrView(); });
    resetUIData();
    updateAttrView();
}

void BabyPointSetUI::wireStep(Widget& stepButton, size_t index, int step) {
    onTap(stepButton, [this, index, step] { changeAttrPoint(index, step); });
    stepButton.onTouch([this, index, step](Widget& held, TouchPhase phase) {
        if (phase == TouchPhase::Moved) return;
        held.stopAllActions();
        if (phase != TouchPhase::Began) return;
        const Action once = act::call([this, &held, index, step] {
            if (!changeAttrPoint(index, step)) held.stopAllActions();
        });
        held.runAction(
            act::sequence({act::delay(kHoldSeconds), act::forever(act::sequence({act::delay(kRepeatSeconds), once}))}));
    });
}

void BabyPointSetUI::wireTips() {
    Widget& tip = get("tipsLayer");
    AttributeTip::install(tip);
    const auto explain = [&](std::string_view key, std::initializer_list<std::string_view> prefixes) {
        for (const std::string_view prefix : prefixes) AttributeTip::explain(tip, get(valueToString(prefix, key)), key);
    };
    explain("ql", {"Label_", "val"});
    for (const std::string_view key : kKeys) explain(key, {"Label_", "val"});
    for (const auto& yield : BabyRules::yields()) explain(yield.key, {"Label_", "", "ch"});
}

bool BabyPointSetUI::changeAttrPoint(size_t index, int step) {
    if (step > 0 ? remaining() <= 0 : baseAttrAdd[index] <= 0) return false;
    baseAttrAdd[index] += step;
    updateAttrView();
    return true;
}

void BabyPointSetUI::updateAttrView() {
    const BabyRecord& baby = BabyData::GetData();
    if (!IsShow()) return;
    if (!baby.attributes) return cclogex("宝贝空属性");
    if (!baby.aptitudes) return cclogex("宝贝空资质");

    setText("valql", std::max(remaining(), 0));
    BabyPoints base{};
    for (size_t index = 0; index < kKeys.size(); ++index) {
        base[index] = int(baby.attribute(int(index)).value_or(0));
        setText(valueToString("val", kKeys[index]), base[index] + baseAttrAdd[index]);
        get(valueToString("sub", kKeys[index])).setVisible(baseAttrAdd[index] > 0);
        get(valueToString("add", kKeys[index])).setVisible(remaining() > 0);
    }
    for (const auto& yield : BabyRules::yields()) {
        const double value = baby.attribute(AbilityKeysConf::getDataById(yield.key)->index).value_or(0);
        setText(yield.key, AbilityKeysConf::changeDataByKey(yield.key, value));
        checkAttrChange(yield, base, (*baby.aptitudes)[yield.aptitude]);
    }
}

void BabyPointSetUI::checkAttrChange(const BabyRules::Yield& yield, const BabyPoints& base, int aptitude) {
    BabyPoints raised = base;
    for (size_t index = 0; index < raised.size(); ++index) raised[index] += baseAttrAdd[index];
    const int64_t gain = yield.of(raised, aptitude) - yield.of(base, aptitude);
    Widget& label = get(valueToString("ch", yield.key));
    label.setText(valueToString("+", gain));
    label.setVisible(gain >= 1);
}

void BabyPointSetUI::recommend() {
    if (remaining() < 0) return;
    const auto openPlan = [this] {
        BabyPointAutoSetUI::getInstance().setCallBack([this] {
            resetUIData();
            updateAttrView();
        });
        BabyPointAutoSetUI::getInstance().Show();
    };
    if (BabyRules::sum(BabyData::GetData().autoPlan) >= BabyRules::kPointsPerLevel) return openPlan();
    TipsLayer::Instance().showWarning("请确认是否需要设置自动分配潜力点？", openPlan, [this] { setRemommendPoint(); });
}

void BabyPointSetUI::setRemommendPoint() {
    const BabyRecord& baby = BabyData::GetData();
    const int rounds = std::max(remaining(), 0) / BabyRules::kPointsPerLevel;
    const BabyPoints shares = baby.hasAutoPlan()
                                  ? baby.autoPlan
                                  : recommendedShares(baby.aptitudes.value_or(BabyPoints{}), {LI, XIN, TI, NAI, MIN});
    for (size_t index = 0; index < shares.size(); ++index) baseAttrAdd[index] += rounds * shares[index];
    updateAttrView();
}

void BabyPointSetUI::confirm() {
    if (usePoint() <= 0) return tell("你还没有分配点数！");
    ask("你确定这样分配潜力点吗？", [this, points = baseAttrAdd] {
        BabyRequests::spendPoints(points);
        resetUIData();  // the old numbers stay until the baby's update
    });
}

void BabyPointSetUI::wash() {
    if (BabyData::GetData().pointsSpent == 0) return tell("你还没有分配过属性点，无需洗点");
    ask("洗点后将重置宝贝的所有潜力点，并需要消耗一个易髓丹，是否继续？", [] {
        if (BackpackData::getCountByItemId(g_ITEM_YI_SUI_DAN) > 0) return BabyRequests::washPoints();
        Purchase::showStarGeneralBuyById(g_ITEM_YI_SUI_DAN, 1);
    });
}

void BabyPointSetUI::leave() {
    if (usePoint() == 0) return Close();
    ask("你还有属性点分配后没有确认，你确定不分配这些属性点直接关闭吗？", [this] { Close(); });
}

}  // namespace vuro
