#include "features/baby/BabyWidgets.h"

#include "base/Text.h"
#include "config/combat/SkillsConf.h"
#include "engine/layout/Layout.h"
#include "ui/kit/Placement.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/tips/SourceTip.h"

namespace vuro::BabyWidgets {

using UIManager::callUIFunction;

Ref<Widget> makeUnit(std::string_view layout) {
    static auto& templates = *new std::map<std::string, Ref<Widget>>;
    Ref<Widget>& original = templates[std::string(layout)];
    if (!original) original = loadLayout(valueToString("baby/units/", layout));
    if (!original) throw std::runtime_error(valueToString("no layout ", layout));
    return original->cloneAs<Widget>();
}

Widget& addUnitAt(Node& panel, std::string_view layout, Vec2 lowerLeft) {
    Widget& unit = *panel.add(makeUnit(layout));
    unit.setAnchor({0.5, 0.5});
    placeCorner(unit, lowerLeft);
    return unit;
}

Widget& addUnit(Node& panel, std::string_view layout, int index, int columns, Size gap) {
    Widget& unit = addUnitAt(panel, layout, {});
    const auto column = float(index % columns), row = float(index / columns);
    placeCorner(unit, {column * (unit.width() + gap.width),
                       panel.height() - unit.height() - row * (unit.height() + gap.height)});
    unit.setName(valueToString("unit", index + 1));
    return unit;
}

void shrinkWhilePressed(Widget& touched, Node& shrunk, float scale) {
    touched.onTouch([&shrunk, scale](Widget&, TouchPhase phase) {
        if (phase != TouchPhase::Moved) shrunk.setScale(phase == TouchPhase::Began ? scale : 1);
    });
}

ItemGrid& showItem(Node& panel, const ItemRecord& item) {
    panel.removeChildren();
    ItemGrid& cell = *panel.add(ItemGrid::createMS());
    cell.setRecord(item);
    cell.setGridSize(panel.width(), panel.width());
    cell.setPosition(panel.width() / 2, panel.height() / 2);
    return cell;
}

void showItemWithSources(Node& panel, const ItemRecord& item, int tipsType) {
    ItemGrid& cell = showItem(panel, item);
    cell.setCount(1);
    cell.onTouch([item, tipsType](Widget& touched, TouchPhase phase) {
        if (phase != TouchPhase::Began) return;
        SourceTip tip{.itemId = item.id, .tipsType = tipsType, .place = touched.touchBeganPoint()};
        if (item.oid != 0) tip.bind = item.bind, tip.quality = item.quality;
        tip.show();
    });
}

void showSkillIcon(const Node& unit, int skillId) {
    SetImg(&unit, "imgIcon", valueToString("skillIcon/", SkillsConf::getSkillById(skillId).icon, ".png"));
}

void showSkillTip(int skillId) { callUIFunction("SummonBeastSkillTipsUI", "showTipsLayer", Value(), skillId); }

std::string thousandths(int value) { return strformat("%.3f", value / 1000.0); }

void ask(std::string question, std::function<void()> onSure) {
    TipsLayer::Instance().showWarning(std::move(question), std::move(onSure));
}

}  // namespace vuro::BabyWidgets
