#include "config/help/RuleTexts.h"

#include <span>

#include "config/Table.h"

namespace vuro {
namespace {

constexpr std::string_view kCampWar =
    "<color=0x630c00ff><size=24>1、获胜后，队伍损失的生命带入下一场，阵亡的星将和召唤兽不能出战；战败后全队恢复。\n"
    "2、每场战斗都有积分和银两，获胜另得金币。连胜或终结对手的连胜，可得额外积分。\n"
    "3、一方积分达到8000或时间用尽时活动结束。获胜阵营的成员和双方的前十名另有奖励。\n"
    "4、首次进入战场时，你会被分入商、周之中人数较少的一方。\n"
    "5、每天的第一轮奖励最多，其余各轮只有百分之一。";

constexpr std::string_view kArena =
    "1、挑战名次比你高的对手，获胜即可取得对方的名次，还有银两（等级×1000）。\n"
    "2、每天的挑战次数有限，VIP可以购买更多次数。\n"
    "3、刷新自己的最高名次，每进一名奖励2元宝。\n"
    "4、参战次日再来竞技场，可按名次领取一次排名奖励。";

constexpr std::string_view kDemonRules[] = {
    "<20|00>1、心魔由你的执念所化，只能独自面对。<br>"
    "<20|00>2、战胜一个心魔，才能挑战下一个。<br>"
    "<20|00>3、队伍损失的生命会带入下一场战斗。",
    "<20|00>1、天空要塞共有十五关，需要依次攻克。<br>"
    "<20|00>2、每通过一关都能领取奖励。<br>"
    "<20|00>3、重置之后从第一关重新开始。",
};

constexpr std::string_view kRandomMatchRules[] = {
    "<20|00>1、活动期间，系统会为你随机匹配对手。<br>"
    "<20|00>2、每场战斗都能获得积分，获胜得到的更多。<br>"
    "<20|00>3、活动结束时按积分排名发放奖励。",
};

constexpr std::string_view kRankedRules[] = {
    "<20|00>1、带领四名星将和一只召唤兽，与实力相近的对手交战。<br>"
    "<20|00>2、获胜可以提升段位，晋级时获得奖励。<br>"
    "<20|00>3、每月为一个赛季，结束时按段位发放奖励。",
    "<20|00>1、35级起可以进入心魔幻境，共有十五关。<br>"
    "<20|00>2、点击右上角的心魔名字即可前往挑战，获胜后开启下一关。<br>"
    "<20|00>3、每天重置后有2次挑战次数，战败一次扣除一次，用完即被送出幻境。<br>"
    "<20|00>4、通过第5关和第10关各增加一次挑战次数。每过一关都有奖励。",
};

std::optional<std::string_view> textAt(std::span<const std::string_view> texts, int id) {
    const std::string_view* text = Table::numbered(texts, id);
    return text ? std::optional(*text) : std::nullopt;
}

}  // namespace

std::string_view CampDescConf::getDescByKey(std::string_view key) { return key == "CampDesc" ? kCampWar : ""; }

std::string_view ChallengeDescConf::getDescByKey(std::string_view key) {
    return key == "challengeRuleDesc" ? kArena : "";
}

std::optional<std::string_view> HDemonDescConf::getDataById(int id) { return textAt(kDemonRules, id); }

std::optional<std::string_view> HuoLiPKDescConf::getDataById(int id) { return textAt(kRandomMatchRules, id); }

std::optional<std::string_view> FightActivityRuleConf::getDataById(int id) { return textAt(kRankedRules, id); }

}  // namespace vuro
