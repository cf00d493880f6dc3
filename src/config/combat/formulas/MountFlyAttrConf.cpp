/*
 * Serves the attribute skills of two parallel sets, looked up by skill id. The source table has
 * one entry per attribute with the formulas of both sets, and it is unfolded at compile time into
 * one flat table with consecutive ids in each set. Lookups search that flat table and pass the
 * row's formula to a LevelFormula for the text or the bonus.
 */
#include "config/combat/formulas/MountFlyAttrConf.h"

#include <array>

#include "config/Table.h"

namespace vuro {
namespace {

// Each attribute has a skill in both sets.
struct Twins {
    // Both sets share the attribute and the text; formulas[0] belongs to the first set and
    // formulas[1] to the second.
    int formulaKey;
    std::string_view skillDesc, formulas[2];
};

// The gap leaves room for 44 entries per set; with a 45th the first set would run into 300756 and
// break the order.
constexpr int kFirstIds[] = {300712, 300756};

// The position of an entry decides its ids, so inserting one in the middle renumbers all that
// follow in both sets. The third entry is 300714 and 300758: at level 3 they give 9+15+5 = 29 and
// 9+18+15 = 42.
constexpr Twins kTwins[] = {
    {0, "力量：+Formula", {"Level*Level+4*Level", "Level*Level+10*Level+6"}},
    {4, "心力：+Formula", {"Level*Level+4*Level", "Level*Level+10*Level+6"}},
    {9, "攻击力：+Formula", {"Level*Level+5*Level+5", "Level*Level+6*Level+15"}},
    {11, "精神力：+Formula", {"Level*Level+5*Level+5", "Level*Level+6*Level+15"}},
    {14, "命中率：+Formula", {"Level*Level+18*Level+7", "Level*Level+18*Level+7"}},
    {16, "重击概率：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level*2+10)/10"}},
    {20, "重击伤害：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level*2+10)/10"}},
    {23, "物伤加成：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level*3+10)/10"}},
    {25, "魔伤加成：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level*3+10)/10"}},
    {1, "体力：+Formula", {"Level*Level+10*Level+6", "Level*Level+4*Level"}},
    {3, "耐力：+Formula", {"Level*Level+10*Level+6", "Level*Level+4*Level"}},
    {10, "防御力：+Formula", {"Level*Level+20*Level+5", "Level*Level+10*Level+5"}},
    {12, "坚韧度：+Formula", {"Level*Level*2+40*Level+5", "Level*Level*2+30*Level+5"}},
    {19, "封印抗性：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level+10)/10"}},
    {17, "重击抵抗：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level+10)/10"}},
    {21, "重击减免：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level+10)/10"}},
    {24, "物伤减免：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level+10)/10"}},
    {26, "魔伤减免：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level+10)/10"}},
    {2, "敏捷：+Formula", {"Level*Level+4*Level", "Level*Level+2"}},
    {13, "灵巧度：+Formula", {"Level*Level+2*Level+1", "Level*Level+1"}},
    {6, "生命值：+Formula", {"Level*Level+90*Level+32", "Level*Level+50*Level+30"}},
    {8, "技能值：+Formula", {"Level*Level+60*Level+28", "Level*Level+30*Level+25"}},
    {15, "闪避率：+Formula", {"Level*Level+18*Level+7", "Level*Level+18*Level+7"}},
    {22, "回血效果：+Formula%", {"(Level*Level*5+5)/10", "(Level*Level*2+6)/10"}},
    {30, "治疗能力：+Formula%", {"(Level*Level*5+5)/10", "(Level*Level*2+6)/10"}},
    {18, "封印概率：+Formula%", {"(Level*Level*2+10)/10", "(Level*Level*2+6)/10"}},
};

// One whole set is written before the other, since interleaving them would leave the ids unsorted.
constexpr auto kRows = [] {
    std::array<MountFlyAttrRow, 2 * std::size(kTwins)> rows;
    auto next = rows.begin();
    for (int set : {0, 1}) {
        for (int id = kFirstIds[set]; const Twins& twins : kTwins)
            *next++ = {id++, twins.formulas[set], twins.formulaKey, twins.skillDesc};
    }
    return rows;
}();
static_assert(Table::isSorted(kRows, &MountFlyAttrRow::skillId));

}  // namespace

namespace MountFlyAttrConf {

const MountFlyAttrRow* getInfo(int id) { return Table::find(kRows, id, &MountFlyAttrRow::skillId); }

std::string getDesc(int id, std::optional<int> level) {
    const MountFlyAttrRow* row = getInfo(id);
    return row ? LevelFormula{row->descFormula, row->formulaKey}.describe(row->skillDesc, level) : "";
}

AttributeBonus calValue(int id, std::optional<int> level) {
    const MountFlyAttrRow* row = getInfo(id);
    // The default first level of 1 applies, so level 0 gives 0 even where the formula has a
    // constant part.
    return row ? LevelFormula{row->descFormula, row->formulaKey}.bonus(level) : AttributeBonus();
}

}  // namespace MountFlyAttrConf

}  // namespace vuro
