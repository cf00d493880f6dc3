/*
 * Keeps a numbered list of single notices and settings, and decides from it whether a level gate
 * turns a player away. What p1 and p2 mean depends on the row: a gate has its notice in p1 and its
 * lowest level in p2, while some other rows hold numbers written as text.
 */
#include "config/rewards/OtherKindsConf.h"

#include "base/Value.h"
#include "config/Table.h"

namespace vuro::OtherKindsConf {
namespace {

constexpr Row kRows[] = {
    {kCoopWeekday, "齐心协力每周日22:00~23:00开放", "1"},
    {kCoopHours, "22:00~23:00开放齐心协力"},
    {kWorldChatGate, "等级未到20级无法在世界频道说话", "20"},
    {kLackOfContribution, "帮贡不足，你可以通过帮派任务、帮派捐献、帮派BOSS等帮派玩法获取帮贡"},
    {5, "恭喜，你猜对了"},
    {6, "很遗憾，你猜错了"},
    {7, "打败看灯护卫，不用猜灯谜也能拿到奖励！"},
    {8, "6105", "11"},
    {9, "铃铛不足，兑换失败"},
    {10, "#yellow国庆祝福#white\n移动速度#green+10%#white\n每分钟获得少量经验"},
    {kScoreScreenGate, "等级不足40级，无法查看", "40"},
    {kJobChatGate, "等级未到20级无法在职业频道说话", "20"},
    {13, "6143", "13"},
    {14, "#yellow福星高照#white\n主线、支线以外的活动经验提高#green5%#white"},
    {15, "#yellow鸿运当头#white\n主线、支线以外的活动经验提高#green8%#white"},
    {16, "天官赐福：#green财源滚滚"},
    {17, "天官赐福：#green不劳而获"},
    {18, "6278", "15"},
    {19, "6105", "16"},
    {20, "星神膜拜奖励：获得#green20%#white经验加成"},
    {21, "星神荣耀奖励：获得#green10%#white经验加成"},
    {kLocalChatGate, "等级未到40级无法在当前频道说话", "40"},
    {kTheme, "switchcolor", "235"},
    {kThemeSwitch, "0"},
};
// getDataByIndex() goes by number, so the rows must run from 1 without gaps; don't take one out of
// the middle.
static_assert(Table::isNumbered(kRows, &Row::index));

}  // namespace

int Row::p2Number() const { return Value(p2).toInt(); }

std::span<const Row> getData() { return kRows; }

const Row* getDataByIndex(int index) { return Table::numbered(kRows, index); }

// Level 19 at kWorldChatGate gets the notice, since 20 > 19; level 20 passes. A row without p2
// counts as level 0.
std::optional<std::string_view> refusalAt(int gate, int level) {
    const Row* row = getDataByIndex(gate);
    return row && row->p2Number() > level ? std::optional(row->p1) : std::nullopt;
}

}  // namespace vuro::OtherKindsConf
