/*
 * Picks the tip for a touched item cell from the pages shown at that moment and the item's row.
 * The first fitting case wins: the "Shelves" window, then pages that ask for sources, then those
 * that ask for sources or pieces, and last the general tip at the touch point.
 */
#include "ui/cells/ItemTipChoice.h"

#include "config/items/ItemsConf.h"
#include "ui/cells/ItemGrid.h"
#include "ui/kit/baseFunc.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/tips/PieceTip.h"
#include "ui/tips/SourceTip.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {
namespace {

bool isOpenPageWith(BasePage::CellTip tip) {
    return std::ranges::any_of(BasePage::openPages(),
                               [tip](const BasePage* page) { return page->IsShow() && page->cellTip() == tip; });
}

void showPieceTip(const ItemRow& row, int64_t oid, int tipsType) {
    // An oid of 0, the default in a cell, means there is no held piece to describe, so nothing
    // opens.
    if (oid != 0) PieceTip{.oid = oid, .itemType = row.type, .tipsType = tipsType}.show();
}

}  // namespace

void openItemTip(const ItemGrid& cell, Vec2 windowPoint) {
    const ItemRow* row = cell.itemId ? ItemsConf::getItemsDataByItemId(*cell.itemId) : nullptr;
    if (!row) return;
    if (UIManager::isShow("Shelves")) {
        if (row->type != g_ITEM_TYPE_PET_ITEM) return showPieceTip(*row, cell.itemOid, g_ITEM_TIPS_SHELVES_TYPE);
        if (cell.itemOid != 0) UIManager::callUIFunction("PetInfoUI", "showMyPetInfoByOid", cell.itemOid);
        return;
    }

    const bool sources = isOpenPageWith(BasePage::CellTip::Source);
    // A source page wins when both kinds are open, so equipment then gets the source tip too.
    const bool pieces = !sources && isOpenPageWith(BasePage::CellTip::SourceOrPiece);
    if (pieces && row->type == g_ITEM_TYPE_ZHUANG_BEI) {
        showPieceTip(*row, cell.itemOid, g_ITEM_TIPS_UP_QUALITY_TYPE);
    } else if (sources || pieces) {
        SourceTip{.itemId = row->id}.show();
    } else if (!cell.mbShowObjectDetail || !baseFunc::showSpecialItemTips(row->id)) {
        tips::show<TaskTip>(windowPoint, TaskTip::Data{.itemid = row->id, .itemQuality = cell.itemQuality});
    }
}

}  // namespace vuro
