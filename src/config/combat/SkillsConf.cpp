/*
 * Builds the whole skill table while compiling and answers lookups by skill id. Small row makers
 * fill in the fields common to a kind of skill, and wrappers adjust the rows they return. The
 * written rows then get their victim effects and sounds from kLooks, after which forEachRow adds
 * the higher forms, class gifts and pet gifts under computed ids. The result is sorted by id into
 * one constant array, the only thing read at run time. An unknown id gets a fixed skill from
 * getSkillById, and an empty or zero answer from the other lookups.
 */
#include "config/combat/SkillsConf.h"

#include "config/Table.h"
#include "config/combat/pets/PetGifts.h"
#include "config/world/effects/EffectConf.h"

namespace vuro {
namespace {

// This id has to stay in the table, because getSkillById dereferences its row without a test.
constexpr int kFallbackSkill = 1001;
constexpr std::string_view kBlade = "A-18543.mp3", kBolt = "A-18522.mp3";
// Written in the form that Func::parseAddtionDesc evaluates: at level 20 the light cost reads 10 +
// 20 * 10 / 10 = 30 and the heavy one 50.
constexpr std::string_view kLightCost = "消耗技能值<fun>10,10</fun>点", kHeavyCost = "消耗技能值<fun>30,10</fun>点";
constexpr int kCosts[] = {16,   56,   183,  352,   578,   866,   1224,  1660,  2180,  2792,  3504,  4322, 5256,
                          6312, 7500, 8826, 10300, 11930, 13724, 15690, 18240, 21120, 24360, 27980, 31988};

// Effects on the victims.
enum Hit {
    // The names that follow count up from here, so one inserted in the middle renumbers those
    // after it. This run ends at 300019, and 300021 is already the casting glow.
    kSlash = 300001,
    kSmash,
    kThrust,
    kArrowHit,
    kFire,
    kIce,
    kThunder,
    kEarth,
    kWind,
    kGhost,
    kSeal,
    kHealing,
    kBlessing,
    kRevival,
    kPetals,
    kFox,
    kStars,
    kCleansing,
    kTree,
    // A second run, which reaches 300080 with kHealingRain. One more name in it would silently
    // share the number of kFireSea, as an enum accepts duplicates.
    kGoldenArrowHit = 300050,
    kArrowRain,
    kRockfall,
    kHail,
    kFireRain,
    kFoulRain,
    kMist,
    kSwamp,
    kTrap,
    kPressedPoint,
    kNet,
    kNineSuns,
    kGoldenDragon,
    kSeaDragon,
    kLotus,
    kClaws,
    kPaperCrane,
    kGuardian,
    kPeacock,
    kCalf,
    kHound,
    kBones,
    kSoul,
    kBlood,
    kConfusion,
    kRedSoul,
    kSnake,
    kWound,
    kDeath,
    kLeaves,
    kHealingRain,
    kFireSea = 300081,  // these two over the whole field
    kSkyStones
};
// Shown on the one who acts, as effect1: strikes and shots use the martial glow, spells and
// blessings the casting one.
constexpr int kCastingGlow = 300021, kMartialGlow = 300022;
// Missiles, which go into effect2; shot and thrown set them.
constexpr int kArrow = 300031, kFireball = 300032, kTalisman = 300033;

// The flag switches sound, attack type and missile together, so a ranged attack can't end up
// without a missile. These rows have mtype 0 and no cost text.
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

// The base of spell and shot, and through spell of blessing and revival, so a field changed here
// reaches all of them unless they overwrite it. It sets neither mtype nor atkType and relies on
// the defaults of SkillRow for both.
constexpr SkillRow strike(int id, std::string_view name, std::string_view desc) {
    return {.id = id,
            .name = name,
            .desc = desc,
            .addtionDesc = kLightCost,
            .nameid = id,
            .sound = kBlade,
            .effect1 = {kMartialGlow},
            .effect3 = {kSlash},
            .cost = kCosts};
}

// Keeps the cost text and cost table of strike and replaces its look and attack type. The ghost
// effect and sound remain only for spells that kLooks doesn't list.
constexpr SkillRow spell(int id, std::string_view name, std::string_view desc) {
    SkillRow row = strike(id, name, desc);
    row.sound = "ghost.mp3";
    row.atkAction = 1;
    row.effect1 = {kCastingGlow};
    row.effect3 = {kGhost};
    row.atkType = 2;
    return row;
}

// A spell turned towards one's own side: the different target list and closeHurtEffect set it
// apart, while the attack type stays 2.
constexpr SkillRow blessing(int id, std::string_view name, std::string_view desc) {
    SkillRow row = spell(id, name, desc);
    row.target = {1, 2, 0};
    row.sound = "sf08.mp3";
    row.effect3 = {kBlessing};
    row.closeHurtEffect = 1;
    return row;
}

// Keeps the martial glow of strike, but takes the bolt sound, attack type 3 and an arrow as its
// missile.
constexpr SkillRow shot(int id, std::string_view name, std::string_view desc) {
    SkillRow row = strike(id, name, desc);
    row.sound = kBolt;
    row.atkType = 3;
    row.effect2 = kArrow;
    return row;
}

// Gives a missile to a finished row, such as a spell that throws a fireball. Glow, sound and texts
// stay those of the inner row.
constexpr SkillRow thrown(int missile, SkillRow row) {
    row.atkType = 3;
    row.effect2 = missile;
    return row;
}

// Types 4 to 6 are the one-by-one forms of 1 to 3: a spell goes from 2 to 5, a shot from 3 to 6.
// It has to wrap thrown and not the reverse, because thrown would set the type back to 3. Wrapping
// a row twice would leave that range.
constexpr SkillRow oneByOne(SkillRow row) {
    row.atkType += 3;
    return row;
}

// Touches nothing but cd, so its place among the other wrappers makes no difference.
constexpr SkillRow resting(int rounds, SkillRow row) {
    row.cd = rounds;
    return row;
}

// Rebuilds the target list but carries over its second entry, so a blessing keeps its 2: aimed(5,
// blessing(...)) ends up with {1, 2, 0, 0, 5}.
constexpr SkillRow aimed(int kind, SkillRow row) {
    row.target = {1, row.target.entry(2), 0, 0, kind};
    return row;
}

// Uses kind 9 in the fifth place, where aimed puts its kind, and adds a sixth entry. Together with
// ignoredie this separates it from other blessings, which act on the living.
constexpr SkillRow revival(int id, std::string_view name, std::string_view desc) {
    SkillRow row = blessing(id, name, desc);
    row.addtionDesc = kHeavyCost;
    row.target = {1, 2, 0, 0, 9, 1};
    row.ignoredie = 1;
    return row;
}

// Has no sound, glow or cost text, and its target list is empty. The class gifts and the generated
// pet gifts are made with it as well.
constexpr SkillRow passive(int id, std::string_view name, std::string_view desc) {
    return {.id = id, .name = name, .desc = desc, .mtype = 2, .target = {}, .cost = kCosts};
}

// Has to wrap the finished row, since it clears the cost text that the inner maker wrote. The
// price is in points instead, kept in ws, and wsdesc is a second, shorter description beside desc.
constexpr SkillRow peerless(int points, SkillRow row, std::string_view wsdesc) {
    row.ws = points;
    row.wsdesc = wsdesc;
    row.addtionDesc = {};
    row.typeLv = 3;
    return row;
}

// clang-format off
constexpr SkillRow kWrittenRows[] = {
    normalAttack(100, "近身普攻", "冲到敌人面前，以兵刃攻击一次。", false),
    normalAttack(101, "远程普攻", "站在原地，远远地攻击一名敌人。", true),
    normalAttack(102, "驱鬼普攻", "掷出符纸，同时攻击三名敌人。", true),
    normalAttack(200, "高级近身普攻", "千锤百炼的一击，比寻常的近身攻击更重。", false),
    normalAttack(300, "吃鸡普攻", "百步之外，例不虚发。", true),
    {.id = 400,
     .name = "使用道具",
     .desc = "在战斗中使用一件道具。",
     .sound = "healing.mp3",
     .atkAction = 1,
     .atkType = 2,
     .effect3 = {kFire},
     .effect4 = {kHealing},
     .closeHurtEffect = 1},
    {.id = 901,
     .name = "泯灭苍焰",
     .desc = "苍白的火焰席卷战场，对所有敌人造成<fun>200,50</fun>点法术伤害。",
     .addtionDesc = kHeavyCost,
     .typeLv = 3,
     .nameid = 901,
     .sound = kBolt,
     .atkAction = 1,
     .atkType = 2,
     .pos = 5,
     .poseffect1 = 5,
     .cost = kCosts},
    {.id = 905,
     .name = "五色石",
     .desc = "补天遗石从天而降，对所有敌人造成#num#点伤害。",
     .addtionDesc = kHeavyCost,
     .xingWeiSkNum = "roleLv*40+120",
     .typeLv = 3,
     .nameid = 905,
     .sound = kBolt,
     .atkAction = 1,
     .atkType = 2,
     .pos = 5,
     .cost = kCosts},
    resting(2, aimed(5, blessing(910, "呼朋引伴", "一声呼哨，唤来一名喽啰助战。"))),
    resting(3, spell(911, "移形换影", "颠倒方位，使两名敌人互换位置。")),
    resting(2, spell(912, "破法", "驱散一名敌人身上的增益。")),
    {.id = 1000,
     .name = "横扫千军",
     .desc = "连斩两刀，每刀造成<fun>70,5</fun>%的物理伤害，并将敌人击退。",
     .addtionDesc = kLightCost,
     .nameid = 1000,
     .sound = kBlade,
     .hurtback = {0, 0, 20, 0, 1, 120, 40, 0},
     .hurtspace = {0, 350},
     .cost = kCosts},
    strike(1001, "白蛇吐信", "出手快如蛇信，造成<fun>110,5</fun>%的物理伤害，并使敌人中毒两回合。"),
    strike(1002, "狂风摆柳", "身随风动，造成<fun>100,5</fun>%的物理伤害，同时提高自己的闪避。"),
    strike(1003, "蛟龙出海", "剑势如蛟龙破浪，造成<fun>140,10</fun>%的物理伤害。"),
    spell(1004, "杯弓蛇影", "以幻象惊吓一名敌人，有<fun>50,5</fun>%的机会使其无法施法。"),
    spell(1005, "三昧真火", "喷出真火，对两名敌人各造成<fun>50,40</fun>点法术伤害，有机会使其灼烧。"),
    spell(1006, "寒冰刺", "冰锥破土而出，造成<fun>70,60</fun>点法术伤害，有机会冰冻敌人。"),
    spell(1007, "五雷轰顶", "引下天雷，造成<fun>90,80</fun>点法术伤害，有机会使敌人眩晕。"),
    resting(2, blessing(1008, "春风化雨", "为一名队友恢复<fun>80,60</fun>点生命，此后每回合再恢复少许。")),
    blessing(1009, "金钟罩", "为一名队友罩上金钟，三回合内受到的伤害降低<fun>15,2</fun>%。"),
    resting(2, revival(1010, "起死回生", "唤醒一名倒下的队友，并恢复其<fun>20,3</fun>%的生命。")),
    strike(1012, "狂风摆柳", "风势更急，造成<fun>130,8</fun>%的物理伤害，同时提高自己的闪避。"),
    peerless(3, strike(10102, "倒拔垂杨", "拔起大树横扫，造成<fun>180,10</fun>%的物理伤害。"),
             "重创一名敌人，并使其眩晕一回合"),
    peerless(3, oneByOne(strike(10202, "醉打猛虎", "借着酒劲连出三拳，每拳造成<fun>70,5</fun>%的物理伤害。")),
             "连续攻击一名敌人三次"),
    peerless(4, blessing(10602, "羽落甘霖", "漫天飞羽化作甘霖，为全队恢复<fun>200,30</fun>点生命。"), "治疗全体队友"),
    peerless(4, spell(11202, "朱笔勾魂", "在生死簿上勾去一笔，造成<fun>260,40</fun>点法术伤害。"),
             "重创一名敌人，并封印其法术"),
    peerless(5, spell(12202, "星陨", "召落星辰，对所有敌人造成<fun>180,30</fun>点法术伤害。"), "攻击全体敌人"),

    // The cast of the peerless lessons
    peerless(3, strike(11102, "崩岩", "挟着山石撞去，造成<fun>180,10</fun>%的物理伤害。"), "重创一名敌人"),
    peerless(3, blessing(11702, "玉瓶甘露", "倾下瓶中甘露，为全队恢复<fun>200,30</fun>点生命。"), "治疗全体队友"),
    peerless(2, strike(11902, "日月双刀", "双刀卷过敌阵，对三名敌人各造成<fun>90,5</fun>%的物理伤害。"), "攻击三名敌人"),
    peerless(2, strike(12402, "魔刃", "刀上魔气翻涌，造成<fun>150,10</fun>%的物理伤害。"), "攻击一名敌人"),
    peerless(2, strike(13102, "天王托塔", "力贯千钧的一击，造成<fun>160,10</fun>%的物理伤害。"), "攻击一名敌人"),
    blessing(30031, "魔药", "灌下一口魔药，为一名队友恢复<fun>80,60</fun>点生命。"),
    spell(30171, "妖风蔽日", "振翅卷起妖风，对所有敌人造成<fun>120,30</fun>点法术伤害。"),

    // Swordsmen, beside 1001 to 1004
    passive(1101, "铜皮铁骨", "皮糙肉厚，防御力提高<fun>2,5</fun>%。"),
    aimed(4, blessing(1102, "舍身护友", "三回合内替一名队友挡下单体物理攻击（连击和群攻除外），所受伤害降低<fun>15,5</fun>%。")),
    passive(1103, "剑气护体", "剑气绕身不散，坚韧度提高<fun>2,5</fun>%。"),
    passive(1105, "不动如山", "立定便如山岳，生命值提高<fun>2,5</fun>%。"),
    passive(1201, "砺剑", "十年磨一剑，攻击力提高<fun>2,5</fun>%。"),
    passive(1202, "身轻如燕", "脚下生风，灵巧度提高<fun>2,5</fun>%。"),
    passive(1203, "剑心通明", "出剑从不落空，命中率提高<fun>2,5</fun>%。"),
    blessing(1204, "战意昂扬", "长啸一声，三回合内使一名队友的攻击力提高<fun>15,5</fun>%。"),
    passive(1205, "人剑合一", "专攻破绽，重击概率提高<fun>2,5</fun>%。"),

    // Sorcerers
    passive(2001, "火灵诀", "心火不熄，精神力提高<fun>2,5</fun>%。"),
    passive(2002, "水灵诀", "气如长流，技能值提高<fun>2,5</fun>%。"),
    passive(2003, "风灵诀", "御风而行，灵巧度提高<fun>2,5</fun>%。"),
    passive(2004, "土灵诀", "厚土护身，防御力提高<fun>2,5</fun>%。"),
    passive(2005, "五行归一", "五行相生，重击概率提高<fun>2,5</fun>%。"),
    blessing(2101, "玄冰甲", "凝水成甲，三回合内为一名队友挡下一次攻击。"),
    blessing(2102, "回元术", "引天地元气，为一名队友恢复<fun>100,200</fun>点生命。"),
    blessing(2103, "身外化身", "幻出虚影，三回合内使一名队友的闪避率提高<fun>15,5</fun>%。"),
    thrown(kFireball, spell(2201, "烈焰咒", "掷出一团烈焰，造成<fun>90,180</fun>点法术伤害，有机会使敌人灼烧。")),
    oneByOne(spell(2202, "落雷术", "引下连环闪电，对三名敌人造成<fun>50,100</fun>点法术伤害，并使其感电。")),
    spell(2203, "冰封千里", "寒气席卷而过，对三名敌人造成<fun>75,150</fun>点法术伤害，有机会将其冰冻。"),
    spell(2204, "地裂术", "大地应声裂开，对两名敌人造成<fun>110,220</fun>点法术伤害。"),
    resting(2, spell(2205, "天火焚城", "天火如雨落下，对所有敌人造成<fun>95,190</fun>点法术伤害。")),

    // Spearmen
    strike(3001, "穿云枪", "一枪直透云霄，造成<fun>120,60</fun>%的物理伤害。"),
    shot(3002, "袖里箭", "冷不防射出袖箭，造成<fun>115,57</fun>%的物理伤害。"),
    strike(3003, "回马枪", "佯败之际回身一刺，造成<fun>140,70</fun>%的物理伤害。"),
    shot(3004, "追魂箭", "箭出如影随形，造成<fun>135,67</fun>%的物理伤害。"),
    strike(3005, "龙啸九天", "耗去一成生命，枪势化作怒龙，造成<fun>180,90</fun>%的物理伤害。"),
    passive(3101, "龙筋", "筋骨强健，攻击力提高<fun>2,5</fun>%。"),
    passive(3102, "龙鳞", "遍体生鳞，防御力提高<fun>2,5</fun>%。"),
    passive(3103, "龙血", "血脉奔涌，生命值提高<fun>2,5</fun>%。"),
    passive(3104, "龙魂", "祖龙之魂觉醒，重击伤害提高<fun>2,5</fun>%。"),
    blessing(3201, "怒吼", "一声怒吼，三回合内使一名队友的攻击力提高<fun>15,5</fun>%。"),
    blessing(3202, "疾行", "脚下云起，三回合内使一名队友的灵巧度提高<fun>15,5</fun>%。"),
    spell(3203, "破甲", "震裂甲胄，三回合内使敌人的防御力降低<fun>15,5</fun>%。"),
    blessing(3204, "铁布衫", "运气护住周身，三回合内使一名队友受到的伤害降低<fun>15,5</fun>%。"),
    passive(3205, "逆鳞", "触之必怒，重击概率提高<fun>2,5</fun>%。"),

    // Healers
    thrown(404, spell(4001, "飞花针", "银针随落花飞出，对一名敌人造成<fun>75,150</fun>点法术伤害。")),
    blessing(4002, "回春术", "妙手回春，为一名队友恢复<fun>140,280</fun>点生命。"),
    blessing(4003, "普降甘霖", "洒下一片甘霖，为三名队友恢复<fun>90,180</fun>点生命。"),
    resting(2, revival(4004, "还魂香", "点起一炷异香，唤醒一名倒下的队友，并恢复其<fun>20,10</fun>%的生命。")),
    resting(2, blessing(4005, "慈航普度", "莲花遍地盛开，为所有队友恢复<fun>110,220</fun>点生命。")),
    blessing(4101, "清心咒", "一声清磬，解除一名队友的不利状态，三回合内不受封印。"),
    blessing(4102, "祛毒散", "撒出药粉，解除一名队友的中毒等不利状态。"),
    spell(4103, "化功散", "药气散去功力，三回合内使敌人的攻击力降低<fun>15,5</fun>%。"),
    passive(4104, "百邪不侵", "常年尝遍百草，封印抗性提高<fun>2,5</fun>%。"),
    blessing(4201, "强筋散", "药力透入筋骨，三回合内使一名队友的攻击力提高<fun>15,5</fun>%。"),
    blessing(4202, "护心丹", "丹气护住心脉，三回合内使一名队友的防御力提高<fun>15,5</fun>%。"),
    blessing(4203, "凝神香", "清香令人心定，三回合内使一名队友的精神力提高<fun>15,5</fun>%。"),
    passive(4204, "养生诀", "起居有常，生命值提高<fun>2,5</fun>%。"),
    blessing(4205, "灵伞庇佑", "撑开灵伞，三回合内使一名队友受到的伤害降低<fun>15,5</fun>%。"),

    // Taoists
    spell(5001, "蚀骨咒", "咒文蚀入骨髓，三回合内使敌人的防御力降低<fun>15,5</fun>%。"),
    spell(5002, "夺魄咒", "摄走一缕魂魄，三回合内使敌人的攻击力降低<fun>15,5</fun>%。"),
    spell(5003, "噬血符", "符纸吸食精血，造成<fun>115,230</fun>点法术伤害，三成化为自己的生命。"),
    spell(5004, "乱神咒", "搅乱心神，三回合内使敌人的精神力降低<fun>15,5</fun>%。"),
    resting(2, spell(5005, "万鬼夜行", "鬼门大开，对所有敌人造成<fun>85,170</fun>点法术伤害。")),
    spell(5101, "定身符", "贴上一道黄符，有<fun>50,10</fun>%的机会使敌人无法行动。"),
    spell(5102, "泥沼术", "脚下化作泥沼，三回合内使敌人的灵巧度降低<fun>15,5</fun>%。"),
    spell(5103, "禁言咒", "封住口舌，有<fun>50,10</fun>%的机会使敌人无法施法。"),
    passive(5104, "道心", "道心坚定，封印概率提高<fun>2,5</fun>%。"),
    resting(2, spell(5105, "天罗地网", "布下天罗地网，有<fun>50,10</fun>%的机会使两名敌人无法行动。")),
    thrown(kTalisman, spell(5201, "纸人术", "纸人应声扑出，对一名敌人造成<fun>85,170</fun>点法术伤害。")),
    oneByOne(thrown(kTalisman, spell(5202, "撒豆成兵", "一把豆子化作甲兵，对三名敌人造成<fun>65,130</fun>点法术伤害。"))),
    spell(5203, "黄巾力士", "力士从天而降，对一名敌人造成<fun>190,380</fun>点法术伤害。"),

    // Archers
    oneByOne(shot(6001, "连珠箭", "连射两箭，每箭造成<fun>60,30</fun>%的物理伤害。")),
    thrown(kFireball, spell(6002, "烈火箭", "对两名敌人造成<fun>60,120</fun>点法术伤害，有机会使其灼烧。")),
    shot(6003, "贯日箭", "一箭如长虹贯日，造成<fun>145,72</fun>%的物理伤害。"),
    thrown(kArrow, spell(6004, "箭雨", "漫天箭落如雨，对三名敌人造成<fun>70,140</fun>点法术伤害。")),
    shot(6005, "射落九乌", "挽弓如满月，造成<fun>180,90</fun>%的物理伤害。"),
    passive(6101, "鹰眼", "百步之外看得分明，命中率提高<fun>2,5</fun>%。"),
    passive(6102, "豹步", "来去无声，灵巧度提高<fun>2,5</fun>%。"),
    passive(6103, "熊力", "能开三石硬弓，攻击力提高<fun>2,5</fun>%。"),
    passive(6104, "龟息", "气息绵长，生命值提高<fun>2,5</fun>%。"),
    passive(6105, "百兽之王", "如猛虎伺机而动，重击概率提高<fun>2,5</fun>%。"),
    spell(6201, "点穴", "弹指点中要穴，有<fun>50,10</fun>%的机会使敌人无法行动。"),
    spell(6202, "捕兽夹", "暗设机关，三回合内使敌人的灵巧度降低<fun>15,5</fun>%。"),
    spell(6203, "弹指惊雷", "指尖迸出雷光，对一名敌人造成<fun>120,240</fun>点法术伤害。"),
    blessing(6204, "唿哨", "一声唿哨，三回合内使一名队友的攻击力提高<fun>15,5</fun>%。"),
    spell(6205, "截脉", "截断经脉，有<fun>50,10</fun>%的机会使敌人无法施法。"),

    // Summoners
    blessing(7101, "休门", "开启休门，为一名队友恢复<fun>110,220</fun>点生命。"),
    spell(7102, "伤门", "开启伤门，三回合内使敌人的防御力降低<fun>15,5</fun>%。"),
    spell(7103, "惊门", "开启惊门，有<fun>50,10</fun>%的机会把敌人变成兔子，无法施法。"),
    blessing(7104, "生门", "开启生门，三回合内使一名队友的精神力提高<fun>15,5</fun>%。"),
    spell(7105, "死门", "开启死门，对一名敌人造成<fun>185,370</fun>点法术伤害。"),
    passive(7201, "天遁", "借云藏身，闪避率提高<fun>2,5</fun>%。"),
    passive(7202, "地遁", "借土藏身，防御力提高<fun>2,5</fun>%。"),
    passive(7203, "风遁", "借风而走，灵巧度提高<fun>2,5</fun>%。"),
    passive(7204, "神遁", "神游物外，精神力提高<fun>2,5</fun>%。"),
    passive(7205, "龙遁", "潜龙在渊，生命值提高<fun>2,5</fun>%。"),
    spell(70001, "唤灵", "扇中灵狐跃出，对一名敌人造成<fun>85,170</fun>点法术伤害。"),
    spell(70002, "纸鹤阵", "纸鹤成群飞出，对三名敌人造成<fun>55,110</fun>点法术伤害。"),
    spell(70003, "请神", "请来护法神将，对一名敌人造成<fun>135,270</fun>点法术伤害。"),
    resting(2, spell(70004, "百灵朝宗", "山川百灵齐至，对所有敌人造成<fun>90,180</fun>点法术伤害。")),

    // The baby companion
    passive(10001, "元素抵抗", "宝贝为召唤兽挡开水火，魔伤减免提高<fun>2,5</fun>%。"),
    passive(10002, "潜力爆发", "宝贝激起召唤兽的斗志，攻击力提高<fun>2,5</fun>%。"),
    passive(10003, "敏捷加强", "宝贝陪召唤兽追逐嬉戏，灵巧度提高<fun>2,5</fun>%。"),
    passive(10004, "防御技巧", "宝贝教召唤兽护住要害，防御力提高<fun>2,5</fun>%。"),
    passive(10005, "心意相通", "宝贝与召唤兽心有灵犀，精神力提高<fun>2,5</fun>%。"),
    blessing(50001, "血脉相连", "骨肉连心，为一名队友恢复<fun>120,240</fun>点生命。"),
    strike(50003, "奋勇无畏", "闭着眼冲上前去，造成<fun>125,62</fun>%的物理伤害。"),
    strike(50004, "小试牛刀", "木剑也有三分力道，造成<fun>115,57</fun>%的物理伤害。"),
    blessing(50005, "节义传家", "背起家训，三回合内使一名队友受到的伤害降低<fun>15,5</fun>%。"),
    spell(50006, "初生牛犊", "不知天高地厚，对一名敌人造成<fun>100,200</fun>点法术伤害。"),
    blessing(50007, "两小无猜", "拍手鼓劲，三回合内使一名队友的攻击力提高<fun>15,5</fun>%。"),

    // Pets
    strike(80400, "猛扑", "纵身扑向敌人，造成<fun>120,60</fun>%的物理伤害。"),
    spell(80401, "怒炎", "吐出火球，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(80402, "风卷", "卷起狂风，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(80403, "地刺", "石笋破土而出，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(80404, "冰封", "吐出寒气，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(80405, "火兮怒炎咒", "地火喷涌，对三名敌人造成<fun>60,120</fun>点法术伤害。"),
    spell(80406, "风兮云卷破", "罡风撕裂云层，对三名敌人造成<fun>60,120</fun>点法术伤害。"),
    spell(80407, "土兮落岩术", "山岩当头落下，对三名敌人造成<fun>60,120</fun>点法术伤害。"),
    spell(80408, "水兮冰霜雨", "冰雨倾盆而下，对三名敌人造成<fun>60,120</fun>点法术伤害。"),

    // The guild war
    passive(30155, "龙虎之威", "全帮的攻击与法术攻击提高三成，转瞬即逝。"),
    passive(30156, "狮妖之力", "全帮的攻击与法术攻击提高一成，最多叠加四层。"),

    // Guild bosses
    passive(30061, "首领之躯", "体魄远胜寻常妖怪，生命值提高<fun>2,5</fun>%。"),
    spell(300164, "鬼火", "放出幽幽鬼火，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300165, "灯影", "晃动迷离的灯影，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300166, "灯穗鞭", "甩起燃烧的灯穗，造成<fun>120,60</fun>%的物理伤害。"),
    strike(300167, "藤鞭", "挥起粗大的藤条，造成<fun>120,60</fun>%的物理伤害。"),
    spell(300168, "飞叶", "抖落刀锋般的叶子，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300169, "盘根", "树根破土而出，造成<fun>120,60</fun>%的物理伤害。"),
    strike(300170, "伞骨刺", "收伞直刺，造成<fun>120,60</fun>%的物理伤害。"),
    spell(300171, "阴雨", "降下蚀骨的阴雨，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300172, "旋伞", "转起一阵妖风，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300173, "冰棱", "掷出锋利的冰棱，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300174, "寒息", "呵出一口寒气，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300175, "雪葬", "唤来漫天大雪，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300176, "撕咬", "扑上去一口咬住，造成<fun>120,60</fun>%的物理伤害。"),
    spell(300177, "啸天", "仰天长啸，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300178, "狐火", "尾尖燃起狐火，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300179, "扫尾", "巨尾横扫，造成<fun>120,60</fun>%的物理伤害。"),
    spell(300180, "摄魂", "双眼摄人心魄，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    spell(300181, "巨风", "卷起飞沙走石，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300182, "绞杀", "紧紧缠住敌人，造成<fun>120,60</fun>%的物理伤害。"),
    spell(300183, "毒雾", "喷出腥臭的毒雾，对一名敌人造成<fun>80,160</fun>点法术伤害。"),
    strike(300189, "利爪", "亮出利爪，造成<fun>120,60</fun>%的物理伤害。"),

    // Star generals
    passive(13000, "星君归位", "重登星位，重击概率提高<fun>2,5</fun>%。"),
    strike(1000002, "三尖两刃", "三尖刀当头劈落，造成<fun>130,65</fun>%的物理伤害。"),
    strike(1000003, "哮天犬", "神犬扑上撕咬，造成<fun>115,57</fun>%的物理伤害。"),
    spell(1000004, "天眼", "天眼射出金光，对一名敌人造成<fun>110,220</fun>点法术伤害。"),
    passive(1000006, "八九玄功", "肉身成圣，防御力提高<fun>2,5</fun>%。"),
    passive(1010001, "天罡护体", "星光护身，生命值提高<fun>2,5</fun>%。"),
    passive(1010002, "地煞破军", "煞气冲阵，攻击力提高<fun>2,5</fun>%。"),
    passive(1010003, "斗转星移", "步踏七星，灵巧度提高<fun>2,5</fun>%。"),
};

// What a skill shows on its victims, and the sound of it. Others keep that of their kind.
struct Look {
    Hit effect;
    std::string_view sound;
    // Ids from kWrittenRows only. The longest lists below have nine entries, so there is room for
    // one more before the bound of ten has to grow.
    SmallList<int, 10> skills;
};

// If an id stood in two lists, the later one would win, because the looks are applied from top to
// bottom.
constexpr Look kLooks[] = {
    {kSlash, kBlade, {1000, 1002, 1012, 5202, 11902, 12402, 50004, 300167, 1000002}},
    {kTree, "smash.mp3", {10102}},
    {kSmash, "smash.mp3", {10202, 5203, 13102, 50003, 3203, 300179, 300182}},
    {kThrust, "thrust.mp3", {1001, 3001, 3003, 300170}},
    {kClaws, "thrust.mp3", {80400, 300176, 300189}},
    {kArrowHit, "bow.mp3", {3002, 3004, 6001}},
    {kGoldenArrowHit, "bow.mp3", {6003}},
    {kArrowRain, "bow.mp3", {6004}},
    {kNineSuns, "bow.mp3", {6005}},
    {kGoldenDragon, "smash.mp3", {3005}},
    {kSeaDragon, "smash.mp3", {1003}},
    {kFire, "fire.mp3", {1005, 2201, 6002, 80401, 80405, 300166, 300178}},
    {kFireRain, "fire.mp3", {2205}},
    {kFireSea, "fire.mp3", {901}},
    {kIce, "ice.mp3", {1006, 2203, 80404, 300173, 300174}},
    {kHail, "ice.mp3", {80408, 300175}},
    {kThunder, "thunder.mp3", {1007, 2202, 6203, 1000004}},
    {kStars, "thunder.mp3", {12202}},
    {kEarth, "earth.mp3", {2204, 11102, 80403, 300169}},
    {kRockfall, "earth.mp3", {80407}},
    {kSkyStones, "earth.mp3", {905}},
    {kSwamp, "earth.mp3", {5102}},
    {kTrap, "trap.mp3", {6202}},
    {kWind, "gale.mp3", {911, 2103, 3202, 30171, 80402, 80406, 300172, 300177, 300181}},
    {kPetals, "gale.mp3", {4001}},
    {kLeaves, "gale.mp3", {300168}},
    {kMist, "gale.mp3", {4103, 300183}},
    {kFoulRain, "gale.mp3", {300171}},
    {kGhost, "ghost.mp3", {5005, 300164, 300165}},
    {kBones, "ghost.mp3", {5001}},
    {kSoul, "ghost.mp3", {5002, 300180}},
    {kBlood, "ghost.mp3", {5003}},
    {kConfusion, "ghost.mp3", {5004}},
    {kRedSoul, "ghost.mp3", {11202}},
    {kSnake, "ghost.mp3", {1004}},
    {kWound, "ghost.mp3", {7102}},
    {kDeath, "ghost.mp3", {7105}},
    {kSeal, "seal.mp3", {5101, 5103, 5201, 7103}},
    {kNet, "seal.mp3", {5105}},
    {kPressedPoint, "seal.mp3", {6201, 6205}},
    {kFox, "spirit.mp3", {70001}},
    {kPaperCrane, "spirit.mp3", {70002}},
    {kGuardian, "spirit.mp3", {70003}},
    {kPeacock, "spirit.mp3", {70004}},
    {kCalf, "spirit.mp3", {50006}},
    {kHound, "spirit.mp3", {1000003}},
    {kHealing, "healing.mp3", {1008, 2102, 4002, 7101, 11702, 30031, 50001}},
    {kHealingRain, "healing.mp3", {4003, 10602}},
    {kLotus, "healing.mp3", {4005}},
    {kRevival, "healing.mp3", {1010, 4004}},
    {kCleansing, "sf08.mp3", {912, 4101, 4102}},
};

// Every job class has these in its own thousand: the hero skills and the star spirits.
constexpr SkillRow kClassGifts[] = {
    passive(1301, "英雄胆", "攻击力提高<fun>0,5</fun>%。"),
    passive(1302, "英雄骨", "防御力提高<fun>0,5</fun>%。"),
    passive(1303, "英雄气", "精神力提高<fun>0,5</fun>%。"),
    passive(1304, "英雄血", "生命值提高<fun>0,5</fun>%。"),
    passive(1401, "岁星入命", "生命值提高<fun>2,5</fun>%。"),
    passive(1402, "荧惑入命", "攻击力提高<fun>2,5</fun>%。"),
    passive(1403, "镇星入命", "防御力提高<fun>2,5</fun>%。"),
    passive(1404, "太白入命", "灵巧度提高<fun>2,5</fun>%。"),
    passive(1405, "辰星入命", "精神力提高<fun>2,5</fun>%。"),
};
// clang-format on

// The forms in which a skill is played at higher levels; the last digit names the skill.
constexpr int kVariants[] = {1013, 1014, 1022, 1023, 1024, 1032, 1033, 1034, 1042, 1043, 1044, 1052, 1053};

// A lambda called on the spot, so that the rows can be changed in loops and still end up as a
// constant. Everything that follows reads these rows and not kWrittenRows.
constexpr auto kDressedRows = [] {
    auto rows = std::to_array(kWrittenRows);
    for (const Look& look : kLooks) {
        for (const int id : look.skills) {
            // The search result isn't tested. An id without a written row would dereference the
            // end of the array, which isn't allowed in a constant expression, so the build stops.
            SkillRow& row = *std::ranges::find(rows, id, &SkillRow::id);
            // Replaces what the row maker chose: shot 6003 ends with the golden arrow hit and
            // "bow.mp3". Blessing 1009 is in no list and keeps kBlessing and "sf08.mp3".
            row.effect3 = {look.effect}, row.sound = look.sound;
        }
    }
    for (SkillRow& row : rows) {
        // Normal attacks (0) and passives (2) keep their default wound type. This has to cover all
        // rows, not just those with a look.
        if (row.mtype == 1) row.hurttype = {0};  // the wound shows when the effect strikes
    }
    return rows;
}();

// The one place that says which rows exist. It runs three times, to count the rows, to collect the
// ids and to store the rows, so it has to produce the same rows on every run.
constexpr void forEachRow(auto take) {
    const auto takeAs = [&](int id, SkillRow row) {
        // Changes a copy and only its id. The nameid stays behind, so variant 1013 still carries
        // nameid 1003.
        row.id = id;
        take(row);
    };
    for (const SkillRow& row : kDressedRows) take(row);
    // Variant 1024 copies skill 1000 + 4 = 1004. Copying from the dressed rows gives the variants
    // the right effect and sound, though kLooks doesn't name them.
    for (int id : kVariants) takeAs(id, *std::ranges::find(kDressedRows, 1000 + id % 10, &SkillRow::id));
    // Repeats the nine gifts for seven classes: 1301 becomes 2301 for the second class and 7301
    // for the last, 63 rows in all.
    for (int thousands = 0; thousands < 7; ++thousands) {
        for (const SkillRow& row : kClassGifts) takeAs(row.id + 1000 * thousands, row);
    }
    for (size_t i = 0; i < std::size(kPetGifts); ++i) {
        // Gifts and names are parallel lists, so entry i of kPetGiftNames must belong to entry i
        // of kPetGifts and hold a name for each of the three forms.
        const PetGift& gift = kPetGifts[i];
        for (int form = 0; form < 3; ++form) {
            // All forms share the description and the image number of the middle one; name, typeLv
            // and id tell them apart. The id given here is only provisional, as takeAs replaces
            // it.
            SkillRow row = passive(80200 + gift.family, kPetGiftNames[i][form], gift.desc);
            row.typeLv = form + 1;
            row.showimg = 80200 + gift.family;
            // Family 1 would get 80001, 80201 and 80601 for its forms 1, 2 and 3. The pets'
            // passive skills in PetsConf use ids of the middle form.
            takeAs(std::array{80000, 80200, 80600}[form] + gift.family, row);
        }
    }
}

// The size of an array has to be a constant, so the rows are counted in a run of their own before
// the arrays below can be declared.
constexpr size_t kCount = [] {
    size_t count = 0;
    forEachRow([&](const SkillRow&) { ++count; });
    return count;
}();

// The ids are sorted first, because moving whole rows about is slow while compiling.
constexpr auto kRows = [] {
    std::array<int, kCount> ids{};
    // The iterator belongs to the lambda, which must be mutable to move it on. Inside forEachRow,
    // takeAs refers to that same callable, so direct and renumbered rows advance one iterator.
    forEachRow([&, next = ids.begin()](const SkillRow& row) mutable { *next++ = row.id; });
    std::ranges::sort(ids);
    std::array<SkillRow, kCount> rows;
    // The position of an id among the sorted ids is the final slot of its row, so each row is
    // written once and not moved again. Two rows with the same id would both go to the first of
    // their slots, the later replacing the earlier, and the next slot would keep a default row.
    forEachRow([&](const SkillRow& row) { rows[std::ranges::lower_bound(ids, row.id) - ids.begin()] = row; });
    return rows;
}();
static_assert(Table::isSorted(kRows));

}  // namespace

// Includes the generated variants and gifts, not just the written skills. The array is static, so
// the view stays valid as long as the program runs.
std::span<const SkillRow> SkillsConf::data() { return kRows; }

// The lookup that tells whether a skill exists; its callers below test the pointer before using
// it.
const SkillRow* SkillsConf::find(int id) { return Table::find(kRows, id); }

// For callers that need a row in any case. The answer to an unknown id looks like a real skill,
// and only its id field shows the difference.
const SkillRow& SkillsConf::getSkillById(int id) {
    const SkillRow* row = find(id);
    return row ? *row : *find(kFallbackSkill);
}

// Empty for an unknown id, and also when skillSoundPath has no path for the sound of a known one.
std::optional<std::string> SkillsConf::getSound(int id) {
    const SkillRow* row = find(id);
    return row ? skillSoundPath(row->sound) : std::nullopt;
}

// Reads the first entry only. Since the dressing step sets {0} for rows of mtype 1, a 0 here
// doesn't mean that the skill is unknown.
int SkillsConf::getHurtType(int id) {
    const SkillRow* row = find(id);
    return row ? row->hurttype.entry(1) : 0;
}

// The first entry alone, as in getHurtType, and 0 for an unknown skill.
int SkillsConf::getHurtTime(int id) {
    const SkillRow* row = find(id);
    return row ? row->hurttime.entry(1) : 0;
}

int SkillsConf::getAtkEffTime(int id) {
    const SkillRow* row = find(id);
    return row ? row->attefftime.entry(1) : 0;
}

// The list holds four numbers per hit, and hits count from 1. Skill 1000 has eight: hit 1 gives
// {0, 0, 20, 0}, hit 2 gives {1, 120, 40, 0}, and hit 3 gives nothing.
std::optional<std::array<int, 4>> SkillsConf::getHurtBack(int id, int hit) {
    const SkillRow* row = find(id);
    // Hit 0 would pass the size test and then read four entries before the list, hence the
    // separate lower bound. The division counts whole groups only, so an incomplete one at the end
    // is out of reach.
    if (!row || hit < 1 || size_t(hit) > row->hurtback.size() / 4) return std::nullopt;
    const int* group = row->hurtback.begin() + 4 * (hit - 1);
    return std::array{group[0], group[1], group[2], group[3]};
}

}  // namespace vuro
