/*
 * Shows the groups of books in a grid, lets the player choose one and sends it to be merged as a
 * whole. The choice is a place in listData, so showList drops it with the old list, and each tap
 * redraws the grid to move the mark. Closing refreshes the page for single merges, whose counts
 * may have changed meanwhile.
 */
#include "features/baby/skills/BabyPiLiangMiJiHeChengUI.h"

#include "features/baby/BabyWidgets.h"
#include "features/baby/skills/BabyMiJiHeChengUI.h"
#include "features/baby/skills/BookGroups.h"
#include "model/baby/BabyRequests.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"

namespace vuro {

using namespace BabyWidgets;

BabyPiLiangMiJiHeChengUI::BabyPiLiangMiJiHeChengUI() : BabyPage("BabyPiLiangMiJiHeChengUI") {
    helpButton("descBtn", "BabyMiJiHeChengDesc");
    button("plhcBtn", [this] { merge(); });
}

void BabyPiLiangMiJiHeChengUI::AfterCreate() {
    // The grid keeps a pointer to listData, so later lists are moved into that same object.
    grid_ = InitGrid(
        get("listPanel"), &listData, {80, 80}, [] { return makeUnit("BabyPiLiangMiJiUnit"); },
        [this](Widget& unit, int group) { fillCell(unit, group); });
    updateUI();
}

void BabyPiLiangMiJiHeChengUI::BeforeClose() {
    grid_ = nullptr;
    listData.clear();
    BabyMiJiHeChengUI::getInstance().updateUI();
}

void BabyPiLiangMiJiHeChengUI::updateUI() {
    if (IsShow()) showList(BookGroups::getListData());
}

void BabyPiLiangMiJiHeChengUI::showSample() {
    if (Show()) showList(BookGroups::sample());
}

void BabyPiLiangMiJiHeChengUI::showList(std::vector<ItemRecord> groups) {
    listData = std::move(groups);
    // Must come before the update, since fillCell reads the choice while the grid is drawn.
    selectedIdx.reset();
    grid_->Update();
    grid_->jumpToTop();
    get("txtNoBooks").setVisible(listData.empty());
}

void BabyPiLiangMiJiHeChengUI::fillCell(Widget& unit, int group) {
    unit.setName(valueToString("group", group + 1));
    showItem(part(unit, "itemPanel"), listData[group]).setCount(listData[group].count, true);
    // An empty choice equals no index, so then no cell is marked.
    part(unit, "imgChosen").setVisible(selectedIdx == group);
    onTap(unit, [this, group] {
        selectedIdx = group;
        grid_->Update();
    });
}

void BabyPiLiangMiJiHeChengUI::merge() {
    if (!selectedIdx) return tell("请先选择一组秘籍");
    // A merge takes two books, so a group of one is turned down.
    if (listData[*selectedIdx].count < 2) return tell("当前所选秘籍数量不足，无法合成");
    BabyRequests::mergeAllBooks(listData[*selectedIdx]);
}

}  // namespace vuro
