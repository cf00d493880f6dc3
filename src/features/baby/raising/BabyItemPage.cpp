/*
 * Runs the common part of the pages that use an item on the baby: it draws one slot per listed
 * item, remembers the chosen one and redraws on baby or bag changes. A derived page fills the rest
 * in showInformation, which comes last in each redraw and can rely on mItemId.
 */
#include "features/baby/raising/BabyItemPage.h"

#include "config/items/ItemsConf.h"
#include "engine/widget/ProgressBar.h"
#include "features/baby/BabyWidgets.h"
#include "model/items/BackpackData.h"
#include "ui/page/OnTap.h"

namespace vuro {

using namespace BabyWidgets;

BabyItemPage::BabyItemPage(std::string className, std::vector<int> items, int helpText)
    : BabyPage(std::move(className)), _itemList(std::move(items)) {
    helpButton("btnHelp", helpText);
}

void BabyItemPage::AfterCreate() {
    watchBaby([this] { UpdateInfo(); });
    watchBag([this] { UpdateInfo(); });
    // The list must hold at least one item; choosing the first also makes the first draw.
    SelItem(_itemList.front());
}

void BabyItemPage::SelItem(int itemId) {
    mItemId = itemId;
    UpdateInfo();
}

void BabyItemPage::UpdateInfo() {
    // Slot names count from 1.
    for (int slot = 1; const int id : _itemList) {
        ItemGrid& cell = showItem(get(valueToString("PanelList__slot", slot++)), {.id = id});
        cell.setStringNum("X", BackpackData::getCountByItemId(id));
        cell.setSelectImg(id == mItemId);
        if (id == mItemId) continue;
        shrinkWhilePressed(cell, cell, 0.9f);
        onTap(cell, [this, id] { SelItem(id); });
    }
    showInformation();
}

void BabyItemPage::showChosenItem() {
    const ItemRow& row = *ItemsConf::getItemsDataByItemId(mItemId);
    showItemWithSources(get("PanelItem"), {.id = mItemId});
    setText("txtName", row.name);
    setText("txtDesc", row.desc);
}

void BabyItemPage::showProgress(std::string_view text, double share) {
    setText("txtValue", text);
    // A share of 0.25 becomes 25 percent.
    get<ProgressBar>("proValue").setPercent(float(100 * share));
}

}  // namespace vuro
