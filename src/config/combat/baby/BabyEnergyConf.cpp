#include "config/combat/baby/BabyEnergyConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr BabyEnergyRow kRows[] = {
    {1, "金", 5122, "金系专精，制作时有机会获得：\n玄铁、陨星铁"},
    {2, "木", 5123, "木系专精，制作时有机会获得：\n甘草、千年灵芝"},
    {3, "水", 5124, "水系专精，制作时有机会获得：\n凝神露、奇魄寒玉"},
    {4, "火", 5125, "火系专精，制作时有机会获得：\n金创药、九转还魂丹"},
    {5, "土", 5126, "土系专精，制作时有机会获得：\n赤铜矿、洗炼石"},
};

}  // namespace

const BabyEnergyRow* BabyEnergyConf::getInfo(int id) { return Table::numbered(kRows, id); }

}  // namespace vuro
