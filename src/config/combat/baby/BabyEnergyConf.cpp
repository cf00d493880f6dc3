#include "config/combat/baby/BabyEnergyConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr BabyEnergyRow kRows[] = {
    {1, "金", 5122, 609, 605, "金系专精，制作时有机会获得：\n神工石碎片、神工石"},
    {2, "木", 5123, 3101, 3011, "木系专精，制作时有机会获得：\n甘草、千年灵芝"},
    {3, "水", 5124, 302, 614, "水系专精，制作时有机会获得：\n凝神露、奇魄寒玉"},
    {4, "火", 5125, 301, 303, "火系专精，制作时有机会获得：\n回春散、九转还魂丹"},
    {5, "土", 5126, 106, 103, "土系专精，制作时有机会获得：\n灵兽口粮、洗髓丹"},
};

}  // namespace

std::span<const BabyEnergyRow> BabyEnergyConf::data() { return kRows; }

const BabyEnergyRow* BabyEnergyConf::getInfo(int id) { return Table::numbered(kRows, id); }

}  // namespace vuro
