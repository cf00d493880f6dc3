#include "config/guild/LifeSkillConf.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "config/Table.h"

namespace vuro::LifeSkillConf {
namespace {

struct Craft {
    std::string_view name, desc;
};

// A craft's position is also its icon and the sub-type of its materials.
constexpr Craft kCrafts[] = {{"药草采集", "可采集炼药所需材料"}, {"矿石采集", "可采集锻造所需材料"}};
constexpr int kLevels = 11;

constexpr auto kRows = Table::make<std::size(kCrafts) * kLevels>([](int i) {
    const int kind = 1 + i / kLevels, level = i % kLevels;
    const auto& [name, desc] = kCrafts[kind - 1];
    if (level == 0) return Row{kHerbGathering + kind - 1, 0, name, desc, kind, 20, 0, {{kind, 0}}};

    Row row{kHerbGathering + kind - 1, level, name, desc, kind, 50 * level, 35 + 5 * level};
    const int best = 50 + 10 * ((level - 1) / 2);
    for (int grade = std::max(40, best - 20); grade <= best; grade += 10) row.items.push_back({kind, grade});
    return row;
});

constexpr auto kKey = [](const Row& row) { return std::pair(row.id, row.level); };
static_assert(Table::isSorted(kRows, kKey));

}  // namespace

std::span<const Row> data() { return kRows; }

const Row* getInfoKey(int id, int level) { return Table::find(kRows, std::pair(id, level), kKey); }

}  // namespace vuro::LifeSkillConf
