#include "ui/tips/PieceTip.h"

#include "core/constants/Items.h"
#include "ui/page/UIManager.h"

namespace vuro {

void PieceTip::show() const {
    const bool cloak = itemType == g_ITEM_TYPE_CLOAK;
    const bool gear = cloak || itemType == g_ITEM_TYPE_ZHUANG_BEI || itemType == g_ITEM_TYPE_SHIPIN ||
                      itemType == g_ITEM_TYPE_PET_EQUIP;
    const auto tell = [tip = cloak  ? "PiFengTips"
                             : gear ? "EquipTips"
                                    : "ItemTips"](const char* member, auto... arguments) {
        UIManager::callUIFunction(tip, member, arguments...);
    };
    tell(gear ? "setEquipOid" : "setItemOid", oid, tipsType);
    tell("Show");
    if (x) tell("setTipsPositionX", double{*x});
    if (place) tell("setTipsPosition", double{place->x}, double{place->y});
}

}  // namespace vuro
