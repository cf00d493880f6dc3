#include "ui/cells/ItemTipChoice.h"

#include "config/items/ItemsConf.h"
#include "core/constants/Items.h"
#include "ui/cells/ItemGrid.h"
#include "ui/kit/baseFunc.h"
#include "ui/page/UIManager.h"
#include "ui/tips/SourceTip.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

// Windows whose cells show materials: the player wants to know where to get them.
constexpr std::string_view kCraftingWindows[] = {"PetEquipForgingUI", "PetDecomposeUI",   "PetEquipDevelopUI",
                                                 "EquipForging",      "DrugExtractionUI", "BabyFeed",
                                                 "BabyTrain"};
// The same, beside the piece that they improve.
constexpr std::string_view kUpgradeWindows[] = {"EquipUpQualityUI", "EquipUpStarUI", "EquipDownStarUI",
                                                "ShiPinUI",         "ZhuLingUI",     "ZhuLingXiaUI"};

void showPieceTip(std::string_view window, std::string_view setter, int64_t oid, int tipsType) {
    if (oid == 0) return;
    callUIFunction(window, setter, oid, tipsType);
    callUIFunction(window, "Show");
}

void showShelfTip(const ItemRow& row, int64_t oid) {
    if (row.isEquipment()) {
        showPieceTip("EquipTips", "setEquipOid", oid, g_ITEM_TIPS_SHELVES_TYPE);
    } else if (row.type == g_ITEM_TYPE_CLOAK) {
        showPieceTip("PiFengTips", "setEquipOid", oid, g_ITEM_TIPS_SHELVES_TYPE);
    } else if (row.type != g_ITEM_TYPE_PET_ITEM) {
        showPieceTip("ItemTips", "setItemOid", oid, g_ITEM_TIPS_SHELVES_TYPE);
    } else if (oid != 0) {
        callUIFunction("PetInfoUI", "showMyPetInfoByOid", oid);
    }
}

}  // namespace

void openItemTip(const ItemGrid& cell, Vec2 windowPoint) {
    const ItemRow* row = cell.itemId ? ItemsConf::getItemsDataByItemId(*cell.itemId) : nullptr;
    if (!row) return;
    if (UIManager::isShow("Shelves")) return showShelfTip(*row, cell.itemOid);

    const bool crafting = std::ranges::any_of(kCraftingWindows, UIManager::isShow);
    const bool upgrading = !crafting && std::ranges::any_of(kUpgradeWindows, UIManager::isShow);
    if (upgrading && row->type == g_ITEM_TYPE_ZHUANG_BEI) {
        showPieceTip("EquipTips", "setEquipOid", cell.itemOid, g_ITEM_TIPS_UP_QUALITY_TYPE);
    } else if (crafting || upgrading) {
        SourceTip{.itemId = row->id}.show();
    } else if (!cell.mbShowObjectDetail || !baseFunc::showSpecialItemTips(row->id)) {
        tips::show<TaskTip>(windowPoint, TaskTip::Data{.itemid = row->id, .itemQuality = cell.itemQuality});
    }
}

}  // namespace vuro
