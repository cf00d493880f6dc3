#pragma once

#include "config/items/ItemRecord.h"
#include "ui/cells/ItemGrid.h"

// What the baby companion's windows are put together from.
namespace vuro::BabyWidgets {

// For amounts on paper: enough, and too little.
inline constexpr Color kGoodInk = Color::rgb(0x23792F), kLackingInk = Color::rgb(0xB23222);

template <class T = Widget>
T& part(const Node& unit, std::string_view name) {
    return *unit.find<T>(name);
}

Ref<Widget> makeUnit(std::string_view layout);  // the file is read once
// At the place `index` of a grid that starts in the panel's upper left corner.
Widget& addUnit(Node& panel, std::string_view layout, int index, int columns, Size gap = {});
Widget& addUnitAt(Node& panel, std::string_view layout, Vec2 lowerLeft);

void shrinkWhilePressed(Widget& touched, Node& shrunk, float scale);

// These replace what the panel held by a cell of its width. A touch on the second tells where to get the item.
ItemGrid& showItem(Node& panel, const ItemRecord& item);
void showItemWithSources(Node& panel, const ItemRecord& item, int tipsType = 0);

void showSkillIcon(const Node& unit, int skillId);  // in its "imgIcon"
void showSkillTip(int skillId);

std::string thousandths(int value);  // with three decimals
void ask(std::string question, std::function<void()> onSure);

}  // namespace vuro::BabyWidgets
