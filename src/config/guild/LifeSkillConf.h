#pragma once

#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>
#include <utility>

#include "config/SmallList.h"
#include "config/Table.h"

// The guild's gathering skills, one row for each level from 0 on.
namespace vuro::LifeSkillConf {

inline constexpr int kHerbGathering = 100001, kOreGathering = 100002;

// Items of the type g_ITEM_TYPE_CAILIAO_ITEM.
struct Material {
    int subType = 0, level = 0;
};

struct Row {
    int id = 0, level = 0;
    std::string_view name, desc;
    int icon = 0;      // number of a skill icon
    int maxExp = 0;    // to the next level
    int unlockLv = 0;  // the player level that this level needs
    SmallList<Material, 3> items;
};

struct Craft {
    std::string_view name, desc;
};

// A craft's position is also its icon and the sub-type of its materials.
inline constexpr Craft kCrafts[] = {{"药草采集", "可采集炼药所需材料"}, {"矿石采集", "可采集锻造所需材料"}};
inline constexpr int kLevels = 11;

inline constexpr auto kRows = Table::make<std::size(kCrafts) * kLevels>([](int i) {
    const int kind = 1 + i / kLevels, level = i % kLevels;
    const auto& [name, desc] = kCrafts[kind - 1];
    if (level == 0) return Row{kHerbGathering + kind - 1, 0, name, desc, kind, 20, 0, {{kind, 0}}};

    Row row{kHerbGathering + kind - 1, level, name, desc, kind, 50 * level, 35 + 5 * level};
    const int best = 50 + 10 * ((level - 1) / 2);
    for (int grade = std::max(40, best - 20); grade <= best; grade += 10) row.items.push_back({kind, grade});
    return row;
});

inline constexpr auto kKey = [](const Row& row) { return std::pair(row.id, row.level); };
static_assert(Table::isSorted(kRows, kKey));

constexpr std::span<const Row> data() { return kRows; }

constexpr const Row* getInfoKey(int id, int level) { return Table::find(kRows, std::pair(id, level), kKey); }

}  // namespace vuro::LifeSkillConf
