/*
 * Lists the pieces of role equipment that are written out by hand: two accessories, a first
 * garment, one weapon for each job from 1 to 7, and a cloak. The builders supply type, bag tab and
 * wear flags, so a row holds just what is its own.
 */
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

// clang-format off
constexpr ItemRow kRows[] = {
    accessory(2194, "沉香念珠", 2, 0, 40, "坚韧度 +36", "一百零八颗沉香木珠，戴久了心自然静。"),
    accessory(2195, "碧玉指环", 3, 1, 40, "灵巧度 +28", "一汪碧水似的玉环，据说出自龙宫。"),
    equipment(100100, "粗布短衫", 0, g_EQUIP_CLOTH, 1, 0, "防御力 +12", "针脚细密，是离家前夜赶着缝好的。"),
    equipment(101100, "青锋剑", 0, g_EQUIP_WEAPON, 1, 1, "攻击力 +24", "三尺青锋，剑穗还是新的。"),
    equipment(102100, "桃木杖", 0, g_EQUIP_WEAPON, 1, 2, "精神力 +24", "雷击过的桃木，杖头隐隐有火光。"),
    equipment(103100, "猎户弓", 0, g_EQUIP_WEAPON, 1, 3, "攻击力 +24", "桑木为身，牛筋为弦。"),
    equipment(104100, "药葫芦", 0, g_EQUIP_WEAPON, 1, 4, "精神力 +24", "晃一晃，听得见药酒的响声。"),
    equipment(105100, "摄魂铃", 0, g_EQUIP_WEAPON, 1, 5, "精神力 +24", "轻轻一摇，小鬼便站不稳脚。"),
    equipment(106100, "白蜡枪", 0, g_EQUIP_WEAPON, 1, 6, "攻击力 +24", "枪杆柔韧，一抖便是三朵枪花。"),
    equipment(107100, "纸扇", 0, g_EQUIP_WEAPON, 1, 7, "精神力 +24", "扇面上画的小兽，夜里会自己走动。"),
    cloak(108000, "赤霞披风", 3, "生命值 +600<br>坚韧度 +40", "裁下一片晚霞织成，迎风时猎猎作响。"),
};
// clang-format on
static_assert(Table::isSorted(kRows));

}  // namespace

// The accessories lead the table because their ids are the lowest, not because of their kind.
constinit const ItemRows kEquipmentRows = kRows;

}  // namespace vuro::itemKinds
