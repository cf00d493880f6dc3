/*
 * Looks up the orders for fighters by index, or all orders of one type at once. Those of a type
 * are returned as a span over the table, so they have to stand next to each other, which the
 * assertion on mtype ensures.
 */
#include "config/combat/fight/FightCtrlConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr FightCtrlRow kRows[] = {{1, "集火", 0},  {2, "封印", 0},  {3, "守尸", 0},  {4, "物攻", 0}, {5, "法攻", 0},
                                  {6, "忽略", 0},  {7, "喷他", 0},  {8, "防御", 1},  {9, "解封", 1}, {10, "复活", 1},
                                  {11, "加血", 1}, {12, "加蓝", 1}, {13, "同心", 1}, {14, "召唤", 1}};
static_assert(Table::isSorted(kRows, &FightCtrlRow::index) && std::ranges::is_sorted(kRows, {}, &FightCtrlRow::mtype));

}  // namespace

const FightCtrlRow* FightCtrlConf::getInfo(int index) { return Table::find(kRows, index, &FightCtrlRow::index); }

std::span<const FightCtrlRow> FightCtrlConf::getInfoByType(int type) {
    return Table::findAll(kRows, type, &FightCtrlRow::mtype);
}

}  // namespace vuro
