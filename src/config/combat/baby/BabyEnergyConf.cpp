/*
 * Keeps the five specialties with the items each can yield, and hands out the whole table or one
 * row by its id.
 */
#include "config/combat/baby/BabyEnergyConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// A macro, because only adjacent literals are joined at compile time. The text after it repeats
// the yields by hand, so change both together.
#define MAKES "【专精效果】：\n宝贝制造时，随机获得："
// clang-format off
constexpr BabyEnergyRow kRows[] = {
    {1, "金", 5122, {{10015, 10}, {6226}, {6227}, {6228}}, MAKES "月华露*10、炼化卡*1、宝宝卡*1、星能卡包*1"},
    {2, "木", 5123, {{6233}, {6234}, {6235}, {803}}, MAKES "凌云魂魄*1、幽魅魂魄*1、涅槃魂魄*1、夜阑魂魄*1"},
    {3, "水", 5124, {{6236, 10}, {6229, 3}, {6230}}, MAKES "星将碎片*10、基础培养包*3、特殊培养包*1"},
    {4, "火", 5125, {{6231}, {6232}, {6237}, {6238}, {6239}, {6240}, {618}},
     MAKES "锻造材料包*1、升星礼包*1、玄天石*1、御魂石*1、不醉石*1、地阴石*1、万能碎片*1"},
    {5, "土", 5126, {{6241}, {6242}, {709}}, MAKES "疾风马召唤符*1、呆呆羊召唤符*1、山河兽召唤符*1"},
};
// clang-format on
#undef MAKES

}  // namespace

std::span<const BabyEnergyRow> BabyEnergyConf::data() { return kRows; }

const BabyEnergyRow* BabyEnergyConf::getInfo(int id) { return Table::numbered(kRows, id); }

}  // namespace vuro
