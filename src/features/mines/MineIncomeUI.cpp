#include "features/mines/MineIncomeUI.h"

#include "core/state/SafeArea.h"
#include "engine/Director.h"
#include "features/rewards/parts/RewardCells.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

Ref<ItemGrid> makeCell(int64_t amount) {
    const Ref<ItemGrid> cell = Func::createItemGridByItemidAndCount(Mines::kIncomeItem, amount, true);
    cell->setScale(0.9f);
    return cell;
}

}  // namespace

MineIncomeUI::MineIncomeUI() : Page("MineIncomeUI") {
    button("btnGet", [this] { btnGet(); });
}

void MineIncomeUI::showMineIncome(int id) {
    mMineId = id;
    Show();
}

void MineIncomeUI::showSample() {
    Mines::openSample();
    showMineIncome(Mines::kAll);
}

void MineIncomeUI::AfterCreate() {
    watch(Mines::changed, [this] { drawAmount(); });
    drawAmount();
}

void MineIncomeUI::drawAmount() {
    Widget& holder = get("PanalIcon");
    holder.removeChildren();
    const int64_t amount = Mines::getValidMoney(mMineId);
    ItemGrid& cell = *holder.add(makeCell(amount));
    cell.setPosition(holder.size().center());
    cell.onTouch([amount](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Ended) showItemTip({Mines::kIncomeItem, amount});
    });
}

void MineIncomeUI::btnGet() {
    if (const int64_t amount = Mines::getValidMoney(mMineId); amount > 0) {
        Mines::collect(mMineId);
        flyToBag(amount);
    } else {
        tell("这个矿洞没有可以领取的收益。");
    }
    Close();
}

void MineIncomeUI::flyToBag(int64_t amount) const {
    TipsLayer& layer = TipsLayer::Instance();
    const Vec2 bag(Director::windowSize().width - 70 - float(safeArea().g_RIGHT_EMPTY_WIDTH), 140);
    ItemGrid& cell = *layer.add(makeCell(amount));
    cell.setItemTouchEnabled(false);
    cell.setPosition(layer.toLocal(get("PanalIcon").worldBox().center()));
    const Action shrink = act::sequence({act::delay(0.6), act::scaleTo(0.2, 0.1f)});
    cell.runAction(act::sequence({act::parallel({act::moveTo(0.8, layer.toLocal(bag)), shrink}), act::removeSelf()}));
}

}  // namespace vuro
