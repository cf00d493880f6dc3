/*
 * Describes the functions of the guild window as cards in one constant table. `type` decides the
 * tab and `weight` the order, while the ids come from the shared constants and follow no order
 * that this table checks. A tab is therefore filled by filtering the table by type, and a single
 * card is found by searching for its id. Both give pointers into the table, which the caller must
 * not free.
 */
#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>
#include <vector>

#include "config/Table.h"
#include "core/constants/Social.h"

// The cards on the activity and welfare tabs of the guild window.
namespace vuro::FactionFunctionConf {

// A card of type kUnlisted is on neither tab but can still be found by its id, as the guild shop
// is.
inline constexpr int kUnlisted = 0, kActivity = 1, kWelfare = 2;

struct Row {
    int id, type, weight, level;
    std::string_view name, opBtnTxt, timeTxt, descTxt;
    std::string_view iconImg, nameImg;  // in "godui/faction/", without ".png"
};

inline constexpr Row data[] = {
    {g_Faction_JiTian, kActivity, 1, 20, "帮派祭天", "打开", "活动时间：全天", "快来为帮派祭天保佑，领取丰富奖励！",
     "icon_jitian", "text_jitian"},
    {g_Faction_JuanXian, kActivity, 2, 20, "帮派捐献", "打开", "活动时间：全天", "向帮派捐献可以获得帮贡",
     "icon_juanyan", "text_juanyan"},
    {g_Faction_Boss, kActivity, 3, 20, "帮派boss", "打开", "活动时间：每天8:00-23:59",
     "对boss造成伤害越高，获得奖励越多", "icon_boss", "text_boss"},
    {g_Faction_RenWu, kActivity, 4, 20, "帮派任务", "传送", "活动时间：每天", "完成帮派任务，获得帮贡（每天10次）",
     "icon_renwu", "text_renwu"},
    {g_Faction_Challenge, kActivity, 5, 35, "帮派挑战", "打开", "全天", "高难度挑战副本", "icon_tiaozhan",
     "text_tiaozhan"},
    {g_Faction_QiangDao, kActivity, 6, 20, "强盗活动", "传送", "活动时间：每天13:00-14:00",
     "找上帮派小伙伴，消灭可恶的强盗", "icon_qiangdao", "text_qiangdao"},
    {g_Faction_XiuLian, kWelfare, 7, 45, "帮派修炼", "打开", "全天", "修炼各项属性，让你在战斗中更强力", "icon_xiulian",
     "text_xiulian"},
    {g_Faction_JiNeng, kWelfare, 8, 40, "帮派技能", "打开", "全天", "学习采集技能，提供生活所需", "icon_shenghuojineng",
     "text_shenghuojineng"},
    {g_Faction_LianSai, kActivity, 9, 45, "帮派联赛", "打开", "周二、四21:00-22:00", "", "icon_bangpailiansai",
     "text_liansai"},
    {g_Faction_ShangDian, kUnlisted, 10, 20, "帮派商店", "打开", "全天", "", "icon_shangdian", "text_shangdian"},
    {g_Faction_ChuangGuan, kActivity, 11, 50, "闯关活动", "传送", "活动时间：周六22:00-23:00", "一起来帮派闯关吧",
     "icon_chuangguan", "text_chuangguan"},
    {g_Faction_QiXinXieLi, kActivity, 12, 20, "齐心协力", "传送", "活动时间：周日22:00-23:00",
     "集合帮派伙伴，完成齐心协力任务", "icon_qixinxieli", "text_qixinxieli"},
    {g_Faction_HongBao, kWelfare, 13, 20, "发红包", "打开", "全天", "抢红包，发红包，奖励多多", "icon_hongbao",
     "text_hongbao"},
};
// Weights run across both tabs, so the welfare cards have 7, 8 and 13. A new card must be put in
// at its weight, not just at the end.
static_assert(Table::isSorted(data, &Row::weight));

constexpr const Row* getDataById(int id) {
    // Goes through the rows one by one, because they are sorted by weight and not by id.
    const Row* found = std::ranges::find(data, id, &Row::id);
    return found == std::end(data) ? nullptr : found;
}

inline std::vector<const Row*> getListDataByType(int type) {
    return Table::select(data, [type](const Row& row) { return row.type == type; });
}

}  // namespace vuro::FactionFunctionConf
