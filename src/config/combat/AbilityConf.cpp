/*
 * Defines the attributes with their texts, scales and job rates, and turns stored values into the
 * form shown to the player. The builder functions fill one constant table, kAbilities, and the
 * table of what base attributes give copies its texts and rates from there. Lookups by key or by
 * number end in the same rows. The fight attributes have a table and a numbering of their own but
 * share the conversion in shownForm.
 */
#include "config/combat/AbilityConf.h"

#include <array>
#include <cmath>

#include "config/Table.h"
#include "config/combat/JobConf.h"

namespace vuro {
namespace {

// The two jobs of a class share their rate.
constexpr std::array<double, 14> byClass(std::array<double, 7> rates) {
    // Jobs 1 and 2 take the first rate, jobs 3 and 4 the second: job 8 is byJob[7] and takes
    // rates[3], which is 1.1 in kMHP.
    std::array<double, 14> byJob{};
    for (size_t i = 0; i < byJob.size(); ++i) byJob[i] = rates[i / 2];
    return byJob;
}

// Seven entries are enough for all 14 jobs, because jobRateOf answers 1 beyond the end of a list.
constexpr double kUnweighted[] = {1, 1, 1, 1, 1, 1, 1};
// The rows keep only a span on these arrays, so each must be a lasting constant and not a
// temporary passed to derived.
constexpr auto kEven = byClass({1, 1, 1, 1, 1, 1, 1});
constexpr auto kMHP = byClass({1.15, 1, 1, 1.1, 1, 1, 1.1});
constexpr auto kMJN = byClass({1, 1.2, 1, 1.15, 1, 1, 1});
constexpr auto kGJ = byClass({1, 1, 1, 1, 1, 1.15, 1});
constexpr auto kFS = byClass({1.15, 1, 1, 1, 1, 1, 1.1});
constexpr auto kJS = byClass({1, 1.15, 1, 1, 1.1, 1, 1});
constexpr auto kJR = byClass({1.15, 1.1, 1, 1.1, 1, 1, 1.1});
constexpr auto kLQ = byClass({1, 1, 1, 1.1, 1.2, 1, 1.05});
constexpr auto kMZ = byClass({1, 1, 1, 1, 1, 1.2, 1});
constexpr auto kSB = byClass({1, 1, 1, 1, 1.15, 1.1, 1.1});

constexpr AbilityRow base(int index, std::string_view key, std::string_view name, std::string_view desc) {
    return {.index = index, .key = key, .name = name, .desc = desc, .jobRate = kUnweighted};
}

constexpr AbilityRow derived(int index, std::string_view key, std::string_view name, std::string_view desc,
                             std::span<const double> jobRate) {
    return {.index = index, .key = key, .name = name, .desc = desc, .abilityType = 2, .jobRate = jobRate};
}

// Stored in tenths of a per cent: 125 is shown as 12.5%.
constexpr AbilityRow rate(int index, std::string_view key, std::string_view name, std::string_view desc, int add = 1) {
    return {.index = index,
            .key = key,
            .name = name,
            .desc = desc,
            .abilityType = 3,
            .add = add,
            .scale = 10,
            .unit = 1,
            .jobRate = kUnweighted};
}

// Works on a copy and only clears the flag for property panels. The row is still found by key and
// by number and is still part of getTbData.
constexpr AbilityRow unlisted(AbilityRow row) {
    row.show = 0;
    return row;
}

constexpr AbilityRow kAbilities[] = {
    base(0, "LI", "力量", "提高攻击力、命中率和坚韧度"),
    base(1, "TI", "体力", "提高生命值和坚韧度"),
    base(2, "MIN", "敏捷", "提高灵巧度和闪避率"),
    base(3, "NAI", "耐力", "提高防御力和坚韧度"),
    base(4, "XIN", "心力", "提高技能值、精神力和坚韧度"),
    unlisted(derived(5, "HP", "生命值", "当前的生命，耗尽便会倒下", kEven)),
    derived(6, "MHP", "生命值", "生命的上限", kMHP),
    unlisted(derived(7, "JN", "技能值", "当前的技能值，施放部分法术时消耗", kEven)),
    derived(8, "MJN", "技能值", "技能值的上限", kMJN),
    derived(9, "GJ", "攻击力", "决定物理攻击的伤害", kGJ),
    derived(10, "FS", "防御力", "降低受到的物理伤害", kFS),
    derived(11, "JS", "精神力", "决定法术攻击的伤害", kJS),
    derived(12, "JR", "坚韧度", "降低受到的法术伤害", kJR),
    derived(13, "LQ", "灵巧度", "越高越容易在战斗中先出手", kLQ),
    derived(14, "MZ", "命中率", "提高物理攻击的命中和重击概率", kMZ),
    derived(15, "SB", "闪避率", "提高躲开物理攻击的机会", kSB),
    rate(16, "ZLV", "重击概率", "攻击时打出重击的机会"),
    rate(17, "ZK", "重击抵抗", "降低遭到重击的机会"),
    rate(18, "FL", "封印概率", "提高封印法术的命中"),
    rate(19, "FK", "封印抗性", "降低被封印的机会"),
    rate(20, "BS", "重击伤害", "提高重击造成的伤害"),
    rate(21, "BJ", "重击减免", "降低遭到重击时的伤害"),
    unlisted(rate(22, "ZLIAO", "回血效果", "提高受到的治疗、吸血和恢复效果")),
    rate(23, "WLA", "物伤加成", "提高造成的物理伤害"),
    rate(24, "WLS", "物伤减免", "按比例降低受到的物理伤害"),
    rate(25, "FSA", "魔伤加成", "提高造成的法术伤害"),
    rate(26, "FSS", "魔伤减免", "按比例降低受到的法术伤害"),
    rate(27, "XX", "吸血效果", "将造成的部分伤害化为生命"),
    unlisted(rate(28, "WHJL", "物理重击概率加成", "", 0)),
    unlisted(rate(29, "FZJL", "法术重击概率加成", "", 0)),
    rate(30, "ZLXG", "治疗能力", "提高所施治疗法术的效果"),
};
// fedBy also uses the index as a position, so the numbers must run from 0 without a gap. This
// check concerns only their order.
static_assert(Table::isSorted(kAbilities, &AbilityRow::index));

// Takes key, name and job rates from the ability, and its description too unless another is given.
// The five numbers are the gain from one point each: with 1.5 for LI, ten points add 15 to GJ.
constexpr AbilityChangeRow fedBy(int index, double LI, double TI, double MIN, double NAI, double XIN,
                                 std::string_view desc = {}) {
    const AbilityRow& row = kAbilities[index];
    return {index, row.key, row.name, desc.empty() ? row.desc : desc, LI, TI, MIN, NAI, XIN, 0, row.jobRate};
}

constexpr AbilityChangeRow kChanges[] = {
    fedBy(5, 0, 8, 0, 0, 0),
    fedBy(6, 0, 8, 0, 0, 0),
    fedBy(7, 0, 0, 0, 0, 3),
    fedBy(8, 0, 0, 0, 0, 3),
    fedBy(9, 1.5, 0, 0, 0, 0),
    fedBy(10, 0, 0, 0, 1.8, 0),
    fedBy(11, 0, 0, 0, 0, 1.3),
    fedBy(12, 0.45, 0.2, 0, 0.5, 0.8),
    fedBy(13, 0, 0, 1, 0, 0, "越高越容易在战斗中先出手，也影响物理重击概率"),
    fedBy(14, 3, 0, 0, 0, 0),
    fedBy(15, 0, 0, 2, 0, 0),
};

constexpr AbilityFightRow kFightAbilities[] = {
    {1, "命中", "按比例提高命中"},
    {2, "躲闪", "按比例提高躲闪"},
    {3, "全体吸血", "按比例提高全体的吸血效果"},
    {4, "物理穿透", "按比例忽视目标的防御力"},
    {5, "法术穿透", "按比例忽视目标的坚韧度"},
    {6, "重伤效果", "按比例降低目标受到的治疗"},
    {7, "法术吸血", "按比例将法术伤害化为生命"},
    {8, "耗蓝提高", "按比例提高技能值的消耗"},
    {9, "回血效果", "按比例提高受到的治疗"},
    {10, "封印抗性削弱", "按比例降低目标的封印抗性"},
    {11, "重击抵抗削弱", "按比例降低目标的重击抵抗"},
    {12, "物伤减免削弱", "按比例降低目标的物伤减免"},
    {13, "魔伤减免削弱", "按比例降低目标的魔伤减免"},
    {14, "重伤效果削减", "按比例降低目标的重伤效果"},
    {15, "反伤削减", "按比例降低目标反弹的伤害"},
    {16, "耗蓝降低", "按比例降低技能值的消耗"},
    {17, "重击减免削弱", "按比例降低目标的重击减免"},
};
static_assert(Table::isSorted(kFightAbilities, &AbilityFightRow::index));

// An unknown row leaves the value as it came. Percentages keep their fraction and become text;
// roundPlain is applied only to plain numbers.
Value shownForm(const auto* row, const Value& stored, double (*roundPlain)(double)) {
    if (!row) return stored;
    const double number = stored.toNumber() / row->scale;
    return row->unit == 1 ? Value(numberText(number) + "%") : Value(roundPlain(number));
}

// Jobs count from 1. A missing row, job 0 or a job beyond the list gives the neutral rate 1, so
// callers can multiply without a check.
double jobRateOf(const AbilityRow* row, int job) {
    return row && job >= 1 && job <= std::ssize(row->jobRate) ? row->jobRate[job - 1] : 1;
}

}  // namespace

namespace AbilityKeysConf {

std::span<const AbilityRow> getTbData() { return kAbilities; }

const AbilityRow* getDataById(std::string_view key) {
    const auto* row = std::ranges::find(kAbilities, key, &AbilityRow::key);
    return row == std::end(kAbilities) ? nullptr : row;
}

const AbilityRow* getTbDataByIndex(int index) { return Table::find(kAbilities, index, &AbilityRow::index); }

// Keeps fractions, unlike the lookup by index: a stored 12.7 for GJ stays 12.7 here and becomes 12
// there.
Value changeDataByKey(std::string_view key, const Value& value) {
    return shownForm(getDataById(key), value, [](double number) { return number; });
}

Value changeDataByIndex(int index, const Value& value) {
    return shownForm(getTbDataByIndex(index), value, [](double number) { return std::floor(number); });
}

double getJobRateByKey(std::string_view key, int job) { return jobRateOf(getDataById(key), job); }
double getJobRateByIndex(int index, int job) { return jobRateOf(getTbDataByIndex(index), job); }

}  // namespace AbilityKeysConf

const AbilityChangeRow* AbilityChangeConf::getTbDataByIndex(int index, int job) {
    for (const AbilityChangeRow& row : kChanges) {
        // The row holds a job class while the caller passes a job number, hence the conversion.
        // The first match wins, so a row for one class must stand before a general row with the
        // same index.
        if (row.index == index && (row.job == 0 || row.job == jobClassOf(job))) return &row;
    }
    return nullptr;
}

// Base attributes and rates are known abilities but have no row in kChanges, so they give null
// just as an unknown key does.
const AbilityChangeRow* AbilityChangeConf::getDataById(std::string_view key, int job) {
    const AbilityRow* ability = AbilityKeysConf::getDataById(key);
    return ability ? getTbDataByIndex(ability->index, job) : nullptr;
}

// These numbers are separate from those of kAbilities: 1 is 命中 here but TI there.
const AbilityFightRow* AbilityFightKeys::getDataById(int index) {
    return Table::find(kFightAbilities, index, &AbilityFightRow::index);
}

Value AbilityFightKeys::changeDataByIndex(int index, const Value& value) {
    return shownForm(getDataById(index), value, [](double number) { return std::ceil(number); });
}

std::optional<PetAttrTip> PetAttrTipsConf::getTips(std::string_view key) {
    // This key is not in the ability table, so it has to be answered before the lookup.
    if (key == "ql") return PetAttrTip{"ql", "潜力", "尚未分配的点数，可以加到五项基础属性上"};
    const AbilityRow* row = AbilityKeysConf::getDataById(key);
    if (!row || key == "ZLXG") return std::nullopt;

    // The key comes from the table and not from the argument, so the tip does not depend on the
    // caller's string.
    PetAttrTip tip{row->key, row->name, row->desc};
    // HP and MHP share one name in the table, as do JN and MJN, so the upper limits get titles
    // that tell them apart.
    if (key == "MHP") tip.title = "最大生命值";
    if (key == "MJN") tip.title = "最大技能值";
    if (key == "ZLIAO") tip.title = "治疗效果";
    return tip;
}

}  // namespace vuro
