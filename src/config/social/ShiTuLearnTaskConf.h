#pragma once

#include <algorithm>
#include <iterator>
#include <span>

#include "config/Table.h"
#include "config/world/RowText.h"

// What master and apprentice achieve together.
namespace vuro::ShiTuLearnTaskConf {

struct Row {
    int index, key, totalCnt;
    RowText desc;
};

constexpr Row reach(int index, int level) { return {index, level, level, {"在师傅的教导下，徒弟升级到", level, "级"}}; }

inline constexpr Row dataTb[] = {
    reach(1, 25),
    reach(2, 30),
    reach(3, 35),
    reach(4, 40),
    reach(5, 45),
    reach(6, 50),
    reach(7, 55),
    reach(8, 60),
    {9, 1, 200, "一起完成200次除妖降魔"},
    {10, 2, 100, "一起完成100次剿灭幻魔"},
    {11, 3, 50, "一起完成50次师徒任务"},
};
static_assert(Table::isNumbered(dataTb, &Row::index));

constexpr std::span<const Row> getDataTb() { return dataTb; }

constexpr const Row* getDataBy(int key) {
    const Row* found = std::ranges::find(dataTb, key, &Row::key);
    return found == std::end(dataTb) ? nullptr : found;
}

}  // namespace vuro::ShiTuLearnTaskConf
