#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// What an apprentice is to learn, level by level.
namespace vuro::ShiTuLearnAwardConf {

struct Row {
    int key, level, totalCnt;
    std::string_view desc;
};

inline constexpr Row kRows[] = {
    {1, 18, 20, "完成20个西岐任务"},   {3, 20, 2, "挑战2次帮派BOSS"},       {4, 24, 50, "完成50个除妖降魔任务"},
    {5, 25, 1, "完成1个赏金任务"},     {6, 26, 10, "完成10个惩凶除恶任务"}, {7, 30, 1, "完成1次酒池肉林副本"},
    {8, 35, 1, "完成1次斩将曜穹副本"}, {10, 40, 1, "完成1次诛仙剑阵副本"},  {11, 45, 3, "完成3次剿灭幻魔挑战"},
};
static_assert(Table::isSorted(kRows, &Row::key));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getDataBy(int key) { return Table::find(kRows, key, &Row::key); }

}  // namespace vuro::ShiTuLearnAwardConf
