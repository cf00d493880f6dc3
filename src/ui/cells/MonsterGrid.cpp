/*
 * Shows a monster's head on a background tile, in a larger cell with a badge if its row marks a
 * boss. `create` runs through `setMonsterId` to `setBodyId`, which does the drawing; a touchable
 * cell puts `onTipTouch` on its background.
 */
#include "ui/cells/MonsterGrid.h"

#include "base/Log.h"
#include "ui/cells/CellImages.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {
namespace {

constexpr Size kNatural{99, 99}, kPlain{85, 85}, kBoss{95, 95};
constexpr int kStandInHead = 101;

}  // namespace

Ref<MonsterGrid> MonsterGrid::create(int monsterId, bool touchable) {
    auto cell = make<MonsterGrid>();
    cell->setMonsterId(monsterId, touchable);
    return cell;
}

MonsterGrid::MonsterGrid() : BaseCell(kNatural) {
    addImage(look(), "godui/base/B_bgitem.png", kNatural.center(), 0, "bg")->setSize(kNatural);
    // Left without a picture here; `setBodyId` finds it by name and loads the head.
    addImage(look(), "", kNatural.center(), 0, "mon")->setSize(kNatural * 0.9f);
    addImage(look(), "", kNatural.center(), 0, "rect");
}

void MonsterGrid::setMonsterId(int id, bool touchable) {
    monsterId = id;
    if (const MonsterRow* row = MonsterEntryConf::getDataById(id)) {
        setBodyId(row->shape, row->quality, row->star, row);
    } else {
        // Without a row the defaults apply: quality 0, plain size, no badge.
        setBodyId(id);
    }
    if (touchable) part("bg").onTouch(onTipTouch);
}

void MonsterGrid::setBodyId(int body, int newQuality, int /*star*/, const MonsterRow* row) {
    quality = newQuality;
    loadNumbered(part<ImageView>("mon"), "res/roleIcon/", body, kStandInHead);
    const bool boss = row && row->boss == 1;
    // The size is set before the badge, which is centred on `width()`. The old badge goes first,
    // since a cell may change its monster.
    setSize(boss ? kBoss : kPlain);
    removeChild("boss");
    if (boss) addImage(*this, "res/newui/mission/boss.png", {width() / 2, 0}, 1, "boss")->setAnchor({0.5, 0});
}

void MonsterGrid::onTipTouch(Widget& back, TouchPhase phase) {
    if (!opensTip(back, phase)) return;
    // The cast relies on the nesting "bg", `look()`, cell, so this handler may sit only on "bg".
    const auto& cell = static_cast<const MonsterGrid&>(*back.parent()->parent());
    const Vec2 point = back.touchBeganPoint();
    cclogf("响应怪物头像事件 %g, %g (%g, %g)", point.x, point.y, cell.position().x, cell.position().y);
    if (MonsterEntryConf::getDataById(cell.monsterId)) tips::show<MonTip>(point, cell.monsterId);
}

}  // namespace vuro
