#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

namespace vuro {

// A family of pet skills: the lesser and the greater one, and the super skill that the greater can be raised to.
struct PetSuperSkillRow {
    int id = 0;
    std::string_view sName;
    int lId = id - 200, sId = id + 400;
    int sItemId = id - 80200 + 7600;
    int stuffId = 236, stuffCnt = 20;  // what the raise costs
};

namespace PetSuperSkillConf {

using Row = PetSuperSkillRow;

inline constexpr Row kRows[] = {{80200, "超级战刃突袭"}, {80201, "超级铁壁之护"}, {80202, "超级法力高深"},
                                {80203, "超级坚韧"},     {80204, "超级疾风突进"}, {80205, "超级兽躯"},
                                {80206, "超级必杀"},     {80207, "超级吸血"},     {80209, "超级神灵之护"},
                                {80217, "超级免疫"},     {80220, "超级求生"},     {80238, "超级风神领域"}};
static_assert(Table::isSorted(kRows));

constexpr std::span<const PetSuperSkillRow> data() { return kRows; }
constexpr const PetSuperSkillRow* getDataById(int id) { return Table::find(kRows, id); }
constexpr const PetSuperSkillRow* getSuperDataById(int sId) { return Table::find(kRows, sId, &Row::sId); }

}  // namespace PetSuperSkillConf

}  // namespace vuro
