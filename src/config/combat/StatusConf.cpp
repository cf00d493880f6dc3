/*
 * Holds the fixed table of combat statuses and answers questions about one status by its id, with
 * a second, small table of effects found by a text key. The rows are built at compile time, the
 * shorter ones through helpers that fill in the shared fields. The single-field getters go through
 * rowOf, which puts a blank row in place of an unknown id, so they need no null check.
 * getStatusInfo and getInfo hand out the pointer itself, which callers must test.
 */
#include "config/combat/StatusConf.h"

#include "config/Table.h"
#include "core/constants/Battle.h"

namespace vuro {
namespace {

constexpr int kGain = 1, kNegative = 2, kImmunity = 3, kSeal = 4;
constexpr int kFlames = 300041, kMending = 300042, kRaised = 300043, kLowered = 300044, kWarded = 300045,
              kCharged = 300046, kBound = 300047;
// Used as a pair in this order, since getEffectId takes entry 1 for the own side and entry 2 for
// OTHER_SIDE.
constexpr int kMutedOwn = 300048, kMutedFoe = 300049;  // beside the mouth, to which side it turns

// With a ring at the feet, or none.
constexpr StatusRow ring(int id, std::string_view name, std::string_view desc, int tipstype, int effect = 0) {
    // The icon is the id divided by ten, so 10050 gets icon 1005. A seal weighs 9 and the rest 5,
    // so at the feet a seal is shown before a gain or a loss. With no effect given, effectid holds
    // a single 0, which hasEffectId counts as none.
    return {.id = id,
            .name = name,
            .desc = desc,
            .seat = 2,
            .weight = tipstype == kSeal ? 9 : 5,
            .effectid = {effect},
            .tipsicon = id / 10,
            .tipstype = tipstype};
}

// Changes its own copy of the row and returns it, so it can wrap ring inside the table: 10050
// keeps its ring and also gets showeffectid 300005.
constexpr StatusRow acting(int effect, StatusRow row) {
    row.showeffectid = effect;
    return row;
}

constexpr StatusRow leaping(int effect, StatusRow row) {
    row.powerflyid = effect;
    return row;
}

// Rows not wrapped in this keep the default list of one 0, so getBodyid gives them a span of
// length one; a caller must look at the value as well as the length.
constexpr StatusRow shaped(int body, StatusRow row) {
    row.bodyid = {body, 0};
    return row;
}

constexpr StatusRow kRows[] = {
    {.id = 10010,
     .name = "白蛇吐信",
     .desc = "身中蛇毒，每回合损失生命。",
     .effectid = {4},
     .hurt = 1,
     .tipsicon = 1001,
     .tipstype = 2},
    {.id = 10020,
     .name = "狂风摆柳",
     .desc = "身随风动，闪避提高。",
     .effectid = {111395},
     .showid = {38},
     .beforeattack = 1,
     .tipsicon = 1002},
    {.id = 10040,
     .name = "杯弓蛇影",
     .desc = "疑神疑鬼，无法施放法术。",
     .weight = 8,
     .effectid = {kMutedOwn, kMutedFoe},
     .tipsicon = 1004,
     .tipstype = 4,
     .weightTips = 2},
    acting(300005, ring(10050, "灼烧", "烈火焚身，每回合损失生命。", kNegative, kFlames)),
    {.id = 10060,
     .name = "冰冻",
     .desc = "被寒冰封住，无法行动。",
     .seat = 2,
     .weight = 9,
     .effectid = {2},
     .tipsicon = 1006,
     .tipstype = 4,
     .weightTips = 3},
    {.id = 10070,
     .name = "眩晕",
     .desc = "眼冒金星，无法行动。",
     .weight = 9,
     .effectid = {3},
     .tipsicon = 1007,
     .tipstype = 4,
     .weightTips = 3},
    acting(300012, ring(10080, "春风化雨", "每回合恢复少量生命。", kGain, kMending)),
    {.id = 10090,
     .name = "金钟罩",
     .desc = "金钟护体，受到的伤害降低。",
     .seat = 1,
     .effectfont = 1,
     .addeffectid = 104,
     .tipsicon = 1009},
    {.id = 10120,
     .name = "狂风摆柳",
     .desc = "风势更急，闪避大幅提高。",
     .weight = 6,
     .effectid = {111395},
     .showid = {38},
     .beforeattack = 1,
     .tipsicon = 1012},
    ring(11020, "舍身护友", "有队友替他挡下单体物理攻击。", kGain, kWarded),
    ring(12040, "战意", "攻击力提高。", kGain, kRaised),
    ring(21010, "玄冰甲", "挡下一次攻击。", kImmunity, kWarded),
    ring(21030, "身外化身", "虚实难辨，闪避提高。", kGain, 111395),
    leaping(300034, ring(22020, "感电", "受到单体攻击时，部分伤害传给另一名感电的队友。", kNegative, kCharged)),
    ring(32020, "疾行", "灵巧度提高。", kGain, 111395),
    ring(32030, "破甲", "防御力降低。", kNegative, kLowered),
    ring(41010, "清心", "不受封印。", kImmunity, kWarded),
    ring(41030, "虚弱", "攻击力降低。", kNegative, kLowered),
    ring(42020, "护心", "防御力提高。", kGain, kRaised),
    ring(42030, "凝神", "精神力提高。", kGain, kRaised),
    ring(50040, "乱神", "精神力降低。", kNegative, kLowered),
    ring(51010, "定身", "无法行动。", kSeal, kBound),
    ring(51020, "迟缓", "灵巧度降低。", kNegative, kLowered),
    shaped(1000214, ring(71030, "惊兔", "变成了兔子，无法施放法术。", kSeal)),
    {.id = 101020,
     .name = "倒拔垂杨",
     .desc = "被大树砸得晕头转向，无法行动。",
     .weight = 9,
     .effectid = {3},
     .tipsicon = 10102,
     .tipstype = 4,
     .icontype = 3,
     .weightTips = 4},
    {.id = 112020,
     .name = "朱笔勾魂",
     .desc = "名字上了生死簿，无法施放法术。",
     .weight = 8,
     .effectid_1 = {kMutedOwn, kMutedFoe},
     .skillid = 11202,
     .tipsicon = 11202,
     .tipstype = 4,
     .icontype = 3,
     .weightTips = 4},
    acting(300012, ring(802260, "圣灵", "每回合恢复少量生命。", kGain)),
    ring(802370, "战神领域", "攻击力提高。", kGain),
    ring(802380, "风神领域", "灵巧度提高。", kGain),
    ring(802510, "法神领域", "精神力提高。", kGain),
    ring(802520, "月神领域", "受到的治疗效果提高。", kGain),
    ring(802570, "坚韧领域", "坚韧度提高。", kGain),
    ring(802580, "磐石领域", "防御力提高。", kGain),
    acting(300018, ring(802650, "冥思", "每回合恢复少量技能值。", kGain)),
};
// A new row goes in at its place by id; out of order, it stops the build.
static_assert(Table::isSorted(kRows));

constexpr StatusEffectRow kOutcomes[] = {
    {"fanzhen", 111308, "反震特效"},
    {"fyfail", 111330, "封印失败"},
    {"qsmiss", 111330, "驱散失败"},
    {"reborn", 200101, "重生"},
};
static_assert(Table::isSorted(kOutcomes, &StatusEffectRow::key));

// The lists default to one 0, so they are emptied here to make getShowId and getBodyid return an
// empty span for an unknown id.
constexpr StatusRow kNoStatus{.effectid = {}, .effectid_1 = {}, .showid = {}, .bodyid = {}};

// Both results are static rows, so the spans that getters take from them stay valid for the whole
// run.
const StatusRow& rowOf(int id) {
    const StatusRow* row = Table::find(kRows, id);
    return row ? *row : kNoStatus;
}

}  // namespace

namespace StatusConf {

std::span<const StatusRow> data() { return kRows; }
const StatusRow* getStatusInfo(int id) { return Table::find(kRows, id); }

std::span<const int> getShowId(int id) { return rowOf(id).showid; }
std::span<const int> getBodyid(int id) { return rowOf(id).bodyid; }
int checkHurt(int id) { return rowOf(id).hurt; }
int getHurtSkillid(int id) { return rowOf(id).skillid; }
int getShowEffectId(int id) { return rowOf(id).showeffectid; }
int getShowEffectId2(int id) { return rowOf(id).showeffectid2; }
int getBeforeAttack(int id) { return rowOf(id).beforeattack; }
int getPowerEffectId(int id) { return rowOf(id).powereffectid; }
int getPowerFlyId(int id) { return rowOf(id).powerflyid; }
int getAddEffectId(int id) { return rowOf(id).addeffectid; }
int getEffectFont(int id) { return rowOf(id).effectfont; }

// A list with one effect serves both sides. Status 112020 fills only effectid_1, so for OTHER_SIDE
// it gives 300049 with which 2, but 0 with which 1.
int getEffectId(int which, int id, int side) {
    const auto& effects = which == 1 ? rowOf(id).effectid : rowOf(id).effectid_1;
    return effects.entry(effects.size() >= 2 && side == OTHER_SIDE ? 2 : 1);
}

bool hasEffectId(int id, int side) { return getEffectId(1, id, side) > 0 || getEffectId(2, id, side) > 0; }
// The font alone is enough: 10090 has no looping effect but effectfont 1, so it gives true for
// either side, while 802370 has neither and gives false.
bool isNeedAddEffect(int id, int side) { return getEffectFont(id) > 0 || hasEffectId(id, side); }

}  // namespace StatusConf

const StatusEffectRow* StatusEffectConf::getInfo(std::string_view key) {
    return Table::find(kOutcomes, key, &StatusEffectRow::key);
}

int StatusEffectConf::getEffectInfo(std::string_view key) {
    const StatusEffectRow* row = getInfo(key);
    return row ? row->effectid : 0;
}

}  // namespace vuro
