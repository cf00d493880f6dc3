#include "features/itemtips/register.h"

#include "core/Features.h"
#include "features/itemtips/HellRuleUI.h"
#include "features/itemtips/ItemTips.h"

namespace vuro {
namespace {

template <class Tip>
void registerTip(Features& features, std::string name) {
    features.window<Tip>(std::move(name))
        .method("setItemOid", &Tip::setItemOid)
        .method("setEquipOid", &Tip::setEquipOid)
        .method("setShiPinOid", &Tip::setShiPinOid)
        .method("setCloakOid", &Tip::setCloakOid)
        .method("setItemId", &Tip::setItemId)
        .method("setItemBind", &Tip::setItemBind)
        .method("setItemQuality", &Tip::setItemQuality)
        .method("setItemNumber", &Tip::setItemNumber)
        .method("showSourceLayour", &Tip::showSourceLayour)
        .method("setTipsPosition", &Tip::setTipsPosition)
        .method("setTipsPositionX", &Tip::setTipsPositionX)
        .method("setTipsOffsetX", &Tip::setTipsOffsetX);
}

}  // namespace

void registerItemTips(Features& features) {
    registerTip<ItemTips>(features, "ItemTips");
    registerTip<EquipTips>(features, "EquipTips");
    registerTip<PiFengTips>(features, "PiFengTips");
    registerTip<ItemSourceTips>(features, "ItemSourceTips");
    registerTip<ItemBaseTips>(features, "ItemBaseTips");
    features.window<HellRuleUI>("HellRuleUI")
        .method("setDescKey", &HellRuleUI::setDescKey)
        .method("setDesc", &HellRuleUI::setDesc);
}

}  // namespace vuro
