/*
 * Looks up a pet skill family by the id of its greater skill or of its super skill. A row is
 * written as id and name, and its other ids follow: 80238 gives sId 80638 and sItemId 7638.
 */
#include "config/combat/pets/PetSuperSkillConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

using Row = PetSuperSkillRow;

constexpr Row kRows[] = {{80200, "超级战刃突袭"}, {80201, "超级铁壁之护"}, {80202, "超级法力高深"},
                         {80203, "超级坚韧"},     {80204, "超级疾风突进"}, {80205, "超级兽躯"},
                         {80206, "超级必杀"},     {80207, "超级吸血"},     {80209, "超级神灵之护"},
                         {80217, "超级免疫"},     {80220, "超级求生"},     {80238, "超级风神领域"}};
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const Row> PetSuperSkillConf::data() { return kRows; }
const Row* PetSuperSkillConf::getDataById(int id) { return Table::find(kRows, id); }
// sId is id + 400 in each row, so the order by id is also the order by sId.
const Row* PetSuperSkillConf::getSuperDataById(int sId) { return Table::find(kRows, sId, &Row::sId); }

}  // namespace vuro
