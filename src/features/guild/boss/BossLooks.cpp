/*
 * Draws a boss's figure and rewards from its table row, and turns its life into a percentage.
 */
#include "features/guild/boss/BossLooks.h"

#include "ui/cells/ItemGrid.h"
#include "ui/figure/Figure.h"

namespace vuro::BossLooks {

void showFigure(Node& panel, const FactionBossConf::Row& boss) {
    constexpr Node::Tag kFigureTag = 10001;
    constexpr float kFeet = 20;
    panel.removeChildren();
    Figure& figure = *panel.add(makeFigure({.body = boss.body}), 0, kFigureTag);
    figure.setPosition(panel.width() / 2, kFeet);
    // The scale is in percent; 0 or less leaves the figure's own size.
    if (boss.scale > 0) figure.setScale(float(boss.scale) / 100);
}

void UpdateReward(Node& panel, const FactionBossConf::Row& boss, float side, float gap) {
    panel.removeChildren();
    // With side 80 and gap 5 the centres lie at 40, 125 and 210.
    for (float x = side / 2; const auto& [itemId, count] : boss.rewards) {
        ItemGrid& cell = *panel.add(Func::createItemGridByItemidAndCount(itemId, count));
        cell.setGridSize(side, side);
        cell.setPosition(x, panel.height() / 2);
        cell.onTouch([](Widget&, TouchPhase) {});
        x += side + gap;
    }
}

// 612000 of 900000 gives 68. A maximum of 0 never reaches the division.
float lifePercent(int64_t hp, int64_t maxHp) {
    if (hp <= 0) return 0;
    return hp >= maxHp ? 100 : static_cast<float>(double(hp) * 100 / double(maxHp));
}

}  // namespace vuro::BossLooks
