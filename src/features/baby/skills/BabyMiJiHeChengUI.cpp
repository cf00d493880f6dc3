/*
 * Lets the player put two books into slots and asks the server to merge them. The slots hold
 * places in listData rather than books, so they are valid only for the list they were filled from,
 * and showList empties them whenever it replaces the list. Taps on the list go through place and
 * takeBack, which change the slots and then have setSelectedItemData redraw counts, slots and
 * chance.
 */
#include "features/baby/skills/BabyMiJiHeChengUI.h"

#include "core/constants/Items.h"
#include "engine/widget/ListView.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/skills/BabyPiLiangMiJiHeChengUI.h"
#include "features/baby/skills/BookGroups.h"
#include "model/baby/BabyRequests.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {

using namespace BabyWidgets;
using BookGroups::rowOf;

BabyMiJiHeChengUI::BabyMiJiHeChengUI() : BabyPage("BabyMiJiHeChengUI") {
    helpButton("descBtn", "BabyMiJiHeChengDesc");
    button("hcBtn", [this] { merge(); });
    button("plhcBtn", [] { BabyPiLiangMiJiHeChengUI::getInstance().Show(); });
}

void BabyMiJiHeChengUI::updateUI() {
    // The batch page calls this when it closes, whether or not this page is open; without the
    // check the list would be drawn into a page that isn't shown.
    if (IsShow()) showList(BookGroups::getListData());
}

void BabyMiJiHeChengUI::showSample() {
    if (!Show()) return;
    showList(BookGroups::sample());
    place(0);
}

void BabyMiJiHeChengUI::showList(std::vector<ItemRecord> groups) {
    listData = std::move(groups);
    slots_ = {};
    auto& list = get<ListView>("listPanel");
    list.clear();
    for (size_t group = 0; group < listData.size(); ++group) {
        Widget& unit = *list.append(makeUnit("BabyMiJiUnit"));
        unit.setName(valueToString("book", group + 1));
        ItemGrid& cell = showItem(part(unit, "itemPanel"), listData[group]);
        // setSelectedItemData looks the grid up by this name.
        cell.setName("cell");
        shrinkWhilePressed(cell, cell, 0.95f);
        onTap(cell, [this, group] { place(group); });
        onTap(part(unit, "btnTakeBack"), [this, group] { takeBack(group); });
    }
    get("txtNoBooks").setVisible(listData.empty());
    setSelectedItemData();
}

void BabyMiJiHeChengUI::place(size_t group) {
    // A group can fill both slots if it has two books. With a count of 1, the second tap finds 1
    // >= 1 and does nothing, without a notice.
    if (placedOf(group) >= listData[group].count) return;
    if (slots_[0] && slots_[1]) return tell("最多只能放入两本秘籍");
    // Either slot may be the empty one, since takeBack can free the first and leave the second
    // filled. The new book is compared with whatever the other slot holds.
    const size_t free = slots_[0] ? 1 : 0;
    if (const auto other = slots_[1 - free]; other && rowOf(listData[*other]).step != rowOf(listData[group]).step)
        return tell(valueToString("需要放入", rowOf(listData[*other]).stepStr, "秘籍才能合成"));
    slots_[free] = group;
    setSelectedItemData();
}

void BabyMiJiHeChengUI::takeBack(size_t group) {
    // Frees the second slot first when both hold this group. Otherwise the first is cleared
    // unchecked, so the group must be in a slot; the button is shown only then.
    slots_[slots_[1] == group ? 1 : 0].reset();
    setSelectedItemData();
}

void BabyMiJiHeChengUI::setSelectedItemData() {
    // The units stand in the order of listData, so a running index pairs them.
    for (size_t group = 0; const Node* unit : get<ListView>("listPanel").entries()) {
        part<ItemGrid>(*unit, "cell").setCount(valueToString(placedOf(group), "/", listData[group].count));
        part(*unit, "btnTakeBack").setVisible(placedOf(group++) > 0);
    }
    for (int n = 1; const auto& slot : slots_) {
        Widget& panel = get(valueToString("itemPanel_", n));
        get(valueToString("itemImg_", n++)).setVisible(!slot);
        panel.setVisible(slot.has_value());
        if (slot) showItemWithSources(panel, listData[*slot], g_ITEM_TIPS_NO_BUTTON_TYPE);
    }
    const bool pair = slots_[0] && slots_[1];
    setText("descLabel", pair ? valueToString("成功几率：", rowOf(listData[*slots_[0]]).rate, "%") : "成功几率：未知");
}

void BabyMiJiHeChengUI::merge() {
    if (!slots_[0] || !slots_[1]) return tell("请放入两本相同阶级的宝贝技能秘籍");
    // Copies, because the list may be replaced while the dialog is open.
    const ItemRecord first = listData[*slots_[0]], second = listData[*slots_[1]];
    const auto send = [first, second] { BabyRequests::mergeBooks(first, second); };
    if (first.bind == second.bind) return send();
    ask("由于放入了绑定的秘籍，合成出来的秘籍也将为绑定，是否继续？", send);
}

}  // namespace vuro
