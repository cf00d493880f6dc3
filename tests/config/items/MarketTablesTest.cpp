/*
 * Checks the market tables against fixed figures: the treasure list, the two type trees and the
 * catalogues that number their items. Totals and whole-table counts guard against lost or extra
 * rows, while samples check single rows and the lookups. One test builds a small tree of its own
 * to show how rows find their places, which explains the results of the two configured trees.
 */
#include <gtest/gtest.h>
#include <set>

#include "config/Table.h"
#include "config/items/market/ItemShiChangConf.h"
#include "config/items/market/ItemShiChangTypesConf.h"
#include "config/items/market/SHItemConf.h"
#include "config/items/market/TreasureInfoConf.h"

namespace vuro {
namespace {

using std::tuple;

TEST(TreasureInfoConf, RulesGiveTheDesignedRows) {
    const auto rows = TreasureInfoConf::getData();
    // These are assertions because the lines below index into the rows by position and then look
    // rows up by index.
    ASSERT_EQ(rows.size(), 1783u);
    ASSERT_TRUE(Table::isSorted(rows, &TreasureRow::index));
    // Positions count from 1, while the index column has gaps: row 351 has index 421 and row 491
    // has 561, both 70 ahead, but from row 699 to row 700 the index jumps from 1169 to 1246.
    for (const auto& [position, index] :
         {std::pair(176, 211), {351, 421}, {491, 561}, {699, 1169}, {700, 1246}, {797, 1388}, {926, 1517}})
        EXPECT_EQ(rows[position - 1].index, index);

    using Sample = tuple<int, int, std::string_view, int, int, int, int>;
    // The first number is the index by which the row is found; the rest is compared in one go.
    // Names must match exactly, including the two spaces that end the name at index 1437. A price
    // of 0 and a last type of -1 are valid values.
    const Sample samples[] = {{31, 101209, "龙胆", 2580, 1, 1, 1},       {140, 104209, "九霄环佩", 0, 1, 1, 4},
                              {385, 105109, "九天裘", 0, 1, 2, 5},       {421, 100003, "虎皮盔", 60, 1, 3, 0},
                              {560, 100509, "九天靴", 0, 1, 6, 0},       {1158, 8313, "巨风蛇", 5000, 2, 7, 0},
                              {1281, 7034, "物穿", 40000, 3, 3, 34},     {1293, 7047, "法穿", 0, 3, 3, 46},
                              {1300, 7054, "连击", 0, 3, 3, 53},         {1303, 7401, "怒炎", 50000, 3, 3, 56},
                              {1311, 7060, "法术反弹", 20000, 3, 3, 64}, {1318, 7206, "强力必杀", 0, 3, 4, 7},
                              {1348, 7237, "高级战神领域", 0, 3, 4, 37}, {1366, 7405, "火兮怒炎咒", 0, 3, 4, 55},
                              {1374, 7260, "高级法术反弹", 0, 3, 4, 63}, {1379, 111, "重生丹", 30000, 3, 9, 0},
                              {1399, 107, "助战碎片", 600, 6, 1, 0},     {1423, 137, "战士天罡秘籍", 50000, 6, 3, 8},
                              {1437, 90010, "麝香散  ", 6375, 7, 10, 0}, {1516, 80413, "金丝楠木", 480, 8, 5, 0},
                              {1526, 907, "云龙卷轴", 1000, 9, 8, 0},    {1556, 621, "特技转移符", 2500, 10, 30, 0},
                              {4902, 7063, "法力源泉", 20000, 3, 3, 67}, {5038, 101110, "乾坤铠", 0, 13, 2, 3},
                              {5220, 100010, "乾坤冠", 0, 13, 4, 2},     {5716, 6182, "易精丹", 100000, 14, 1, 0},
                              {5779, 8321, "鲤鱼王", 5000, 2, 1, 0},     {5865, 7668, "超级法术连击", 0, 3, 3, -1}};
    for (const Sample& sample : samples) {
        const TreasureRow* row = Table::find(rows, std::get<0>(sample), &TreasureRow::index);
        // Stops the test before a missing row would be read, and names the index.
        ASSERT_TRUE(row) << std::get<0>(sample);
        EXPECT_EQ(Sample(row->index, row->id, row->name, row->price, row->typeA, row->typeB, row->typeC), sample);
    }
}

TEST(TreasureInfoConf, TermsOfSaleComeInNineKinds) {
    // Durations in seconds: 4 hours, 3 days, 7 days and 30 days.
    constexpr int kShow = 14400, kDays3 = 259200, kWeek = 604800, kMonth = 2592000;
    using Counts = std::map<tuple<int, bool, int, int, int, int>, int>;
    Counts counts;
    std::set<int> ids, prices;
    for (const TreasureRow& row : TreasureInfoConf::getData()) {
        // Rows are grouped by their terms, with the price reduced to whether there is one. A
        // combination seen for the first time starts at 0 and is raised to 1.
        ++counts[{row.treasure, row.price > 0, row.showTime, row.sellTime, row.freezeTime, row.color}];
        ids.insert(row.id);
        prices.insert(row.price);
    }
    // The whole map is compared, so a tenth combination fails as surely as a changed count. The
    // nine counts add up to 1783, the size of the table.
    EXPECT_EQ(counts, (Counts{{{0, true, 0, kDays3, 0, 0}, 76},
                              {{0, true, 0, kDays3, kWeek, 0}, 411},
                              {{0, true, 0, kDays3, kMonth, 0}, 2},
                              {{0, true, 0, kWeek, kWeek, 1}, 19},
                              {{1, false, kShow, kWeek, kMonth, 0}, 532},
                              {{1, false, kShow, kDays3, kWeek, 0}, 11},
                              {{1, false, kShow, kDays3, 0, 0}, 2},
                              {{1, false, 0, kWeek, kMonth, 0}, 719},
                              {{1, true, 0, kDays3, kWeek, 0}, 11}}));
    // Only 448 different ids occur in 1783 rows, so an item id does not identify a row here; the
    // index does.
    EXPECT_EQ(tuple(ids.size(), prices.size()), tuple(448u, 54u));
}

// Turns a failed lookup into the text "none", so that hits and misses fit in the same table of
// cases.
std::string_view nameOf(const MarketNode* node) { return node ? node->row->typeName : "none"; }

TEST(MarketTree, BothTreesPlaceEveryRow) {
    // Counts the rows first, then the nodes on each of the three levels. If no row is lost, the
    // last three add up to the first: 10 + 100 + 147 = 257 and 4 + 28 + 110 = 142.
    const auto nodesByLevel = [](const MarketTree& tree) {
        std::array<size_t, 4> counts{tree.confData().size(), tree.getData().size()};
        for (const auto& [type, first] : tree.getData()) {
            counts[2] += first.children.size();
            for (const auto& [subType, second] : first.children) counts[3] += second.children.size();
        }
        return counts;
    };
    const MarketTree &all = ItemShiChangTypesConf(), &shown = ItemShiChangGSTypesConf();
    EXPECT_EQ(nodesByLevel(all), (std::array<size_t, 4>{257, 10, 100, 147}));
    EXPECT_EQ(nodesByLevel(shown), (std::array<size_t, 4>{142, 4, 28, 110}));
    EXPECT_EQ(std::ranges::count_if(all.confData(), [](auto& row) { return !row.lvTypeIdxs.empty(); }), 17);

    // A second type left open still finds a node, as (1, {}, 3) shows, but without the first type
    // there is no result. The trees differ as well: (10, 0) exists in the full one and not in the
    // shown one.
    const std::pair<const MarketNode*, std::string_view> cases[] = {{all.getDataByType(1, 1, 7), "扇"},
                                                                    {all.getDataByType(1, 1, 1), "none"},
                                                                    {all.getDataByType(3, 3, 36), "法力源泉"},
                                                                    {all.getDataByType(3, 3, 45), "冰封"},
                                                                    {all.getDataByType(3, 4, 33), "高级法神领域"},
                                                                    {all.getDataByType(10, 30), "特技转移符"},
                                                                    {all.getDataByType(10, 0), "全部"},
                                                                    {shown.getDataByType(10, 0), "none"},
                                                                    {shown.getDataByType(3, 14), "属性卡"},
                                                                    {all.getDataByType(1, 3, -1), "none"},
                                                                    {all.getDataByType(1, {}, 3), "头盔"},
                                                                    {all.getDataByType({}, 1), "none"}};
    for (const auto& [node, name] : cases) EXPECT_EQ(nameOf(node), name);
}

TEST(MarketTree, ARowTakesTheFirstFreePlaceOnItsPath) {
    // The first row finds place 4 free and takes it, although it also names subtype 2. The third
    // finds 4 taken and so gets 4/2, and the fourth gets 4/2/1. "late" and "twin" meet taken
    // places and are found at none of the three, so the order of the rows decides.
    const MarketTree tree(
        {{4, 2, -1, "orphan"}, {4, -1, -1, "late"}, {4, 2, -1, "child"}, {4, 2, 1, "leaf"}, {4, 2, 1, "twin"}});
    EXPECT_EQ(nameOf(tree.getDataByType(4)), "orphan");
    EXPECT_EQ(nameOf(tree.getDataByType(4, 2)), "child");
    EXPECT_EQ(nameOf(tree.getDataByType(4, 2, 1)), "leaf");
}

TEST(MarketCatalogues, NumberTheirItemsInTheOrderOfListing) {
    const auto filed = [](int id) {
        const MarketItemRow& row = *ItemShiChangConf::getDataByItemId(id);
        return tuple(row.index, row.name, row.secondType, row.thirdType);
    };
    EXPECT_EQ(filed(101203), tuple(1, "梨花枪", 1, 1));
    // Seven ids after the first item the index is 8, since counting starts at 1. It runs on across
    // types: the item below has third type 2 and index 10.
    EXPECT_EQ(filed(101210), tuple(8, "五虎断魂", 1, 1));
    EXPECT_EQ(filed(102203), tuple(10, "七禽杖", 1, 2));
    // The last item's index equals the number of rows, which holds only if numbering starts at 1
    // and has no gap at the end. ssize gives a signed size to compare with the index.
    EXPECT_EQ(ItemShiChangConf::getDataByItemId(190407)->index, std::ssize(ItemShiChangConf::getTbData()));
    EXPECT_EQ(ItemShiChangConf::getDataByItemId(10000), nullptr);

    const SHItemRow& stone = *SHItemConf::getDataByItemId(2102);
    EXPECT_EQ(tuple(stone.index, stone.name, stone.type, stone.subType), tuple(5, "2级天勇星", 1, 2));
}

}  // namespace
}  // namespace vuro
