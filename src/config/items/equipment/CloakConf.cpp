/*
 * Holds the value ranges of cloak attributes and the experience that a cloak level needs. The
 * fight and special tables are unfolded at compile time from one entry per attribute into a row
 * for each stage and attribute, sorted by that pair. The lookups use the same pair as their key,
 * so a new attribute must be entered at its place by attkey.
 */
#include "config/items/equipment/CloakConf.h"

#include <utility>

#include "config/Table.h"
#include "config/items/RowRules.h"

namespace vuro {
namespace {

constexpr int kFirstFightStage = 4, kTopStage = 8;
constexpr int kTopLevel = 72, kLevelsABand = 8, kFirstBandExp = 1000;

// All five take their range from the defaults of the row type, 10 to 25 in steps of 1.
constexpr CloakBaseAttrRow kBaseRows[] = {{0, "力量"}, {1, "体力"}, {2, "敏捷"}, {3, "耐力"}, {4, "心力"}};

// An attribute whose highest value rises evenly with the stage.
struct Rising {
    int attkey;
    std::string_view name;
    int mmin;
    double firstMax, gainAStage;

    constexpr CloakStageAttrRow at(int stage, int firstStage) const {
        // The fraction is cut only after the sum. Special attribute 9 reaches 108 at stage 1 and
        // 206 at stage 3, from 108.75 + 2 * 48.75 = 206.25.
        return {stage, attkey, name, mmin, static_cast<int>(firstMax + gainAStage * (stage - firstStage))};
    }
};

constexpr Rising kFight[] = {{10, "封印抗性削弱", 20, 50, 50},   {11, "重击减免削弱", 20, 50, 50},
                             {12, "物伤减免削弱", 20, 50, 50},   {13, "魔伤减免削弱", 20, 50, 50},
                             {14, "重伤效果削减", 20, 100, 100}, {15, "反伤削减", 50, 100, 100},
                             {16, "耗蓝降低", 50, 100, 0}};

constexpr Rising kSpecial[] = {
    {6, "生命值", 120, 217.5, 97.5}, {9, "攻击力", 60, 108.75, 48.75}, {10, "防御力", 168, 304.5, 136.5},
    {11, "精神力", 54, 98, 44},      {12, "坚韧度", 144, 261, 117},    {13, "灵巧度", 18, 32.5, 14.5},
    {16, "重击概率", 15, 30, 15},    {17, "重击抵抗", 30, 60, 30},     {18, "封印概率", 15, 30, 15},
    {19, "封印抗性", 20, 40, 20},    {20, "重击伤害", 20, 40, 20},     {21, "重击减免", 40, 80, 40},
    {23, "物伤加成", 15, 30, 15},    {24, "物伤减免", 30, 60, 30},     {25, "魔伤加成", 15, 30, 15},
    {26, "魔伤减免", 30, 60, 30},    {30, "治疗能力", 30, 60, 30}};

template <int FirstStage, int Count>
constexpr auto stagesOf(const Rising (&attributes)[Count]) {
    // The attribute changes fastest: in the fight table i = 9 is stage 5, attribute 12. That table
    // has 35 rows, the special one 136.
    return Table::make<(kTopStage - FirstStage + 1) * Count>(
        [&](int i) { return attributes[i % Count].at(FirstStage + i / Count, FirstStage); });
}

constexpr auto kFightRows = stagesOf<kFirstFightStage>(kFight);
constexpr auto kSpecialRows = stagesOf<1>(kSpecial);
constexpr auto kKey = [](const CloakStageAttrRow& row) { return std::pair(row.stage, row.attkey); };
static_assert(Table::isSorted(kFightRows, kKey) && Table::isSorted(kSpecialRows, kKey));

}  // namespace

std::span<const CloakBaseAttrRow> CloakBaseAttrConf::data() { return kBaseRows; }
const CloakBaseAttrRow* CloakBaseAttrConf::getInfo(int attkey) {
    return Table::find(kBaseRows, attkey, &CloakBaseAttrRow::attkey);
}

std::span<const CloakStageAttrRow> CloakFightAttrConf::data() { return kFightRows; }
const CloakStageAttrRow* CloakFightAttrConf::getInfo(int stage, int attkey) {
    return Table::find(kFightRows, std::pair(stage, attkey), kKey);
}

std::span<const CloakStageAttrRow> CloakSpecialAttrConf::data() { return kSpecialRows; }
const CloakStageAttrRow* CloakSpecialAttrConf::getInfo(int stage, int attkey) {
    return Table::find(kSpecialRows, std::pair(stage, attkey), kKey);
}

int CloakLevelUpExpConf::getExp(int level) {
    // Without this check level 0 would fall in band 0 and need no experience.
    if (level < 1 || level > kTopLevel) return kFirstBandExp;
    // Rounds up: level 8 is still in band 1 and needs 1000, level 9 is in band 2 and needs 4000,
    // level 72 is in band 9 and needs 81000.
    const int band = (level + kLevelsABand - 1) / kLevelsABand;
    return kFirstBandExp * band * band;
}

}  // namespace vuro
