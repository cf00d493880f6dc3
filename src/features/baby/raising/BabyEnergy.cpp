/*
 * Shows the baby's specialty with its description and requests a new one in exchange for the
 * page's item. The base page calls showInformation on each redraw, so the text follows the record.
 */
#include "features/baby/raising/BabyEnergy.h"

#include "config/combat/baby/BabyEnergyConf.h"
#include "engine/widget/ScrollView.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/text/RichItems.h"

namespace vuro {

constexpr int kHelpText = 66;

BabyEnergy::BabyEnergy() : BabyItemPage("BabyEnergy", {BabyRules::kSpecialtyPill}, kHelpText) {
    button("btnUse", [this] { change(); });
}

void BabyEnergy::showInformation() {
    const int specialty = BabyData::GetData().specialty;
    const BabyEnergyRow* row = BabyEnergyConf::getInfo(specialty);
    setText("txtEnergy", valueToString("当前专精：", BabyData::GetZhuanJingName(specialty)));
    // A specialty without a row clears the description.
    SetScrollViewRichText(&get<ScrollView>("PanelItem"), row ? row->desc : "");
}

void BabyEnergy::change() {
    if (BackpackData::getCountByItemId(mItemId) > 0) return BabyRequests::changeSpecialty();
    tell("易精丹数量不足");
    // The request travels as the purchase's callback instead of being sent here.
    Purchase::aotoBuyItemById(mItemId, 1, BabyRequests::changeSpecialty);
}

}  // namespace vuro
