#include "features/bag/StoreUI.h"

#include "engine/Tap.h"
#include "engine/widget/Button.h"
#include "features/bag/parts/BagSide.h"
#include "features/bag/parts/Extension.h"
#include "features/bag/parts/Samples.h"
#include "model/items/ItemRequests.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

constexpr float kBagTipX = 120, kStoreTipX = 520;

int boughtPages() { return storePages(BackpackData::openStoreNum()); }

}  // namespace

StoreUI::StoreUI() : Page("StoreUI") {
    setLayout("BackpackBaseUI");
    addLayoutPart({"StoreUI"});
    button("bbBtn", [this] {
        Close();
        UIManager::showUI("BackpackUI");
    });
    button("zlbbBtn", [] { BagSide::sort(g_ITEM_POSITION_POCKET); });
    button("zlckBtn", [this] { ItemRequests::itemClearUp(g_ITEM_POSITION_STORE, curStorePage_); });
    button("lessBtn", [this] { turnTo(curStorePage_ - 1); });
    button("addBtn", [this] { turnTo(curStorePage_ + 1); });
    button("gmBtn", [] { Extension::offerStorePage(); });
    button("btnQuick", [this] { toggleQuick(); });
}

void StoreUI::AfterCreate() {
    setText("windowTitle", "仓库");
    get<Button>("ckBtn").setSelected(true);
    setChildWidgetVisible("quickSel", quick_);
    selection_.select(0);

    const auto onItem = [this](const ItemRecord& record) { tapped(record); };
    BagSide::build(*bg(), get("backListPanel"), selection_, {.onItem = onItem});
    shelf_ = ItemShelf::create(get("storeListPanel"), selection_, {.cells = perStoreNum, .onItem = onItem});
    getStoreListData();
    watch(BackpackData::events().placeChanged, [this](int pos) {
        if (pos == g_ITEM_POSITION_STORE) getStoreListData();
    });
}

void StoreUI::showSample() {
    Samples::fillBag();
    Show();
}

void StoreUI::moveAcross(const ItemRecord& record) const {
    if (record.pos == g_ITEM_POSITION_STORE)
        return ItemRequests::itemPut(record.pos, g_ITEM_POSITION_POCKET, record.oid);
    ItemRequests::itemPut(record.pos, g_ITEM_POSITION_STORE, record.oid, curStorePage_);
}

void StoreUI::tapped(const ItemRecord& record) {
    selection_.select(quick_ ? 0 : record.oid);
    if (quick_) {
        moveAcross(record);
        lastTapCountsOnce = false;  // the next item slides under the finger
        return;
    }
    showItemTip(record, g_ITEM_TIPS_STORE_TYPE, record.pos == g_ITEM_POSITION_STORE ? kStoreTipX : kBagTipX);
}

void StoreUI::turnTo(int page) {
    if (page < 0 || page >= boughtPages()) return;
    curStorePage_ = page;
    getStoreListData();
}

void StoreUI::getStoreListData() {
    setText("pageLabel", valueToString(curStorePage_ + 1, "/", boughtPages()));
    shelf_->showByCell(BackpackData::getStoreData(), curStorePage_ * perStoreNum);
}

void StoreUI::toggleQuick() {
    quick_ = !quick_;
    setChildWidgetVisible("quickSel", quick_);
    if (quick_) tell("点击物品可以快捷存取");
}

}  // namespace vuro
