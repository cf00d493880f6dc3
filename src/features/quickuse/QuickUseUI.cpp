#include "features/quickuse/QuickUseUI.h"

#include "config/guide/LibaoGuideConf.h"
#include "config/items/ChosenGifts.h"
#include "engine/Tap.h"
#include "engine/widget/ImageView.h"
#include "features/bag/parts/Samples.h"
#include "features/quickuse/EquipGuide.h"
#include "features/quickuse/Offers.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/BackpackData.h"
#include "model/items/ItemRequests.h"
#include "model/links/Links.h"
#include "model/rewards/GiftStates.h"
#include "ui/cells/ItemGrid.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr int kMapSeconds = 9, kGuideSeconds = 60, kMostAtOnce = 999;

std::string titleOf(const BagItem& item) {
    const int quality = item.record.quality;
    const bool graded =
        item.row->type == g_ITEM_TYPE_ZHUANG_BEI && size_t(quality) < std::size(g_ITEM_QUALITY_NAME_DATA);
    return graded ? valueToString(g_ITEM_QUALITY_NAME_DATA[quality], "的", item.row->name)
                  : std::string(item.row->name);
}

std::string_view verbFor(int type) {
    if (type == g_ITEM_TYPE_ZHUANG_BEI) return "装 备";
    return type == g_ITEM_TYPE_UNLOCK_MOUNT || type == g_ITEM_TYPE_UNLOCK_WING ? "解 锁" : "使 用";
}

// Every guide points to the gifts for the level.
bool areGiftsTaken() { return levelGiftsData().allClaimedAt(ObjectManager::myLevel()); }

void announceWearing() {
    UIManager::callUIFunction("RoleInfoUI", "setDegreeChangeOp");
    UIManager::callUIFunction("AbilityChangeTips", "setAbilityChangeOp");
}

void use(const BagItem& item) {
    const auto& [record, row] = item;
    if (row->type == g_ITEM_TYPE_SHIPIN || row->type == g_ITEM_TYPE_CLOAK) {
        announceWearing();
        ItemRequests::wear(record);
    } else if (isChosenGift(*row)) {
        UIManager::callUIFunction("DXYGiftUI", "showUIByData", record.oid);
    } else if (item.isUsable()) {
        ItemRequests::use(record.oid, row->batchUse == 1 ? std::clamp(record.count, 1, kMostAtOnce) : 1);
    } else {
        TreasureMap::useItem(record.oid);
    }
}

}  // namespace

QuickUseUI::QuickUseUI() : CornerPage("QuickUseUI") {
    button("opBtn", [this] { accept(); });
    button("btnClose", [this] {
        offers().dropItems();
        checkLiBaoGuide();
    });
    button("btnLBClose", [this] {
        lastTapCountsOnce = true;  // an offer may come in its place
        endGuide();
    });
    button("btnGo", [this] {
        if (!openurl_.empty()) FuncKey::goTo(openurl_);
        setItemInfo();
    });
}

void QuickUseUI::AfterCreate() {
    takePlace();
    setItemInfo();
    // Sold, stored, broken down or outdone meanwhile. While the page is hidden, the piece is being put on.
    watch(BackpackData::events().changed, [this] {
        if (curOid_ == 0 || !bg()->isVisible()) return;
        if (const auto item = BagItem::of(curOid_); !item || item->isOutdone()) setItemInfo();
    });
    watch(levelGiftsData().changed, [this] {
        if (get("PanelLibao").isVisible() && areGiftsTaken()) setItemInfo();
    });
}

void QuickUseUI::BeforeClose() {
    offers() = {};
    curOid_ = 0;
    openurl_ = {};
}

void QuickUseUI::showPanel(bool ofItem) {
    get("offer").stopAllActions();
    get("opTxt").stopAllActions();
    get("PanelItem").setVisible(ofItem);
    get("PanelLibao").setVisible(!ofItem);
}

void QuickUseUI::setItemInfo() {
    if (!IsShow()) return;
    curOid_ = offers().take().value_or(0);
    const auto item = BagItem::of(curOid_);
    item ? drawItem(*item) : checkLiBaoGuide();
}

void QuickUseUI::drawItem(const BagItem& item) {
    showPanel(true);
    Widget& holder = showOffer(titleOf(item), item.row->type == g_ITEM_TYPE_ZHUANG_BEI);
    ItemGrid* cell = holder.add(ItemGrid::createMS(1, {}, holder.size()));
    cell->setRecord(item.record);
    cell->setCount(1);
    cell->setPosition(holder.size().center());
    setText("opTxt", verbFor(item.row->type));
    if (item.row->type == g_ITEM_TYPE_TREASUREMAP) checkDelayClick(kMapSeconds);
}

void QuickUseUI::checkDelayClick(int seconds) {
    if (seconds == 0) return accept();
    setText("opTxt", valueToString("使用（", seconds, "）"));
    get("opTxt").after(1, [this, seconds] { checkDelayClick(seconds - 1); });
}

void QuickUseUI::accept() {
    lastTapCountsOnce = true;  // the next offer comes in its place
    const auto item = BagItem::of(curOid_);
    if (item && item->row->type == g_ITEM_TYPE_ZHUANG_BEI) {
        announceWearing();
        bg()->setVisible(false);
        return EquipGuide::ShowByOid(curOid_);
    }
    if (item) use(*item);
    setItemInfo();
}

void QuickUseUI::reOpen() {
    if (!IsShow()) return;
    bg()->setVisible(true);
    setItemInfo();
}

void QuickUseUI::checkLiBaoGuide() {
    std::deque<int>& waiting = offers().libaoData;
    if (areGiftsTaken()) waiting.clear();
    const LibaoGuideConf::Row* row = waiting.empty() ? nullptr : LibaoGuideConf::getInfo(waiting.front());
    if (!row || !IsShow()) return Close();
    waiting.pop_front();
    curOid_ = 0;
    showPanel(false);
    setText("txtLBTitle", row->title);
    setText("txtLBDesc", row->desc);
    get<ImageView>("imgLB").loadOrStandIn(row->icon);
    openurl_ = row->openurl;
    get("offer").after(kGuideSeconds, [this] { endGuide(); });
}

// What came while the guide stood has waited.
void QuickUseUI::endGuide() { offers().hasItems() ? setItemInfo() : Close(); }

void QuickUseUI::showSample() {
    Samples::fillBag();
    const ItemList items = BackpackData::sort();
    offers().libaoData.push_back(1);
    if (Show() && !items.empty()) drawItem(*BagItem::of(items.front().oid));
}

}  // namespace vuro
