#include "features/chat/windows/QiPaoItemUI.h"

#include "core/constants/Items.h"
#include "features/chat/windows/ItemSlots.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/tips/PieceTip.h"

namespace vuro {

namespace {

constexpr Size kSlot{84, 84};
constexpr Vec2 kTipPlace{570, 540};

}  // namespace

QiPaoItemUI::QiPaoItemUI() : Page("QiPaoItemUI") {
    button("btnUse", [this] { use(); });
}

void QiPaoItemUI::ShowUIByData(std::span<const int> itemIds) {
    Close();
    itemIds_.assign(itemIds.begin(), itemIds.end());
    Show();
}

void QiPaoItemUI::showSample() {
    constexpr int kItems[] = {25002, 25008};
    for (int grid = 1; const int id : kItems)
        BackpackData::updateItemInfoData(
            {.oid = id, .id = id, .count = 3, .pos = g_ITEM_POSITION_POCKET, .grid = grid++});
    ShowUIByData(kItems);
}

void QiPaoItemUI::AfterCreate() {
    const auto relist = [this] { list(BackpackData::GetDataByItemIds(itemIds_)); };
    relist();
    watch(BackpackData::events().changed, relist);
}

void QiPaoItemUI::BeforeClose() {
    itemIds_.clear();
    selectedOid_ = 0;
}

void QiPaoItemUI::list(std::vector<ItemRecord> items) {
    if (std::ranges::count(items, selectedOid_, &ItemRecord::oid) == 0) selectedOid_ = 0;
    Node& panel = get("listPanel");
    panel.removeChildren();
    const auto select = [this](const ItemRecord& item) {
        selectedOid_ = item.oid;
        get<TableViewWrap>("grid").Update();
        PieceTip{.oid = item.oid, .itemType = item.type, .tipsType = g_ITEM_TIPS_SHELVES_TYPE, .place = kTipPlace}
            .show();
    };
    const auto isSelected = [this](const ItemRecord& item) { return item.oid == selectedOid_; };
    fillItemSlots(panel, std::move(items), kSlot, "godui/base/B_imgitem.png", select, isSelected)->setName("grid");
}

void QiPaoItemUI::use() {
    if (selectedOid_ == 0) return tell("请选择需要使用的道具");
    NetSendScript("L_C2S_M_63", Value::table({{"item_oid", selectedOid_}}));
    Close();
}

}  // namespace vuro
