#include "core/Features.h"
#include "features/itemtips/HellRuleUI.h"
#include "features/itemtips/ItemTips.h"

namespace vuro {
namespace {

template <class Tip>
void registerTip(Features& features, std::string name) {
    features.window<Tip>(std::move(name))
        .opener("setItemOid", &Tip::setItemOid)
        .opener("setEquipOid", &Tip::setEquipOid)
        .opener("setShiPinOid", &Tip::setShiPinOid)
        .opener("setCloakOid", &Tip::setCloakOid)
        .opener("setItemId", &Tip::setItemId)
        .opener("setItemBind", &Tip::setItemBind)
        .opener("setItemQuality", &Tip::setItemQuality)
        .opener("setItemNumber", &Tip::setItemNumber)
        .opener("showSourceLayour", &Tip::showSourceLayour)
        .opener("setTipsPosition", &Tip::setTipsPosition)
        .opener("setTipsPositionX", &Tip::setTipsPositionX)
        .opener("setTipsOffsetX", &Tip::setTipsOffsetX);
}

}  // namespace

void registerItemTips(Features& features) {
    registerTip<ItemTips>(features, "ItemTips");
    registerTip<EquipTips>(features, "EquipTips");
    registerTip<PiFengTips>(features, "PiFengTips");
    registerTip<ItemSourceTips>(features, "ItemSourceTips");
    registerTip<ItemBaseTips>(features, "ItemBaseTips");
    features.window<HellRuleUI>("HellRuleUI")
        .opener("setDescKey", &HellRuleUI::setDescKey)
        .opener("setDesc", &HellRuleUI::setDesc);
}

}  // namespace vuro
