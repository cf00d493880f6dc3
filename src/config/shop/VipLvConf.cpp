#include "config/shop/VipLvConf.h"

#include <algorithm>
#include <string_view>

#include "base/Value.h"
#include "config/shop/VipConf.h"
#include "core/constants/Player.h"

namespace vuro {
namespace {

struct Privilege {
    int column;
    std::string_view label;
};

constexpr int kRecharge[VipConf::max + 1] = {0,    10,   100,   300,   500,   1000,  2000,  3000,
                                             5000, 7000, 10000, 15000, 20000, 40000, 80000, 150000};

constexpr Privilege kAllowances[] = {{VIP_REEL, "每天免费领取扫荡券："},
                                     {VIP_POWER, "每天可购买体力次数："},
                                     {VIP_COPPER, "每天可使用招财罐次数："},
                                     {VIP_ELITE_RESET, "每天可重置精英关卡次数："},
                                     {VIP_ARENA_COUNT, "每天可购买竞技场挑战次数："}};

constexpr Privilege kFeatures[] = {{VIP_SWEEP, "开启扫荡关卡"},
                                   {VIP_SWEEP_BY_ONE, "开启一键扫荡十次"},
                                   {VIP_SKILL_COUNT, "可购买技能点"},
                                   {VIP_SHOP_2_OPEN, "可永久召唤云游商人"},
                                   {VIP_SHOP_3_OPEN, "可永久召唤神秘商人"},
                                   {VIP_BOX, "可开启灵玉宝箱"},
                                   {VIP_SKILL_CEIL, "技能点上限提升至20"}};

constexpr int kInnerDemonLevel = 10;
constexpr std::string_view kLabel = "<20|03>", kNumber = "<20|02>", kNew = "<20|01>";

bool hasText(int level) { return level >= 1 && level <= VipConf::max; }

template <class... Pieces>
void addLine(std::string& text, const Pieces&... pieces) {
    text += valueToString(text.empty() ? "" : "<br>", pieces...);
}

void addFeatures(std::string& text, int before, int level, std::string_view run) {
    const auto opens = [&](int opensAt) { return opensAt > before && opensAt <= level; };
    for (const auto& [column, label] : kFeatures) {
        if (opens(VipConf::lowestLevelWith(column))) addLine(text, run, label);
    }
    if (opens(kInnerDemonLevel)) addLine(text, run, "每天可进入心魔副本两次");
}

}  // namespace

int VipLvConf::rechargeNeeded(int level) { return kRecharge[VipConf::checkLvl(level)]; }

std::optional<std::string> VipLvConf::getDataById(int level) {
    if (!hasText(level)) return std::nullopt;
    std::string text;
    addLine(text, kLabel, "累计充值", kNumber, rechargeNeeded(level), kNew, "元宝即可享受以下特权");
    if (level > 1) addLine(text, kLabel, "包含", kNumber, "VIP", level - 1, kLabel, "的全部特权");
    for (const auto& [column, label] : kAllowances) {
        if (const int count = *VipConf::getVipInfo(level, column)) addLine(text, kLabel, label, kNumber, count);
    }
    addFeatures(text, level - 1, level, kLabel);
    return text;
}

std::optional<std::string> VipLvUpConf::getDataById(int level, std::optional<int> levelBefore) {
    if (!hasText(level)) return std::nullopt;
    const int former = std::clamp(levelBefore.value_or(level - 1), 0, level - 1);
    std::string text;
    for (const auto& [column, label] : kAllowances) {
        const int before = former > 0 ? *VipConf::getVipInfo(former, column) : 0;
        const int now = *VipConf::getVipInfo(level, column);
        if (before > 0) {
            addLine(text, kLabel, label, kNumber, before, "<img=cc>", kNew, now);
        } else if (now > 0) {
            addLine(text, kNew, label, now);
        }
    }
    addFeatures(text, former, level, kNew);
    return text;
}

}  // namespace vuro
