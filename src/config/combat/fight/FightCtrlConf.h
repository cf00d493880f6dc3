#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// An order that a team's leader can put over a fighter.
struct FightCtrlRow {
    int index = 0;
    std::string_view desc;  // shown and sent
    int mtype = 0;          // 0 about an enemy, 1 about a fighter of the own side
};

namespace FightCtrlConf {

inline constexpr FightCtrlRow kRows[] = {{1, "集火", 0},  {2, "封印", 0},  {3, "守尸", 0},  {4, "物攻", 0},
                                         {5, "法攻", 0},  {6, "忽略", 0},  {7, "喷他", 0},  {8, "防御", 1},
                                         {9, "解封", 1},  {10, "复活", 1}, {11, "加血", 1}, {12, "加蓝", 1},
                                         {13, "同心", 1}, {14, "召唤", 1}};
static_assert(Table::isSorted(kRows, &FightCtrlRow::index) && std::ranges::is_sorted(kRows, {}, &FightCtrlRow::mtype));

constexpr const FightCtrlRow* getInfo(int index) { return Table::find(kRows, index, &FightCtrlRow::index); }

constexpr std::span<const FightCtrlRow> getInfoByType(int type) {
    return Table::findAll(kRows, type, &FightCtrlRow::mtype);
}

inline int getCountByType(int type) { return int(getInfoByType(type).size()); }

}  // namespace FightCtrlConf

}  // namespace vuro
