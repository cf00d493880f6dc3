/*
 * Holds the rules of skills, statuses and items that the battle asks for while it runs. Two tables
 * describe the statuses and the skills with special effects; what they don't say about a skill is
 * taken from the configuration. Costs, strength and the effects of items are partly read out of
 * the configured description texts. The other functions combine these rules with a fighter's
 * present statuses and traits and change nothing themselves.
 */
#include "server/features/battle/rules/SkillRules.h"

#include <cmath>
#include <stdexcept>

#include "config/Table.h"
#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "core/func/Formula.h"

namespace vuro::server::battle {

namespace {

using enum Deed;
using enum Effect;
using enum Attr;

constexpr int kPoisoned = 10010, kSwaying = 10020, kSilenced = 10040, kBurning = 10050, kFrozen = 10060,
              kStunned = 10070, kMending = 10080, kShielded = 10090, kSwayingFaster = 10120, kGuarded = 11020,
              kStronger = 12040, kWarded = 21010, kBlurred = 21030, kConducting = 22020, kFaster = 32020,
              kExposed = 32030, kImmune = 41010, kWeaker = 41030, kTougher = 42020, kKeener = 42030, kDazed = 50040,
              kHeld = 51010, kSlower = 51020, kRabbit = 71030, kFelled = 101020, kDoomed = 112020;

// Each status that a fighter can get needs a row here, the aura statuses of the passive skills
// included, because the walks over a fighter's statuses look up the rule of every one they meet.
constexpr StatusRule kStatuses[] = {
    {kPoisoned, Poison, 2, 5},
    {kSwaying, Evade, 2, 20},
    {kSilenced, Silence, 2},
    {kBurning, Burn, 2, 4},
    {kFrozen, Hold, 2},
    {kStunned, Hold, 2},
    {kMending, Mend, 3, 4},
    {kShielded, Shield},
    {kSwayingFaster, Evade, 2, 35},
    {kGuarded, Guarded},
    {kStronger, Raise, 3, 0, GJ},
    {kWarded, Ward},
    {kBlurred, Double},
    {kConducting, Conduct, 3, 25},
    {kFaster, Raise, 3, 0, LQ},
    {kExposed, Lower, 3, 0, FS},
    {kImmune, Immunity},
    {kWeaker, Lower, 3, 0, GJ},
    {kTougher, Raise, 3, 0, FS},
    {kKeener, Raise, 3, 0, JS},
    {kDazed, Lower, 3, 0, JS},
    {kHeld, Hold, 2},
    {kSlower, Lower, 3, 20, LQ},
    {kRabbit, Silence, 2},
    {kFelled, Hold, 1},
    {kDoomed, Silence, 2},
    {802260, Mend},
    {802370, Raise, kLasting, 0, GJ},
    {802380, Raise, kLasting, 0, LQ},
    {802510, Raise, kLasting, 0, JS},
    {802520, Raise, kLasting, 0, ZLIAO},
    {802570, Raise, kLasting, 0, JR},
    {802580, Raise, kLasting, 0, FS},
    {802650, Meditate},
};
static_assert(Table::isSorted(kStatuses));

// For skills that bring a status; unless told otherwise they do so with certainty and on one
// target.
constexpr SkillRule gives(int id, Deed deed, int status, int chance = 100, int targets = 1) {
    return {.id = id, .deed = deed, .targets = targets, .status = status, .chance = chance};
}

constexpr SkillRule kSkills[] = {
    {102, Strike, 3},
    {901, Spell, kEveryone},
    {905, Spell, kEveryone},
    {910, Summon},
    {911, Swap, 2},
    {912, Dispel},
    {1000, Strike, 1, 2},
    gives(1001, Strike, kPoisoned),
    gives(1002, Strike, kSwaying),
    gives(1004, Seal, kSilenced),
    gives(1005, Spell, kBurning, 50, 2),
    gives(1006, Spell, kFrozen, 25),
    gives(1007, Spell, kStunned, 25),
    gives(1008, Heal, kMending),
    gives(1009, Bless, kShielded),
    {1010, Revive},
    gives(1012, Strike, kSwayingFaster),
    gives(1102, Bless, kGuarded),
    gives(1204, Bless, kStronger),
    gives(2101, Bless, kWarded),
    gives(2103, Bless, kBlurred),
    gives(2201, Spell, kBurning, 50),
    gives(2202, Spell, kConducting, 100, 3),
    gives(2203, Spell, kFrozen, 15, 3),
    {2204, Spell, 2},
    {2205, Spell, kEveryone},
    {.id = 3005, .deed = Strike, .lifeCost = 10},
    gives(3201, Bless, kStronger),
    gives(3202, Bless, kFaster),
    gives(3203, Curse, kExposed),
    gives(3204, Bless, kShielded),
    {4003, Heal, 3},
    {4004, Revive},
    {4005, Heal, kEveryone},
    gives(4101, Cleanse, kImmune),
    {4102, Cleanse},
    gives(4103, Curse, kWeaker),
    gives(4201, Bless, kStronger),
    gives(4202, Bless, kTougher),
    gives(4203, Bless, kKeener),
    gives(4205, Bless, kShielded),
    gives(5001, Curse, kExposed),
    gives(5002, Curse, kWeaker),
    {.id = 5003, .deed = Spell, .drain = 30},
    gives(5004, Curse, kDazed),
    {5005, Spell, kEveryone},
    gives(5101, Seal, kHeld),
    gives(5102, Curse, kSlower),
    gives(5103, Seal, kSilenced),
    gives(5105, Seal, kHeld, 100, 2),
    {5202, Spell, 3},
    {6001, Strike, 1, 2},
    gives(6002, Spell, kBurning, 50, 2),
    {6004, Spell, 3},
    gives(6201, Seal, kHeld),
    gives(6202, Curse, kSlower),
    gives(6204, Bless, kStronger),
    gives(6205, Seal, kSilenced),
    gives(7102, Curse, kExposed),
    gives(7103, Seal, kRabbit),
    gives(7104, Bless, kKeener),
    gives(10102, Strike, kFelled),
    {10202, Strike, 1, 3},
    {10602, Heal, kEveryone},
    gives(11202, Spell, kDoomed),
    {11702, Heal, kEveryone},
    {11902, Strike, 3},
    {12202, Spell, kEveryone},
    {30031, Heal},
    {30171, Spell, kEveryone},
    gives(50005, Bless, kShielded),
    gives(50007, Bless, kStronger),
    {70002, Spell, 3},
    {70004, Spell, kEveryone},
    {80405, Spell, 3},
    {80406, Spell, 3},
    {80407, Spell, 3},
    {80408, Spell, 3},
};
static_assert(Table::isSorted(kSkills));

constexpr int kFirstVariant = 1013, kLastVariant = 1099;      // the last digit names the skill that they vary
constexpr int kEnemySide = 1, kOwnSide = 2, kFallenOnly = 9;  // in a row's `target`
constexpr int kThrownDamage = 500;
constexpr double kNormalStrength = 100, kSpreadStrength = 60;

// Reads the digits that stand directly before the first occurrence of the unit: "恢复500点生命" is cut
// to "恢复500", and what follows the last non-digit is 500. Without the unit the answer is 0.
int64_t numberBefore(std::string_view text, std::string_view unit) {
    if (text.find(unit) == std::string_view::npos) return 0;
    text = text.substr(0, text.find(unit));
    return Value(text.substr(text.find_last_not_of("0123456789") + 1)).toInt64();
}

}  // namespace

// These deeds are meant for the own side. cast() uses this to report a changed target only for
// them.
bool SkillRule::helps() const {
    return deed == Heal || deed == Revive || deed == Bless || deed == Cleanse || deed == Summon;
}

SkillRule ruleOf(int skillId) {
    // Variants share the rule of their basic skill: 1025 becomes 1000 + 5 and burns like 1005. The
    // rule returned then carries the basic id, not the one asked for.
    const int id = skillId >= kFirstVariant && skillId <= kLastVariant ? 1000 + skillId % 10 : skillId;
    if (const SkillRule* rule = Table::find(kSkills, id)) return *rule;
    const SkillRow& row = SkillsConf::getSkillById(id);
    // A skill without a row gets a plain rule from its configuration: aimed at the own side it
    // heals, otherwise `atkAction` decides between spell and strike.
    return {id, row.target.entry(2) == kOwnSide ? Heal : row.atkAction == 1 ? Spell : Strike};
}

bool isNormalAttack(const Skill& skill) { return SkillsConf::getSkillById(skill.id).mtype == 0; }

bool isPeerless(const Skill& skill) { return peerlessCost(skill) > 0; }

// Peerless skills are left out even with the right `mtype`, since they are played before the turns
// and not chosen in them.
bool isCastable(const Skill& skill) { return SkillsConf::getSkillById(skill.id).mtype == 1 && !isPeerless(skill); }

int peerlessCost(const Skill& skill) { return SkillsConf::getSkillById(skill.id).ws; }

// A formula in the configuration goes first and sees the caster's level in whole tens, so level 57
// counts as 5. Next comes the number in the description for the skill's level. If that has none
// either, a skill with several targets gets 60 and any other 100.
double strengthOf(const Skill& skill, const Fighter& caster) {
    const SkillRow& row = SkillsConf::getSkillById(skill.id);
    if (!row.xingWeiSkNum.empty()) {
        return Value(Func::doFormulaString(row.xingWeiSkNum, "roleLv", caster.level / 10)).toNumber();
    }
    const double plain = ruleOf(skill.id).targets > 1 ? kSpreadStrength : kNormalStrength;
    return Func::parseAddtionValue(row.desc, skill.level).value_or(plain);
}

int64_t manaCost(const Skill& skill, const Fighter& caster) {
    const double cost =
        Func::parseAddtionValue(SkillsConf::getSkillById(skill.id).addtionDesc, skill.level).value_or(0);
    // Rounded up after the saving: a cost of 33 with Thrift 20 is 26.4 and takes 27. Thrift from
    // several skills can pass 100, so the share is kept from going below zero.
    return static_cast<int64_t>(std::ceil(cost * std::max(100 - caster.trait(Trait::Thrift), 0) / 100));
}

// A share of the maximum, not of the life left, so it can exceed what the fighter has;
// hindranceTo() checks that before the cast.
int64_t lifeCost(const Skill& skill, const Fighter& caster) {
    return caster.maxLife() * ruleOf(skill.id).lifeCost / 100;
}

// A status without a row is an error in the tables and throws, so no caller has to handle a
// missing rule.
const StatusRule& statusRule(int statusId) {
    if (const StatusRule* rule = Table::find(kStatuses, statusId)) return *rule;
    throw std::invalid_argument(valueToString("status ", statusId, " has no rule"));
}

// If several statuses have the effect, the one that stands first in the list is returned. The
// pointer holds only until the fighter's statuses change.
const Status* statusWith(const Fighter& fighter, Effect effect) {
    for (const Status& status : fighter.statuses) {
        if (statusRule(status.id).effect == effect) return &status;
    }
    return nullptr;
}

double attributeNow(const Fighter& fighter, Attr attr) {
    int percent = 100;
    for (const Status& status : fighter.statuses) {
        const StatusRule& rule = statusRule(status.id);
        // Percentages are summed, not multiplied: a raise of 20 and a lowering of 50 leave 70 per
        // cent. Stacks don't count here.
        if (rule.attr == attr) percent += rule.effect == Raise ? status.amount : -status.amount;
    }
    // These attributes are themselves in tenths of a per cent, so each per cent shifts them by 10
    // points and they may drop below zero. The others keep at least a tenth of their value.
    if (attr >= ZLV) return static_cast<double>(fighter.attributes[attr]) + (percent - 100) * 10;
    return static_cast<double>(fighter.attributes[attr]) * std::max(percent, 10) / 100;
}

int statusBroughtBy(Trait trait) {
    // Every trait other than Venom and Cripple ends up with the stun, so a new trait that brings a
    // status needs its own case.
    return trait == Trait::Venom ? kPoisoned : trait == Trait::Cripple ? kSlower : kStunned;
}

Remedy remedyOf(int itemId) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    if (!item) return {};
    // An item aimed at the enemy does fixed damage, and its description isn't read. For the rest,
    // the amounts of life and mana come from the description text, so rewording it changes what
    // the item does.
    if (item->target.entry(2) == kEnemySide) return {.damage = kThrownDamage};
    return {numberBefore(item->desc, "点生命"), numberBefore(item->desc, "点技能值"),
            item->target.entry(5) == kFallenOnly};
}

}  // namespace vuro::server::battle
