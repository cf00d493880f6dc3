#pragma once

#include "server/features/battle/rules/Fighter.h"

// What skills, statuses and items do. Strengths and costs are the numbers that the descriptions show.
namespace vuro::server::battle {

inline constexpr int kEveryone = 16;
inline constexpr int kUseItem = 400;

enum class Deed {
    Strike,  // the strength is per cent of a normal attack
    Spell,   // points of damage
    Heal,    // points of life
    Revive,  // per cent of the life
    Bless,   // the status's amount
    Curse,   // the status's amount
    Seal,    // the chance
    Cleanse,
    Dispel,
    Summon,
    Swap,
};

struct SkillRule {
    int id;
    Deed deed;
    int targets = 1, hits = 1;
    int status = 0;
    int chance = 100;  // that a blow brings the status
    int lifeCost = 0;  // per cent of the most
    int drain = 0;     // per cent of the damage

    bool helps() const;
};

// A skill without a rule of its own strikes, casts or heals one fighter, as its row stages it.
SkillRule ruleOf(int skillId);

bool isNormalAttack(const Skill& skill);
bool isPeerless(const Skill& skill);
bool isCastable(const Skill& skill);  // by a command
double strengthOf(const Skill& skill, const Fighter& caster);
int64_t manaCost(const Skill& skill, const Fighter& caster);
int64_t lifeCost(const Skill& skill, const Fighter& caster);
int peerlessCost(const Skill& skill);

enum class Effect {
    Raise,
    Lower,  // an attribute
    Shield,
    Evade,
    Double,  // evades too
    Guarded,
    Ward,
    Immunity,
    Mend,
    Meditate,
    Poison,
    Burn,
    Conduct,
    Hold,
    Silence,
};

struct StatusRule {
    int id;
    Effect effect;
    int rounds = 3;
    int amount = 0;  // where the skill's strength is something else
    Attr attr = Attr::Count;

    bool isSeal() const { return effect == Effect::Hold || effect == Effect::Silence; }
    bool harms() const { return effect == Effect::Lower || effect >= Effect::Poison; }
    int mostStacks() const { return effect == Effect::Poison ? 3 : 1; }
};

const StatusRule& statusRule(int statusId);  // throws for an unknown one
const Status* statusWith(const Fighter& fighter, Effect effect);
double attributeNow(const Fighter& fighter, Attr attr);  // with its statuses

// What a passive skill gives for the whole fight, besides attributes and traits.
struct Aura {
    int skill, status, amount;
    bool forAll;
};

// A passive skill that raises an attribute does so outside fights too, by a share of the plain one.
void addPassiveBonus(const Skill& skill, const Attributes& plain, Attributes& bonuses);
std::map<Trait, int> traitsOf(const Fighter& fighter);
std::vector<Aura> aurasOf(const Fighter& fighter);
int skillBehind(const Fighter& fighter, Trait trait);  // 0: none
int statusBroughtBy(Trait trait);

struct Remedy {
    int64_t life = 0, mana = 0;
    bool revives = false;
    int64_t damage = 0;
};

Remedy remedyOf(int itemId);

}  // namespace vuro::server::battle
