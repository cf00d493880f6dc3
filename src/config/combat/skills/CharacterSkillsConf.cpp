/*
 * Serves the skill tree of a job by job number. Two neighbouring job numbers share a class, so
 * seven trees are written and then doubled at compile time into fourteen rows that differ only in
 * job. A skill and its open level stand at the same place in two parallel lists, which openLevelOf
 * reads together.
 */
#include "config/combat/skills/CharacterSkillsConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// Gives Count ids in sequence: run<4>(1301) is 1301, 1302, 1303 and 1304.
template <size_t Count>
constexpr std::array<int, Count> run(int first) {
    return Table::make<Count>([=](int i) { return first + i; });
}

// clang-format off
constexpr CharacterSkillsRow kClasses[] = {
    {0, {"战斗", "防护", "强化"}, {1, 2, 3},
     {1001, 1004, 1002, 1003}, {1, 20, 35, 60},
     {1101, 1102, 1103, 1105}, {25, 25, 35, 60},
     {1201, 1202, 1203, 1204, 1205}, {20, 20, 35, 35, 60},
     run<4>(1301), run<5>(1401)},
    {0, {"毁灭", "生存", "元素"}, {6, 5, 4},
     {2201, 2202, 2203, 2204, 2205}, {1, 1, 35, 35, 60},
     {2101, 2102, 2103}, {25, 35, 60},
     {2001, 2002, 2003, 2004, 2005}, {20, 20, 35, 35, 60},
     run<4>(2301), run<5>(2401)},
    {0, {"奋战", "修炼", "指法"}, {7, 17, 3},
     {6001, 6002, 6003, 6004, 6005}, {1, 1, 35, 35, 60},
     {6101, 6102, 6103, 6104, 6105}, {20, 25, 35, 35, 60},
     {6201, 6202, 6203, 6204, 6205}, {25, 30, 35, 35, 60},
     run<4>(6301), run<5>(6401)},
    {0, {"治疗", "增益", "驱散"}, {10, 11, 12},
     {4002, 4001, 4004, 4003, 4005}, {1, 1, 35, 35, 60},
     {4201, 4202, 4203, 4204, 4205}, {20, 20, 35, 35, 60},
     {4101, 4102, 4103, 4104}, {25, 25, 35, 35},
     run<4>(4301), run<5>(4401)},
    {0, {"傀儡", "迟钝", "诅咒"}, {13, 14, 15},
     {5201, 5202, 5203}, {1, 35, 60},
     {5101, 5102, 5103, 5104, 5105}, {25, 25, 35, 35, 60},
     {5001, 5002, 5003, 5004, 5005}, {20, 20, 35, 35, 60},
     run<4>(5301), run<5>(5401)},
    {0, {"箭术", "修炼", "强化"}, {7, 17, 3},
     {3001, 3002, 3003, 3004, 3005}, {1, 20, 35, 35, 60},
     {3101, 3102, 3103, 3104}, {20, 20, 35, 60},
     {3201, 3202, 3203, 3204, 3205}, {25, 25, 35, 35, 60},
     run<4>(3301), run<5>(3401)},
    {0, {"通神", "奇门", "遁甲"}, {19, 20, 21},
     {70001, 70002, 70003, 70004}, {1, 20, 35, 60},
     {7101, 7102, 7103, 7104, 7105}, {25, 25, 35, 35, 60},
     {7201, 7202, 7203, 7204, 7205}, {20, 20, 35, 35, 60},
     run<4>(7301), run<5>(7401)},
};
// clang-format on

constexpr auto kRows = Table::make<2 * std::size(kClasses)>([](int i) {
    // Jobs 1 and 2 copy the first tree, jobs 13 and 14 the last; job 6 has i = 5 and takes 5 / 2 =
    // 2, the third.
    CharacterSkillsRow row = kClasses[i / 2];
    row.job = i + 1;
    return row;
});

}  // namespace

// Tries the types in turn. In the first tree, 1102 is at place 1 of type 2, where the open level
// is 25. Each skill list needs an open level list of the same length. The heroskill and
// xingShenSkill ids aren't searched.
std::optional<int> CharacterSkillsRow::openLevelOf(int skillId) const {
    for (int type = 1; type <= kTypes; ++type) {
        for (size_t i = 0; i < skillList(type).size(); ++i) {
            if (skillList(type)[i] == skillId) return openLevel(type)[i];
        }
    }
    return std::nullopt;
}

const CharacterSkillsRow* CharacterSkillsConf::getInfoByJob(int job) { return Table::numbered(kRows, job); }

}  // namespace vuro
