/*
 * Answers what each star of a training map costs and grants, and where the stars are drawn. Costs
 * and grants are the same for all generals, so four shared rows are built at compile time. A
 * lookup by general and map copies one of them and enters the general's id.
 */
#include "config/combat/generals/StarGeneralTrainConf.h"

#include "base/Text.h"
#include "base/Value.h"
#include "config/Table.h"
#include "config/combat/generals/StarGeneralConf.h"

namespace vuro {
namespace {

// Maps 2 and 4 have the same layout.
constexpr StarMapRow kMaps[] = {
    {1, {166, 326, 126, 234, 234, 216, 377, 218, 377, 321, 292, 274, 253, 361}},
    {2, {145, 320, 138, 236, 245, 216, 379, 222, 368, 315, 254, 300, 284, 398}},
    {3, {113, 355, 122, 272, 181, 220, 270, 215, 385, 251, 359, 341, 200, 322}},
    {4, {145, 320, 138, 236, 245, 216, 379, 222, 368, 315, 254, 300, 284, 398}},
};
static_assert(Table::isSorted(kMaps));

// Later maps ask for more of the same books, and for a finer essence at the seventh star.
constexpr StarGeneralTrainRow training(int map, int skill, int small, int large,
                                       std::array<std::string_view, 7> texts) {
    // The map number is also the count of every item asked for. The essence goes 210, 211, 212 and
    // stays at 212 for the fourth map. In the item list each line is one star, and a pair of zeros
    // is an unused place. Grants are stored in tenths of a per cent: the 10 of map 1 is the 1 % in
    // its text.
    const int n = map, essence = 209 + std::min(map, 3);
    // clang-format off
    return {0, map, skill, texts,
            {130, n, 0, 0, 0, 0,
             130, n, 131, n, 0, 0,
             131, n, 132, n, 0, 0,
             133, n, 134, n, 132, n,
             134, n, 135, n, 0, 0,
             135, n, 136, n, 0, 0,
             136, n, 137, n, essence, n},
            {16, small}, {20, large}, {23, small}, {22, large}, {19, small}, {24, small}, {26, small}};
    // clang-format on
}

// The same for every general.
constexpr StarGeneralTrainRow kTraining[] = {
    training(1, 1010001, 10, 20,
             {"重击概率增加1%", "重击伤害增加2%", "物伤加成增加1%", "回血效果增加2%", "封印抗性增加1%",
              "物伤减免增加1%", "点亮其余六星并通关历练1|3：魔伤减免增加1%，习得天罡护体"}),
    training(2, 1010002, 20, 30,
             {"重击概率增加2%", "重击伤害增加3%", "物伤加成增加2%", "回血效果增加3%", "封印抗性增加2%",
              "物伤减免增加2%", "点亮其余六星并通关历练2|1：魔伤减免增加2%，习得地煞破军"}),
    training(3, 1010003, 30, 40,
             {"重击概率增加3%", "重击伤害增加4%", "物伤加成增加3%", "回血效果增加4%", "封印抗性增加3%",
              "物伤减免增加3%", "点亮其余六星并通关历练2|5：魔伤减免增加3%，习得斗转星移"}),
    training(4, 13000, 50, 80,
             {"重击概率增加5%", "重击伤害增加8%", "物伤加成增加5%", "回血效果增加8%", "封印抗性增加5%",
              "物伤减免增加5%", "点亮其余六星并通关历练第三章：魔伤减免增加5%，习得星君归位"}),
};

}  // namespace

const StarMapRow* StarGeneralStarMapConf::getInfoById(int id) { return Table::find(kMaps, id); }

std::optional<StarGeneralTrainRow> StarGeneralTrainConf::getInfoByIndex(std::string_view key) {
    const auto parts = split(key, "_");
    // The key must have exactly two parts, so "20000" and "20000_1_2" give nothing.
    if (parts.size() != 2) return std::nullopt;
    const StarGeneralRow* general = StarGeneralConf::getInfoByIndex(Value(parts[0]).toInt());
    const StarGeneralTrainRow* shared = Table::numbered(kTraining, Value(parts[1]).toInt());
    if (!general || !shared) return std::nullopt;
    // The copy keeps the id out of the shared row, which serves every general.
    StarGeneralTrainRow row = *shared;
    row.id = general->id;
    return row;
}

}  // namespace vuro
