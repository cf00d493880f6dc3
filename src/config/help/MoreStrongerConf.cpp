#include "config/help/MoreStrongerConf.h"

#include <array>

#include "config/Table.h"

namespace vuro::MoreStrongerConf {
namespace {

constexpr Row advice(int index, std::array<int, 3> place, std::string_view name, int level, int icon,
                     std::string_view desc = "", std::string_view link = "") {
    return {index, place[0], place[1], place[2], name, level, place[1] ? RowText("", level, "级以上") : RowText(),
            desc,  icon,     link};
}

#define GREEN "<color=0X288703FF>"
constexpr Row kRows[] = {
    advice(1, {1, 0, 0}, "角色提升", 10, 5030),
    advice(2, {1, 1, 0}, "时装", 10, 9030, GREEN "时装不只好看，还能增加属性"),
    advice(3, {1, 1, 1}, "激活时装", 10, 9030, GREEN "激活已经得到的时装", "ui_ShiZhuangUI"),
    advice(4, {1, 1, 2}, "购买时装", 10, 210001, GREEN "在商城挑选时装", "ui_MallUI_9030"),
    advice(5, {1, 2, 0}, "坐骑", 30, 706, GREEN "坐骑的属性会加到主人身上"),
    advice(6, {1, 2, 1}, "培养坐骑", 30, 5107, GREEN "使用培养符让坐骑更加强健", "ui_Mount"),
    advice(7, {1, 2, 2}, "购买坐骑", 30, 210001, GREEN "在商城挑选坐骑", "ui_MallUI_703"),
    advice(8, {1, 2, 3}, "副本掉落", 35, 8, GREEN "通关斩将曜穹可以得到坐骑培养符", "npc_140037"),
    advice(9, {1, 3, 0}, "装备", 40, 100004, GREEN "好装备是实力的根本"),
    advice(10, {1, 3, 1}, "锻造装备", 40, 80102, GREEN "集齐材料，打造更好的装备", "ui_EquipForging"),
    advice(11, {1, 3, 2}, "领取装备", 20, 100004, GREEN "等级礼包里有整套的装备", "ui_RewardUI_6"),
    advice(12, {1, 4, 0}, "技能", 10, 130, GREEN "技能越高，出手越重"),
    advice(13, {1, 4, 1}, "提升技能", 10, 130, GREEN "消耗技能点提升职业技能", "ui_SkillsUI"),
    advice(14, {1, 4, 2}, "帮派修炼", 45, 5041, GREEN "消耗帮贡提高伤害与抗性", "ui_FactionDiscipline"),
};
#undef GREEN
static_assert(Table::isNumbered(kRows, &Row::index));

}  // namespace

std::span<const Row> getData() { return kRows; }

}  // namespace vuro::MoreStrongerConf
