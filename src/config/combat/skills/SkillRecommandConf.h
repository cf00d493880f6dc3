/*
 * Lists the pet skills suited to four kinds of pet, as text that the caller has to split. The type
 * doubles as the row number, so the rows must stay in order of type from 1.
 */
#pragma once

#include <string_view>

#include "config/Table.h"

namespace vuro {

// The skills that suit a kind of pet.
struct SkillRecommandRow {
    int index = 0, type = 0;
    std::string_view name, desc;
    std::string_view skillId;  // joined by "<>"
};

namespace skillRecommand {

// A skill may stand in several rows, as 80205 does in 3 and 4. Where a list runs over two
// literals, the first must end in "<>", or 80251 and 80252 would merge into one number.
inline constexpr SkillRecommandRow kRows[] = {
    {1, 1, "物攻型", "力量资质高，适合学习提高物理伤害的攻击技能。",
     "80206<>80254<>80256<>80207<>80266<>80267<>80200<>80223<>80229<>80232<>80234<>80235<>80239<>80245"},
    {2, 2, "法攻型", "心力资质高，适合学习提高法术伤害的攻击技能。",
     "80268<>80248<>80247<>80261<>80202<>80263<>80265<>80405<>80406<>80407<>80408<>80401<>80402<>80403<>80404"},
    {3, 3, "肉盾型", "体力资质高，适合学习防御技能，在场上站得更久。",
     "80209<>80205<>80220<>80201<>80203<>80217<>80222<>80224<>80226<>80228<>80240<>80259<>80260<>80237<>80238<>80251<>"
     "80252<>80257<>80258<>80225<>80230"},
    {4, 4, "高速型", "敏捷资质高，适合学习控制和防御技能，抢先出手。",
     "80204<>80225<>80230<>80244<>80205<>80209<>80217<>80223<>80241<>80405<>80406<>80407<>80408"},
};

constexpr const SkillRecommandRow* getInfoByType(int type) { return Table::numbered(kRows, type); }

}  // namespace skillRecommand

}  // namespace vuro
