#include "config/items/Valuables.h"
#include "core/Features.h"
#include "features/quickuse/EquipGuide.h"
#include "features/quickuse/Offers.h"
#include "features/quickuse/QuickUse.h"
#include "features/quickuse/QuickUseTipsUI.h"
#include "features/quickuse/QuickUseUI.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/BackpackData.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

constexpr int kSaleSeconds = 15;

void offer(const ItemRow& row, int64_t oid, std::string button, void (*run)(int64_t), int seconds = 0) {
    QuickUseTipsUI::getInstance().addData(
        std::string(row.name), valueToString("itemsIcon/", row.icon, ".png"), std::move(button), [=] { run(oid); }, oid,
        seconds);
}

// Once for a stack.
void offerSale(const NewItem& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    if (!row || !isValuable(*row) || BackpackData::getCountByItemOid(item.oid) > item.count) return;
    const auto sell = [](int64_t oid) {
        UIManager::callUIFunction("ItemSellUI", "Show");
        UIManager::callUIFunction("ItemSellUI", "InitData", oid);
    };
    offer(*row, item.oid, "出 售", sell, kSaleSeconds);
}

// Unlike the quick-use pop-up, this offer doesn't dig by itself after a while.
void nextTreasureMap() {
    const ItemList maps = BackpackData::getItemListByItemType(g_ITEM_TYPE_TREASUREMAP);
    if (maps.empty()) return;
    offer(*ItemsConf::getItemsDataByItemId(maps.front().id), maps.front().oid, "挖 宝", TreasureMap::useItem);
}

}  // namespace

void registerQuickUse(Features& features) {
    features.window<QuickUseUI>("QuickUseUI").opener("checkItem", QuickUse::checkItem);
    features.window<QuickUseTipsUI>("QuickUseTipsUI").opener("addData", &QuickUseTipsUI::addData);
    features.module("EquipGuide").opener("ShowByOid", EquipGuide::ShowByOid);
    features.script("s2cWBnext", [](const Value&) { nextTreasureMap(); });
    features.script("S2", TreasureMap::traceTask);
    features.script("s2c_WB_exchange", TreasureMap::exchangeTreasureMap);
    features.script("s2cWBjiguan", TreasureMap::TreasureMapTrap);
    features.start([] {
        BackpackData::events().itemGained.connect([](const NewItem& item) {
            QuickUse::checkItem(item.oid);
            offerSale(item);
        });
    });
    features.reset(ResetStage::Models, [] {
        offers() = {};
        QuickUse::setRechargeGameItemId(0);
    });
}

}  // namespace vuro
