/*
 * Turns a hero or bond id and a level into attribute bonuses and their display text. Two constant
 * tables hold the formulas as strings; a call finds its row, builds a temporary LevelFormula from
 * it and leaves the arithmetic to that. A hero raises one attribute and a bond two, so the bond
 * functions evaluate two formulas with the same level. No state is kept between calls, so they may
 * come in any order.
 */
#include "config/combat/formulas/HeroBookConf.h"

#include "base/Text.h"
#include "config/Table.h"

namespace vuro {
namespace {

// clang-format off
constexpr HeroBookHeroRow kHeroes[] = {
    {300678, "哪吒", 1, 101, 10001, "4*Level+200", 6, "生命值：+Formula"},
    {300679, "顾大嫂", 1, 122, 10011, "2*Level+100", 10, "防御力：+Formula"},
    {300680, "阮小二", 1, 139, 10012, "2*Level+100", 12, "坚韧度：+Formula"},
    {300681, "阮小五", 1, 156, 10000, "5*Level", 14, "命中率：+Formula"},
    {300682, "阮小七", 1, 155, 10013, "5*Level", 15, "闪避率：+Formula"},
    {300683, "柴进", 2, 151, 10014, "0.1*Level+5", 24, "物伤减免：+Formula%"},
    {300684, "孙二娘", 2, 133, 10006, "0.1*Level+5", 26, "魔伤减免：+Formula%"},
    {300685, "李逵", 2, 103, 10015, "0.1*Level+5", 17, "重击抵抗：+Formula%"},
    {300686, "周通", 2, 159, 10007, "0.1*Level+5", 19, "封印抵抗：+Formula%"},
    {300687, "史进", 2, 114, 10005, "0.1*Level+5", 21, "重击减免：+Formula%"},
    {300688, "朱贵", 3, 1047, 10023, "1*Level+50", 9, "攻击力：+Formula"},
    {300689, "神火将", 3, 124, 10002, "1*Level+50", 11, "精神力：+Formula"},
    {300690, "扈三娘", 3, 137, 10004, "0.1*Level+5", 16, "重击概率：+Formula%"},
    {300691, "索超", 3, 158, 10020, "1*Level+20", 13, "灵巧度：+Formula"},
    {300692, "杨志", 3, 154, 10021, "0.1*Level+5", 27, "回血效果：+Formula%"},
    {300693, "花荣", 4, 104, 10018, "0.1*Level+5", 23, "物伤加成：+Formula%"},
    {300694, "吴用", 4, 130, 10016, "0.1*Level+5", 25, "魔伤加成：+Formula%"},
    {300695, "宋江", 4, 157, 10003, "0.1*Level+5", 22, "治疗效果：+Formula%"},
    {300696, "公孙胜", 4, 140, 10017, "0.1*Level+5", 18, "封印概率：+Formula%"},
    {300697, "林冲", 4, 141, 10022, "0.1*Level+5", 20, "重击伤害：+Formula%"},
};
// Rows are found by id, and one added out of id order stops the build here.
static_assert(Table::isSorted(kHeroes, &HeroBookHeroRow::heroId));

// Bond ids follow on from the hero ids but are looked up in this table alone. Each of the twenty
// heroes above belongs to exactly one bond.
constexpr HeroBookKarmaRow kBonds[] = {
    {300698, "好汉缘·冲", {300679, 300683, 300689, 300693}, "1*Level+0", 9, "1*Level+0", 11,
     "攻击力：+Formula1 \n精神力：+Formula2 "},
    {300699, "好汉缘·灭", {300680, 300684, 300688, 300694}, "0.1*Level +0", 23, "0.1*Level +0", 25,
     "物伤加成：+Formula1% \n魔伤加成：+Formula2% "},
    {300700, "好汉缘·渡", {300678, 300685, 300692, 300695}, "0.1*Level +0", 27, "0.1*Level +0", 17,
     "回血效果：+Formula1% \n重击抵抗：+Formula2% "},
    {300701, "好汉缘·机", {300682, 300686, 300691, 300696}, "8*Level +0", 6, "0.1*Level +0", 18,
     "生命值：+Formula1 \n封印概率：+Formula2% "},
    {300702, "好汉缘·暴", {300681, 300687, 300690, 300697}, "0.1*Level +0", 16, "0.1*Level +0", 20,
     "重击概率：+Formula1% \n重击伤害：+Formula2% "},
};
static_assert(Table::isSorted(kBonds, &HeroBookKarmaRow::karmaId));
// clang-format on

// A bond counts from level 0 on.
constexpr int kFirstBondLevel = 0;

}  // namespace

namespace HeroBookHeroConf {

const HeroBookHeroRow* getInfo(int id) { return Table::find(kHeroes, id, &HeroBookHeroRow::heroId); }

std::string getDesc(int id, std::optional<int> level) {
    const HeroBookHeroRow* row = getInfo(id);
    // The formula counts from level 1 by default, so hero 300678 shows 0 at level 0 and not the
    // constant 200. At level 10 it shows 4*10+200 = 240.
    return row ? LevelFormula{row->descFormula, row->formulaKey}.describe(row->heroDesc, level) : "";
}

AttributeBonus calValue(int id, std::optional<int> level) {
    const HeroBookHeroRow* row = getInfo(id);
    // Below level 1 a known hero still names its attribute, with the value 0.
    return row ? LevelFormula{row->descFormula, row->formulaKey}.bonus(level) : AttributeBonus();
}

}  // namespace HeroBookHeroConf

namespace HeroBookKarmaConf {

const HeroBookKarmaRow* getInfo(int id) { return Table::find(kBonds, id, &HeroBookKarmaRow::karmaId); }

std::string getDesc(int id, std::optional<int> level) {
    const HeroBookKarmaRow* row = getInfo(id);
    if (!row) return "";
    // Level 0 is evaluated here, unlike for single heroes. The formulas in the table all give 0
    // there, so the difference shows only once one has a constant part.
    const LevelFormula first{row->descFormula1, row->formulaKey1, kFirstBondLevel};
    const LevelFormula second{row->descFormula2, row->formulaKey2, kFirstBondLevel};
    // describe() would not do here: it replaces the bare word "Formula" and leaves the digit
    // behind, so a first bonus of 10 would read 101.
    return replaceAll(replaceAll(row->karmaDesc, "Formula1", first.text(level)), "Formula2", second.text(level));
}

std::array<AttributeBonus, 2> calValue(int id, std::optional<int> level) {
    const HeroBookKarmaRow* row = getInfo(id);
    if (!row) return {};
    // The pair keeps the order of the text. Bond 300701 at level 10 gives 8*10 = 80 for attribute
    // 6 and 0.1*10 = 1 for attribute 18.
    return {LevelFormula{row->descFormula1, row->formulaKey1, kFirstBondLevel}.bonus(level),
            LevelFormula{row->descFormula2, row->formulaKey2, kFirstBondLevel}.bonus(level)};
}

}  // namespace HeroBookKarmaConf

}  // namespace vuro
