#pragma once

#include <variant>

#include "features/battle/records/BattleMessages.h"
#include "features/battle/records/DamageRecord.h"

namespace vuro {

enum class AttackCommand { Ordinary = 0, NamedSkill = 1, Peerless = 3, Counter = 100, Pursuit = 102, Pounce = 103 };

inline constexpr int64_t kNormalAttackSkill = 100;

struct AttackRecord {
    AttackCommand cmd = AttackCommand::Ordinary;
    int64_t skillId = 0;
    int skp = 0;  // 0: all targets together, else one after another
    int attacker = 0, target = 0;
    std::vector<int> furtherTargets, followers;
    std::optional<int64_t> hpCost, spCost;
    int64_t itemId = 0;
    double t = 0;  // seconds before the attacker acts
};

// The kinds of things that a step of a fight holds.
namespace result {

struct Attack {
    AttackRecord atk;
    HurtList hurt;
};
struct CallUp {
    std::optional<int> oldpetid;
    std::vector<int> newpetid;
};
struct StatusDamage {
    HurtList hurt;
};
// The status's effect plays on fighter `id`, then the changes show.
struct StatusEffectDamage {
    int id = 0;
    int64_t status_id = 0;
    HurtList hurt;
};
struct PlainDamage {
    std::vector<std::variant<HurtEntry, StatusEffectDamage>> hurt;
};
struct Escape {
    std::optional<int> id, succ;
};
struct Talk {
    int id = 0;
    std::string msg;
};
struct ItemFailure {
    int code = 0, id = 0;
};
struct Notice {
    int code = 0, id = 0;
};
struct Catch {
    int id = 0, target_id = 0, code = 0;
};

// The rest is made by the client, so that it happens in its turn.
struct RoundBegin {};
struct RoundEnd {
    std::optional<int64_t> DrawdoneID;
};
struct StatusEnd {
    std::optional<int64_t> DrawdoneID;
};
struct BeginBout {
    int bout = 0;
};
struct OpenSlot {
    CommandSlots slots;
};
struct WaitTime {
    int t = 0;
    int64_t ts = 0;  // the wall clock's second at its arrival
    std::optional<std::vector<int64_t>> autoTeams;
};
struct EndFight {};

}  // namespace result

using FightResultItem =
    std::variant<result::Attack, result::CallUp, result::StatusDamage, result::PlainDamage, result::StatusEffectDamage,
                 result::Escape, result::Talk, result::ItemFailure, result::Notice, result::Catch, result::RoundBegin,
                 result::RoundEnd, result::StatusEnd, result::BeginBout, result::OpenSlot, result::WaitTime,
                 result::EndFight>;
using FightStep = std::vector<FightResultItem>;  // its items play together

struct RoundResult {
    std::optional<int> pindex;
    std::optional<int64_t> DrawdoneID;
    std::vector<FightStep> steps;
};

struct StatusResult {
    std::optional<int> pindex;
    std::optional<int64_t> DrawdoneID;
    std::optional<result::PlainDamage> hurt;
};

RoundResult readRoundResult(const Value& message);  // items of no known kind are left out
StatusResult readStatusResult(const Value& message);

}  // namespace vuro
