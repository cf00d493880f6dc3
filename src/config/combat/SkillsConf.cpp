#include "config/combat/SkillsConf.h"

#include "config/Table.h"
#include "config/world/effects/EffectConf.h"

namespace vuro {
namespace {

constexpr int kFallbackSkill = 1001;
constexpr std::string_view kBlade = "A-18543.mp3", kBolt = "A-18522.mp3";
constexpr std::string_view kLightCost = "消耗技能值<fun>10,5</fun>点", kHeavyCost = "消耗技能值<fun>30,10</fun>点";
constexpr int kCosts[] = {16,   56,   183,  352,   578,   866,   1224,  1660,  2180,  2792,  3504,  4322, 5256,
                          6312, 7500, 8826, 10300, 11930, 13724, 15690, 18240, 21120, 24360, 27980, 31988};

constexpr SkillRow normalAttack(int id, std::string_view name, std::string_view desc, bool ranged) {
    return {.id = id,
            .name = name,
            .desc = desc,
            .nameid = id,
            .sound = ranged ? kBolt : kBlade,
            .mtype = 0,
            .atkType = ranged ? 3 : 1,
            .effect2 = ranged ? 404 : 0,
            .cost = kCosts};
}

constexpr SkillRow strike(int id, std::string_view name, std::string_view desc) {
    return {.id = id,
            .name = name,
            .desc = desc,
            .addtionDesc = kLightCost,
            .sound = kBlade,
            .effect3 = {104},
            .cost = kCosts};
}

constexpr SkillRow spell(int id, std::string_view name, std::string_view desc) {
    SkillRow row = strike(id, name, desc);
    row.sound = kBolt;
    row.atkAction = 1;
    row.atkType = 2;
    return row;
}

constexpr SkillRow blessing(int id, std::string_view name, std::string_view desc) {
    SkillRow row = spell(id, name, desc);
    row.target = {1, 2, 0};
    row.closeHurtEffect = 1;
    return row;
}

constexpr SkillRow passive(int id, std::string_view name, std::string_view desc) {
    return {.id = id, .name = name, .desc = desc, .mtype = 2, .target = {}, .cost = kCosts};
}

constexpr SkillRow peerless(int points, SkillRow row, std::string_view wsdesc) {
    row.ws = points;
    row.wsdesc = wsdesc;
    row.addtionDesc = {};
    row.typeLv = 3;
    return row;
}

constexpr SkillRow kRows[] = {
    normalAttack(100, "近身普攻", "冲到敌人面前，以兵刃攻击一次。", false),
    normalAttack(101, "远程普攻", "站在原地，远远地攻击一名敌人。", true),
    normalAttack(102, "驱鬼普攻", "掷出符纸，同时攻击三名敌人。", true),
    normalAttack(200, "高级近身普攻", "千锤百炼的一击，比寻常的近身攻击更重。", false),
    normalAttack(300, "高级远程普攻", "百步之外，例不虚发。", true),
    {.id = 901,
     .name = "泯灭苍焰",
     .desc = "苍白的火焰席卷战场，对所有敌人造成<fun>200,50</fun>点法术伤害。",
     .addtionDesc = kHeavyCost,
     .typeLv = 3,
     .sound = kBolt,
     .atkAction = 1,
     .atkType = 2,
     .effect3 = {104},
     .pos = 5,
     .poseffect1 = 5,
     .cost = kCosts},
    {.id = 905,
     .name = "五色石",
     .desc = "补天遗石从天而降，对所有敌人造成#num#点伤害。",
     .addtionDesc = kHeavyCost,
     .xingWeiSkNum = "roleLv*40+120",
     .typeLv = 3,
     .sound = kBolt,
     .atkAction = 1,
     .atkType = 2,
     .effect3 = {104},
     .pos = 5,
     .cost = kCosts},
    {.id = 1000,
     .name = "横扫千军",
     .desc = "连斩两刀，每刀造成<fun>70,5</fun>%的物理伤害，并将敌人击退。",
     .addtionDesc = kLightCost,
     .sound = kBlade,
     .effect3 = {104},
     .hurtback = {0, 0, 20, 0, 1, 120, 40, 0},
     .hurtspace = {0, 200},
     .cost = kCosts},
    strike(1001, "白蛇吐信", "出手快如蛇信，造成<fun>110,5</fun>%的物理伤害，并使敌人中毒两回合。"),
    strike(1002, "狂风摆柳", "身随风动，造成<fun>100,5</fun>%的物理伤害，同时提高自己的闪避。"),
    strike(1003, "力劈华山", "全力劈下，造成<fun>140,10</fun>%的物理伤害。"),
    spell(1004, "杯弓蛇影", "以幻象惊吓一名敌人，有<fun>50,5</fun>%的机会使其无法施法。"),
    spell(1005, "三昧真火", "喷出真火，对两名敌人各造成<fun>80,20</fun>点法术伤害。"),
    spell(1006, "寒冰刺", "冰锥破土而出，造成<fun>90,20</fun>点法术伤害，有机会冰冻敌人。"),
    spell(1007, "五雷轰顶", "引下天雷，造成<fun>120,25</fun>点法术伤害，有机会使敌人眩晕。"),
    blessing(1008, "春风化雨", "为一名队友恢复<fun>150,30</fun>点生命。"),
    blessing(1009, "金钟罩", "为一名队友罩上金钟，三回合内受到的伤害降低<fun>15,2</fun>%。"),
    {.id = 1010,
     .name = "起死回生",
     .desc = "唤醒一名倒下的队友，并恢复其<fun>20,3</fun>%的生命。",
     .addtionDesc = kHeavyCost,
     .sound = kBolt,
     .atkAction = 1,
     .atkType = 2,
     .effect4 = {104},
     .closeHurtEffect = 1,
     .target = {1, 2, 0, 0, 9, 1},
     .ignoredie = 1,
     .cost = kCosts},
    strike(1012, "狂风摆柳", "风势更急，造成<fun>130,8</fun>%的物理伤害，同时提高自己的闪避。"),
    passive(1101, "铜皮铁骨", "皮糙肉厚，防御力提高<fun>8,2</fun>%。"),
    passive(1102, "嗜血", "物理攻击时，将伤害的<fun>10,2</fun>%化为自己的生命。"),
    passive(1103, "神行", "脚下生风，灵巧度提高<fun>8,2</fun>%。"),
    passive(1104, "慧根", "心如明镜，法术消耗的技能值减少<fun>15,2</fun>%。"),
    passive(1105, "会心", "专攻破绽，重击概率提高<fun>5,1</fun>%。"),
    passive(1106, "反震", "受到近身攻击时，有<fun>20,2</fun>%的机会震伤对手。"),
    passive(1107, "涅槃", "倒下时有<fun>15,1</fun>%的机会浴火重生。"),
    peerless(3, strike(10102, "倒拔垂杨", "拔起大树横扫，造成<fun>180,10</fun>%的物理伤害。"),
             "重创一名敌人，并使其眩晕一回合"),
    peerless(3, strike(10202, "醉打猛虎", "借着酒劲连出三拳，每拳造成<fun>70,5</fun>%的物理伤害。"),
             "连续攻击一名敌人三次"),
    peerless(4, blessing(10602, "羽落甘霖", "漫天飞羽化作甘霖，为全队恢复<fun>200,30</fun>点生命。"), "治疗全体队友"),
    peerless(4, spell(11202, "朱笔勾魂", "在生死簿上勾去一笔，造成<fun>260,40</fun>点法术伤害。"),
             "重创一名敌人，并封印其法术"),
    peerless(5, spell(12202, "星陨", "召落星辰，对所有敌人造成<fun>180,30</fun>点法术伤害。"), "攻击全体敌人"),
};
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const SkillRow> SkillsConf::data() { return kRows; }

const SkillRow* SkillsConf::find(int id) { return Table::find(kRows, id); }

const SkillRow& SkillsConf::getSkillById(int id) {
    const SkillRow* row = find(id);
    return row ? *row : *find(kFallbackSkill);
}

std::optional<std::string> SkillsConf::getSound(int id) {
    const SkillRow* row = find(id);
    return row ? skillSoundPath(row->sound) : std::nullopt;
}

int SkillsConf::getHurtType(int id) {
    const SkillRow* row = find(id);
    return row ? row->hurttype.entry(1) : 0;
}

int SkillsConf::getHurtTime(int id) {
    const SkillRow* row = find(id);
    return row ? row->hurttime.entry(1) : 0;
}

int SkillsConf::getAtkEffTime(int id) {
    const SkillRow* row = find(id);
    return row ? row->attefftime.entry(1) : 0;
}

std::optional<std::array<int, 4>> SkillsConf::getHurtBack(int id, int hit) {
    const SkillRow* row = find(id);
    if (!row || hit < 1 || size_t(hit) > row->hurtback.size() / 4) return std::nullopt;
    const int* group = row->hurtback.begin() + 4 * (hit - 1);
    return std::array{group[0], group[1], group[2], group[3]};
}

}  // namespace vuro
