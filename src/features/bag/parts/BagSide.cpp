#include "features/bag/parts/BagSide.h"

#include "model/items/ItemRequests.h"
#include "ui/kit/Timeouts.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro::BagSide {
namespace {

using namespace BackpackData;

constexpr int kSortGapMs = 3000;

constexpr struct {
    Category id;
    std::string_view label;
} flListData[] = {{qbType, "全部"}, {xhpType, "消耗品"}, {zbType, "装备"}, {zhsType, "召唤兽"},
                  {csType, "星石"}, {xnkType, "星能卡"}, {clType, "材料"}};

size_t backeTypeIdx = 0;
std::array<std::optional<float>, std::size(flListData)> backPackPosY;

void getListData(ItemShelf& shelf) {
    const Category category = flListData[backeTypeIdx].id;
    shelf.setOpenCells(openBackNum());
    category == qbType ? shelf.showByCell(getBackPackData()) : shelf.showPacked(getItemListByCategory(category));
}

void selectCategory(Node& window, ItemShelf& shelf, size_t index) {
    backeTypeIdx = index;
    SetChildNodeVisible(&window, "PanelAllBtn", false);
    SetWidgetText(&window, "flLabel", flListData[index].label);
    shelf.keepOffsetIn(backPackPosY[index]);
    getListData(shelf);
}

void bindDropDown(Node& window, ItemShelf& shelf) {
    Widget& dropDown = *window.find<Widget>("PanelAllBtn");
    onTap(*window.find<Widget>("flBtn"), [&dropDown] { dropDown.setVisible(true); });
    onTap(dropDown, [&dropDown] { dropDown.setVisible(false); });
    for (size_t index = 0; index < std::size(flListData); ++index) {
        Widget& entry = *dropDown.find<Widget>(valueToString("btnCategory", index + 1));
        entry.setText(flListData[index].label);
        onTap(entry, [&window, &shelf, index] { selectCategory(window, shelf, index); });
    }
}

}  // namespace

void build(Node& window, Node& panel, ItemSelection& selection, ItemShelf::Setup setup) {
    setup.cells = maxBackNum;
    ItemShelf& shelf = *ItemShelf::create(panel, selection, std::move(setup));
    bindDropDown(window, shelf);
    selectCategory(window, shelf, backeTypeIdx);
    shelf.hold(events().placeChanged.subscribe([&shelf](int pos) {
        if (pos == g_ITEM_POSITION_POCKET) getListData(shelf);
    }));
}

void sort(int pos) {
    if (Func::checkClickTime(kSortGapMs, true, "请不要太频繁整理背包")) ItemRequests::itemClearUp(pos);
}

void Reset() {
    backeTypeIdx = 0;
    backPackPosY = {};
}

}  // namespace vuro::BagSide
