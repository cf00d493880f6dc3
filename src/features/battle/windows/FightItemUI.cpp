#include "features/battle/windows/FightItemUI.h"

#include <algorithm>

#include "config/items/ItemsConf.h"
#include "features/battle/commands/CommandFlow.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/popups/PopUps.h"
#include "features/battle/windows/Pickers.h"
#include "model/items/BackpackData.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/tips/PieceTip.h"

namespace vuro {

namespace {

constexpr Size kSlot{80, 80}, kCell{70, 70};

}  // namespace

void FightItemUI::AfterCreate() {
    SelItem = false;
    placePicker(*this, 555);
    InitData();
}

void FightItemUI::showSample() {
    Show();
    for (const ItemRow& row : ItemsConf::data()) {
        if (row.usableInFight(0) && data.size() < 7) data.push_back({.oid = row.id, .id = row.id, .count = 5});
    }
    createListView();
}

void FightItemUI::InitData() {
    const TFighter* user = TCombatUI::fighterOf(combat().choice.kind());
    data = BackpackData::getItemListByFight(combat().begin.mFightType);
    std::erase_if(data, [level = user ? user->level : 0](ItemRecord& item) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
        if (item.oid == TCombatUI::commands().itemOfRole) --item.count;
        return !row || row->level > level || item.count <= 0;
    });
    std::ranges::sort(data, {}, [](const ItemRecord& item) { return std::pair(item.id, item.oid); });
    createListView();
}

void FightItemUI::createListView() {
    get("txtEmpty").setVisible(data.empty());
    get("PanelList").removeChildren();
    InitGrid(
        get("PanelList"), &data, kSlot, [] { return ItemGrid::createMS(1, {}, kCell); },
        [this](ItemGrid& cell, int index) { createListUnit(cell, index); });
}

void FightItemUI::createListUnit(ItemGrid& cell, int index) {
    const ItemRecord& item = data[index];
    cell.setRecord(item);
    cell.setTag(item.oid);
    cell.setName(valueToString("item", item.id));
    const auto pressed = [oid = item.oid](Widget& touched, std::function<void()> held) {
        ShowItemTipsInfo(touched,
                         [oid, held] { held(), PieceTip{.oid = oid, .tipsType = g_ITEM_TIPS_SHELVES_TYPE}.show(); });
    };
    onCellTouch(
        cell, [this, index] { SetSelectItemIndex(index + 1); }, pressed);
}

void FightItemUI::SetSelectItemIndex(int position) {
    const ItemRecord item = data.at(position - 1);
    SelItem = true;
    TCombatUI::SetSelectItem(item.id, item.oid);
    Close();
}

void FightItemUI::BeforeClose() {
    if (!SelItem) combat().choice.returnToAttack();
    TCombatUI::DelTipsInfo();
}

}  // namespace vuro
