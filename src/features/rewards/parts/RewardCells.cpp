#include "features/rewards/parts/RewardCells.h"

#include <algorithm>
#include <cmath>

#include "engine/widget/ScrollView.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr float kGap = 6;
constexpr float kLeastShare = 0.9f;  // of its height: so much a cell shrinks, rather than that the last is cut off
constexpr size_t kMostCells = 40;

}  // namespace

Ref<ItemGrid> makeRewardCell(const RewardItem& item, float side) {
    const Ref<ItemGrid> cell = Func::createItemGridByItemidAndCount(item.id, item.count);
    cell->setGridSize(side, side);
    cell->setBind(item.bind);
    if (item.frame) cell->setSpecialBox(*item.frame);
    cell->mbShowObjectDetail = true;
    cell->showTips();
    return cell;
}

ItemGrid* showRewardCell(Node& panel, const RewardItem& item) {
    panel.removeChildren();
    ItemGrid* cell = panel.add(makeRewardCell(item, std::min(panel.width(), panel.height())));
    cell->setPosition(panel.width() / 2, panel.height() / 2);
    return cell;
}

std::vector<ItemGrid*> showRewardStrip(Node& panel, const RewardItems& items, StripAlign align) {
    panel.removeChildren();
    const size_t count = std::min(items.size(), kMostCells);
    const float height = panel.height(), fitting = std::floor((panel.width() + kGap) / float(count) - kGap);
    const float side = fitting < height && fitting >= kLeastShare * height ? fitting : height;
    const float length = float(count) * (side + kGap) - kGap;

    Node* line = &panel;
    float x = align == StripAlign::Centre ? (panel.width() - length) / 2 : 0;
    if (length > panel.width()) {
        ScrollView* view = panel.add(make<ScrollView>(panel.size(), ScrollDirection::Horizontal));
        view->setInnerSize({length, height});
        line = &view->content();
        x = 0;
    }

    std::vector<ItemGrid*> cells;
    for (const RewardItem& item : std::span(items).first(count)) {
        cells.push_back(line->add(makeRewardCell(item, side)));
        cells.back()->setPosition(x + side / 2, height / 2);
        x += side + kGap;
    }
    return cells;
}

void showItemTip(const RewardItem& item) {
    UIManager::callUIFunction("ItemBaseTips", "setItemId", item.id, Value(), true);
    UIManager::callUIFunction("ItemBaseTips", "setItemNumber", item.count);
    UIManager::callUIFunction("ItemBaseTips", "Show");
}

}  // namespace vuro
