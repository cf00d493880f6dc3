/*
 * Describes the lessons of the baby companion: subjects, grades and the range of gain for each
 * pairing of the two. BabyPDAddConf::getInfo checks its arguments against the first two tables,
 * then reads the range from the third.
 */
#include "config/combat/baby/BabyLearnConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// The ids double as row indexes into kGains, so they must run from 0 without gaps. A subject added
// without its gains would get ranges of 0 to 0.
constexpr BabyLearnRow kSubjects[] = {{0, "击剑", "提升宝贝的力量资质"},
                                      {1, "蹴鞠", "提升宝贝的体力资质"},
                                      {2, "骑术", "提升宝贝的敏捷资质"},
                                      {3, "礼仪", "提升宝贝的耐力资质"},
                                      {4, "棋弈", "提升宝贝的心力资质"}};

constexpr BabyLearnLevelRow kGrades[] = {{1, "初级", 5, 2}, {2, "中级", 5, 3}, {3, "高级", 5, 4}, {4, "大师", 5, 5}};

// The least and the greatest gain of a lesson, by subject and grade.
constexpr std::pair<int, int> kGains[std::size(kSubjects)][std::size(kGrades)] = {
    {{11, 42}, {13, 50}, {16, 61}, {19, 76}}, {{13, 49}, {15, 58}, {18, 71}, {22, 88}},
    {{11, 42}, {13, 50}, {16, 61}, {19, 76}}, {{13, 49}, {15, 58}, {18, 71}, {22, 88}},
    {{11, 42}, {13, 50}, {16, 61}, {19, 76}},
};

}  // namespace

const BabyLearnRow* BabyLearnConf::getInfo(int subject) { return Table::find(kSubjects, subject); }

const BabyLearnLevelRow* BabyLearnLevelConf::getInfo(int grade) { return Table::find(kGrades, grade); }

std::optional<BabyPDAddRow> BabyPDAddConf::getInfo(int subject, int grade, int lesson) {
    const BabyLearnLevelRow* level = BabyLearnLevelConf::getInfo(grade);
    // These checks must come before the indexing below, which has none of its own.
    if (!BabyLearnConf::getInfo(subject) || !level || lesson < 1 || lesson > level->count) return std::nullopt;
    // Grades start at 1 and subjects at 0: subject 1 at grade 3 reads kGains[1][2], a gain of 18
    // to 71, whichever lesson it is.
    const auto [least, most] = kGains[subject][grade - 1];
    return BabyPDAddRow{subject, grade, lesson, least, most};
}

}  // namespace vuro
