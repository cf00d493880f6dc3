/*
 * Gives the experience and money that a cultivation needs at each of its fifteen levels. The seven
 * cultivations share two experience curves and one money list. They are looked up by id rather
 * than by place, since the ids skip 110005 and 110008.
 */
#include "config/combat/skills/SummonerDisciplineSkillsConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

using Row = SummonerDisciplineRow;

constexpr Row::ByLevel kSteep = {200,   500,   1000,  1800,  3000,  4600,  6600, 9000,
                                 11800, 15000, 18600, 22600, 27000, 31800, 37000};
// From the second entry on this is four fifths of kSteep, as 400 to 500 or 29600 to 37000; the
// first is 200 in both.
constexpr Row::ByLevel kGentle = {200,  400,   800,   1440,  2400,  3680,  5280, 7200,
                                  9440, 12000, 14880, 18080, 21600, 25440, 29600};
constexpr Row::ByLevel kMoney = Table::make<15>([](int) { return 5000; });

constexpr Row kRows[] = {
    {110001, "物理伤害", "提高所有召唤兽造成的物理伤害", kSteep, kMoney},
    {110002, "魔法伤害", "提高所有召唤兽造成的魔法伤害", kSteep, kMoney},
    {110003, "物伤减免", "降低所有召唤兽受到的物理伤害", kGentle, kMoney},
    {110004, "魔伤减免", "降低所有召唤兽受到的魔法伤害", kGentle, kMoney},
    {110006, "封印抗性", "提高所有召唤兽对封印的抗性", kGentle, kMoney},
    {110007, "速度修炼", "提高所有召唤兽的灵巧度", kSteep, kMoney},
    {110009, "生命上限", "提高所有召唤兽的生命上限", kGentle, kMoney},
};
static_assert(Table::isSorted(kRows, &Row::skillId));

}  // namespace

std::span<const Row> SummonerDisciplineSkillsConf::data() { return kRows; }

const Row* SummonerDisciplineSkillsConf::getInfo(int skillId) { return Table::find(kRows, skillId, &Row::skillId); }

}  // namespace vuro
