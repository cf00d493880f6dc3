/*
 * Derives the star stone composing rules and their costs at compile time and answers lookups in
 * them. Families and composing steps are separate sorted tables, and the pointers handed out lead
 * into these tables, so they stay valid for the whole run.
 */
#include "config/items/stones/StarStoneComposeConf.h"

#include <utility>

#include "config/Table.h"
#include "config/items/ItemsConf.h"
#include "config/items/RowRules.h"
#include "config/items/stones/StarStones.h"

namespace vuro {
namespace {

using namespace StarStones;
using Row = StarStoneComposeRow;

constexpr int kSteadyingCharm = 631, kLastSureLevel = 3;
// One rate for each step from a level to the next, which is why there are eleven for twelve
// levels.
constexpr int kRates[kLevels - 1] = {1000, 1000, 1000, 800, 700, 600, 500, 450, 400, 350, 300};
constexpr int kSteps = std::size(kRates);

constexpr auto kFamilies =
    Table::make<kKindCount>([](int i) { return Row{.id = familyId(i + 1), .name = kKinds[i].name, .weight = i + 1}; });

// Index 14 is kind 2, level 4: stone 2104 becomes 2105 at a rate of 800 and takes one charm. Steps
// up to level 3 take none.
constexpr auto kStones = Table::make<kKindCount * kSteps>([](int i) {
    const int kind = i / kSteps + 1, level = i % kSteps + 1;
    return Row{.id = stoneId(kind, level),
               .name = stoneName(kind, level),
               .type = Row::Stone,
               .weight = level,
               .nextId = stoneId(kind, level + 1),
               .openLevel = 10 * level,
               .rate = kRates[level - 1],
               .stoneCnt = 2,
               .stuffId = kSteadyingCharm,
               .stuffCnt = std::max(0, level - kLastSureLevel)};
});
static_assert(Table::isSorted(kFamilies) && Table::isSorted(kStones));

// Type 0 for every level, then type 1 for all but the last.
constexpr auto kCosts = Table::make<2 * kLevels - 1>([](int i) {
    const int type = i / kLevels, level = i % kLevels + 1;
    return StarStoneCombineCostRow{level, type, (type == 0 ? 100 : 250) * level};
});

}  // namespace

// A stone of level 12 has no step, so its id gives null.
const Row* StarStoneComposeConf::getDataById(int id) {
    const Row* family = Table::find(kFamilies, id);
    return family ? family : Table::find(kStones, id);
}

StarStoneComposeConf::Rows StarStoneComposeConf::getTypeData() {
    Rows rows;
    for (const Row& family : kFamilies) rows.push_back(&family);
    return rows;
}

// An unknown item gives an empty list. At level 35 the steps from stone levels 1 to 3 are open.
StarStoneComposeConf::Rows StarStoneComposeConf::getListData(int itemId, int level) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    if (!item) return {};
    Rows rows;
    for (const Row& row : kStones) {
        const ItemRow* stone = row.openLevel <= level ? ItemsConf::getItemsDataByItemId(row.id) : nullptr;
        if (stone && stone->subType == item->subType) rows.push_back(&row);
    }
    return rows;
}

// The key puts type before level because the table is ordered that way. Type 1 at level 12 finds
// nothing.
const StarStoneCombineCostRow* StarStoneCombineCostConf::getCombineCost(int level, int type) {
    return Table::find(kCosts, std::pair(type, level), [](const auto& row) { return std::pair(row.type, row.level); });
}

}  // namespace vuro
