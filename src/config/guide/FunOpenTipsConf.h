#pragma once

#include <algorithm>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "config/Table.h"
#include "core/constants/Functions.h"

// How a feature that opens along the story is introduced to the player.
namespace vuro::FunOpenTipsConf {

struct Row {
    int id;  // the unlock id
    std::string_view name, title, icon;
    std::string_view lvdesc;  // rich text of the tip
    std::string_view desc;    // the notice while the feature is closed; may be empty
    int level;                // from which the tip is offered
    int openlv, weight;       // order of the tips; openlv 0: never offered
    int reward, showopen;
};

constexpr Row tip(int id, std::string_view name, std::string_view icon, int level, int order, std::string_view text,
                  std::string_view closedNotice = "") {
    return {id, name, name, icon, text, closedNotice, level, order, id, 0, id <= g_OpenFunXJ};
}

inline constexpr std::string_view kSkillIcon = "godui/home/btnSkill.png";
inline constexpr int kBaby = 10010;

inline constexpr Row kRows[] = {
    tip(g_OpenFunSK, "技能", kSkillIcon, 10, 1, "<size=30>“十年磨一剑”</size>\n\n提升职业技能，出手更有威力。"),
    tip(g_OpenFunXJ, "星将", kSkillIcon, 16, 2, "<size=30>“星宿下凡，并肩而战”</size>\n\n星将会在战斗中助你一臂之力。"),
    tip(g_OpenFunBB, "召唤兽", "godui/home/btnPet.png", 7, 0,
        "<size=30>“灵兽相随”</size>\n\n让召唤兽参战，与你一同迎敌。"),
    tip(g_OpenFunBP, "帮派", kSkillIcon, 20, 20,
        "<size=30>“四海之内皆兄弟”</size>\n\n加入帮派，与帮众一同祭天、除妖。"),
    tip(g_OpenFunHD, "活动", kSkillIcon, 16, 16, "<size=30>“日日有新事”</size>\n\n参加活动积累活跃度，开启每日宝箱。"),
    tip(g_OpenFunMOUNT, "坐骑", "godui/home/btnMount.png", 25, 30,
        "<size=30>“千里之行，一骑绝尘”</size>\n\n骑上坐骑，赶路更快。", "25级开放坐骑功能"),
    tip(g_OpenFunFORGE, "锻造", "godui/home/btnForge.png", 40, 40,
        "<size=30>“百炼成钢”</size>\n\n集齐材料，打造更好的装备。"),
    tip(g_OpenFunWING, "法器", "godui/home/btnMountFly.png", 30, 0,
        "<size=30>“法宝傍身”</size>\n\n法器伴随左右，增强你的属性。", "30级开放法器功能"),
    tip(g_OpenFunQH, "器魂", "godui/home/btnQiHun.png", 30, 0, "<size=30>“神兵有灵”</size>\n\n唤醒装备中沉睡的器魂。"),
    tip(kBaby, "宝贝", "godui/home/btnPet.png", 50, 50,
        "<size=30>“后继有人”</size>\n\n抚养宝贝，教他读书习武，长大后随你出战。"),
};
static_assert(Table::isSorted(kRows));

constexpr std::span<const Row> data() { return kRows; }

constexpr const Row* getDataById(int id) { return Table::find(kRows, id); }
constexpr int levelOf(int id) { return getDataById(id)->level; }

// What opens without a tip: from which level, and what refuses whoever is below it.
struct Gate {
    int level;
    std::string_view notice;
};

inline constexpr Gate kLoudspeaker{40, "40级后才可以使用喇叭功能"}, kStars{60, "60级后才可以使用装备强化星级功能"};

// The tips in the order in which they come.
inline std::vector<const Row*> getOpenInfo() {
    auto tips = Table::select(kRows, [](const Row& row) { return row.openlv > 0; });
    std::ranges::sort(tips, {}, [](const Row* row) { return std::pair(row->openlv, row->weight); });
    return tips;
}

// The first tip that the level has reached and that is not among the ids already shown.
inline const Row* getNextTip(int level, std::span<const int> shown) {
    for (const Row* row : getOpenInfo()) {
        if (row->level <= level && std::ranges::find(shown, row->id) == shown.end()) return row;
    }
    return nullptr;
}

inline std::string_view getClosedNotice(int id) {
    const Row* row = getDataById(id);
    return row && !row->desc.empty() ? row->desc : "功能尚未开启！";
}

}  // namespace vuro::FunOpenTipsConf
