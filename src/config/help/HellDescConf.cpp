#include "config/help/HellDescConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

struct Row {
    std::string_view key, title, desc;
};

constexpr Row kRows[] = {
    {"BPBHHDesc", "帮派活动", "活动期间回到帮派，与帮众一同完成任务。"},
    {"BabyAutoSetPoint", "自动加点",
     "1、把5份潜力分给五项属性，就是一套加点方案。\n"
     "2、启用后，剩余的和今后获得的潜力都会按方案自动分配。\n"
     "3、没有方案时，会按宝贝的资质为你推荐一套。"},
    {"BabyFightSetDesc", "宝贝参战",
     "1、设为参战后，宝贝可以在战斗中助阵。\n"
     "2、再次点击即可让宝贝休息。"},
    {"BabyMiJiHeChengDesc", "秘籍合成",
     "1、两本同阶的秘籍可以合成一本新的秘籍。\n"
     "2、合成有可能失败，成功率取决于秘籍的阶数。\n"
     "3、批量合成会使用所选的一组相同秘籍。"},
    {"BabyQiTaSkillDesc", "其他技能",
     "1、宝贝可以从星能卡中学到召唤兽的技能，最多11个。\n"
     "2、已会的技能越多，新技能越可能随机顶替其中一个；满11个后必定顶替。"},
    {"BabyYuShouSkillDesc", "御兽技能",
     "1、御兽技能共有五项，可以增强召唤兽。\n"
     "2、宝贝达到60级后，消耗对应的秘籍即可提升，最高15级。"},
    {"BabyZhanDouSkillDesc", "战斗技能",
     "1、宝贝只能从六项战斗技能中选择一项，各有资质要求。\n"
     "2、消耗对应的秘籍即可提升，最高15级。\n"
     "3、使用易技丹可以重新选择，原技能的等级不会保留。"},
    {"DaLuanDouDesc", "大乱斗",
     "1、入场后可以挑战场内的任何对手。\n"
     "2、活动结束时按胜场发放奖励。"},
    {"FactionChallengeRank", "帮派挑战排行",
     "1、每一关按职业分别排名：最近通过、最快通过和最低战力。\n"
     "2、点击“录像”可以观看上榜的那场战斗。"},
    {"FactionDesc", "帮派闯关",
     "1、帮众闯关获得的积分计入帮派总分。\n"
     "2、总分达到要求后，全体帮众都可以领取奖励。"},
    {"FactionLifeSkill", "生活技能",
     "1、40级起可以消耗帮贡学习生活技能。\n"
     "2、药草采集：在昆仑山采药时多得一株药草，可以请孙郎中炼药。\n"
     "3、矿石采集：领取矿洞收益时多得三块矿石，可以请王铁匠提炼。\n"
     "4、技能等级越高，能采集的材料越好，每级还有2%的机会采到双份。\n"
     "5、更高的技能等级需要更高的角色等级。"},
    {"FightActivityDesc", "排位赛",
     "1、系统为你匹配实力相近的对手。\n"
     "2、获胜提升段位，赛季结束时按段位发放奖励。"},
    {"GuoQingDesc", "国庆活动", "活动期间完成节日任务，可以获得节日奖励。"},
    {"HellDesc", "",
     "1、地狱副本共有多层，击败守关的鬼将才能进入下一层。\n"
     "2、每层的敌人都比上一层更强，奖励也更丰厚。\n"
     "3、战败后可以从当前一层重新挑战。"},
    {"HeroConvention", "英雄大会",
     "1、组队入场，与其他队伍切磋。\n"
     "2、活动结束时按积分发放奖励。"},
    {"HuanTaskHelp", "跑环任务", "任务一环接着一环，完成的环数越多，奖励越好。"},
    {"JDCDesc", "竞技说明", "战胜对手可以提升名次，名次越高奖励越多。"},
    {"JieRiLiBaoDesc", "节日礼包", "节日期间可以向节日使者领取礼包。"},
    {"LaoDongJieDesc", "劳动节", "帮乡亲们干活，可以获得节日奖励。"},
    {"LaoDongJieLanDuoDesc", "驱赶懒惰", "找到并击败懒惰的化身，可以获得节日奖励。"},
    {"MarryFPHelp", "默契翻牌", "新人轮流翻牌，翻出相同的两张即可得分。"},
    {"MarryFightHelp", "姻缘试炼", "新人需要携手战胜月老设下的考验。"},
    {"MarryHelp", "结婚", "两位侠士组队拜见月老，便可以结为夫妻。"},
    {"MiningInfo", "挖矿",
     "1、矿洞随角色等级提升而依次开启。\n"
     "2、派矿工去空闲的矿洞探索，探索结束后即可收取绑定元宝和银两。\n"
     "3、所有矿洞共用一个等级，最高10级，等级越高收益越多。\n"
     "4、学会帮派的矿石采集后，每次收取还能得到矿石。"},
    {"QingMingJieDesc", "清明节", "踏青祭扫，超度游魂，可以获得节日奖励。"},
    {"SchoolChallenge", "职业挑战",
     "每周可以领取一星、二星和三星难度的挑战任务各一次，然后与同门的高手一较高下。一旦落败，任务即告失败。三星难度结束"
     "之后，消耗挑战令还能再次领取；一星和二星难度的奖励里就有挑战令。"},
    {"ShenXingTaiBaoDesc", "神行太保",
     "1、依次跑过各个路标，先到终点者获胜。\n"
     "2、途中的道具可以干扰对手。"},
    {"TslsHelp", "活动说明", "向活动使者领取任务，完成后即可获得奖励。"},
    {"WashDesc", "驯养",
     "1、洗髓会让召唤兽回到1级，并重新获得资质和技能。\n"
     "2、高级洗髓丹更容易洗出上好的资质。"},
    {"WorldBossDesc", "世界首领",
     "1、首领现身后，全服的侠士都可以挑战。\n"
     "2、按造成的伤害排名发放奖励。"},
    {"XingShenTaDesc", "星神塔", "组队逐层挑战，登得越高奖励越多。"},
    {"YingXiongTiaoZhanDesc", "英雄挑战", "通过英雄的考验，便能获得英雄称号与技能。"},
    {"ZhenMoWeiDaoDesc", "镇魔卫道", "组队击退来袭的妖魔，坚持得越久奖励越多。"},
};
static_assert(Table::isSorted(kRows, &Row::key));

}  // namespace

std::string HellDescConf::getDescByKey(std::string_view key) {
    const Row* row = Table::find(kRows, key, &Row::key);
    return row ? "<color=0x630c00ff><size=24>" + std::string(row->desc) : "";
}

std::string_view HellDescConf::getTitleByKey(std::string_view key) {
    const Row* row = Table::find(kRows, key, &Row::key);
    return row ? row->title : "";
}

}  // namespace vuro
