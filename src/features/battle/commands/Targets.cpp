#include "features/battle/commands/Targets.h"

#include <algorithm>
#include <array>

#include "config/combat/MonsterEntryConf.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "core/state/RoleFlags.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fighter/TFighter.h"
#include "world/player/ObjectManager.h"

namespace vuro::TCombatUI {

namespace {

enum Side { kOtherSideOnly = 1, kOwnSideOnly };
enum Range { kFrontLine = 1, kRearLine, kUncoveredFromBehind, kUncoveredFromTheFront };
enum Kind {
    kRoles = 1,
    kPets,
    kHelpers,
    kOthers,
    kSelf,
    kOwnPet,
    kOwnRole,
    kFallen = 9,
    kOneMonster,
    kOnlyPets,
    kOthersButPets = 14,
    kSpouse,
    kOwnCharacter,
};

constexpr int kCandidateMarker = 2, kFirstCatchableBody = 1000100;

// From the line that faces the other side.
constexpr SmallList<int, 7> kLines[] = {{14, 11, 8, 7, 9, 13, 15}, {10, 4, 2, 6, 12}, {3, 1, 5}, {16}};

// For each place from 1: the next one in either direction, or 0.
constexpr std::array<int, 2> kNeighbours[] = {{16, 2}, {1, 7},  {0, 4},  {3, 8},  {0, 6},  {5, 9}, {2, 0}, {1, 0},
                                              {6, 0},  {0, 11}, {10, 0}, {0, 13}, {12, 0}, {0, 0}, {0, 0}, {1, 0}};

bool isOfKind(const TFighter& fighter, int actor, const TargetRule& rule) {
    const auto is = [&](int type) { return fighter.objectType == type; };
    const auto isCharacter = [&](int64_t charid) { return charid > 0 && fighter.charid == charid; };
    switch (rule.kind) {
        case kRoles: return is(g_FIGHTEROBJECT_HUMAN) || is(g_FIGHTEROBJECT_MONSTER);
        case kPets: return is(g_FIGHTEROBJECT_PET) || is(g_FIGHTEROBJECT_MONSTER);
        case kHelpers: return is(g_FIGHTEROBJECT_HELPER) || is(g_FIGHTEROBJECT_MONSTER);
        case kOthers: return fighter.sevindex != actor;
        case kOneMonster: return is(g_FIGHTEROBJECT_MONSTER) && fighter.monsterid == rule.life;
        case kOnlyPets: return is(g_FIGHTEROBJECT_PET);
        case kOthersButPets: return !is(g_FIGHTEROBJECT_PET) && fighter.sevindex != actor;
        case kSpouse: return isCharacter(roleFlags().g_MateId);
        case kOwnCharacter: return isCharacter(ObjectManager::myCharid());
        default: return true;
    }
}

bool hasFittingLife(const FighterLife& life, const TargetRule& rule) {
    if (life.deaddelete) return false;
    if (rule.kind == kFallen) return life.deadcheck;
    return rule.ignoreDeath || rule.life > 0 || (rule.life == 0 && !life.deadcheck);
}

bool qualifies(const TFighter& fighter, int actor, const TargetRule& rule) {
    if (rule.side == (fighter.isOnOtherSide() ? kOwnSideOnly : kOtherSideOnly)) return false;
    return fighter.loc >= 1 && fighter.loc <= std::ssize(kNeighbours) && isOfKind(fighter, actor, rule) &&
           hasFittingLife(fighter.life, rule);
}

int lineOf(const TFighter* fighter) {
    return static_cast<int>(
        std::ranges::find_if(kLines, [&](const auto& line) { return line.contains(fighter->loc); }) - kLines);
}

bool isCovered(const TFighter& fighter, const std::vector<TFighter*>& others, size_t direction) {
    std::set<int> visited = {0, fighter.loc};
    for (int place = fighter.loc; visited.insert(place = kNeighbours[place - 1][direction]).second;) {
        const auto standsThere = [&](const TFighter* other) {
            return other->nDir == fighter.nDir && other->loc == place;
        };
        if (std::ranges::any_of(others, standsThere)) return true;
    }
    return false;
}

bool isInRange(const TFighter* fighter, const std::vector<TFighter*>& qualifying, int range) {
    switch (range) {
        case kFrontLine: return lineOf(fighter) == lineOf(std::ranges::min(qualifying, {}, lineOf));
        case kRearLine: return lineOf(fighter) == lineOf(std::ranges::max(qualifying, {}, lineOf));
        case kUncoveredFromBehind: return !isCovered(*fighter, qualifying, 0);
        case kUncoveredFromTheFront: return !isCovered(*fighter, qualifying, 1);
        default: return true;
    }
}

std::optional<TargetRule> readRule(const SmallList<int, 6>& target, int ignoredie) {
    if (target.empty()) return std::nullopt;
    const int life = target.size() >= 6 ? target.entry(6) : ignoredie;
    return TargetRule{target.entry(2), target.entry(3), target.entry(5), life, ignoredie == 1};
}

bool isPrey(const TFighter& fighter) {
    if (fighter.body.nObjectType != g_OBJECT_MONSTER || fighter.body.nType < kFirstCatchableBody) return false;
    const MonsterRow* row = MonsterEntryConf::getDataById(static_cast<int>(fighter.monsterid));
    return row && MonsterEntryConf::petWhenCaught(*row) != 0;
}

}  // namespace

std::optional<TargetRule> TargetRule::ofSkill(int64_t skillId) {
    const SkillRow& row = SkillsConf::getSkillById(skillId);
    return readRule(row.target, row.ignoredie);
}

std::optional<TargetRule> TargetRule::ofItem(int64_t itemId) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
    return row ? readRule(row->target, row->target.entry(5) == kOthersButPets ? 1 : 0) : std::nullopt;
}

bool TargetRule::isAutomatic() const { return kind == kSelf || kind == kOwnPet || kind == kOwnRole; }

std::optional<int> TargetRule::automaticTarget(int actor) const {
    return kind == kSelf ? actor : kind == kOwnPet ? combat().PetIndex : combat().MeIndex;
}

std::vector<int> GetTargetByIndex(int actor, const TargetRule& rule) {
    std::vector<TFighter*> qualifying = TFighter::all();
    std::erase_if(qualifying, [&](const TFighter* fighter) { return !qualifies(*fighter, actor, rule); });
    std::vector<int> targets;
    for (const TFighter* fighter : qualifying) {
        if (isInRange(fighter, qualifying, rule.range)) targets.push_back(fighter->sevindex);
    }
    return targets;
}

void GetCatchTarget() {
    std::vector<int> targets;
    for (const TFighter* fighter : TFighter::all()) {
        if (fighter->isOnOtherSide() && isPrey(*fighter)) targets.push_back(fighter->sevindex);
    }
    SetTargetFlag(targets);
}

void SetTargetFlag(const std::vector<int>& targets, bool silent) {
    PendingCommand& choice = combat().choice;
    choice.mark({targets.begin(), targets.end()});
    for (TFighter* fighter : TFighter::all()) {
        const bool marked = !silent && choice.canAimAt(fighter->sevindex);
        fighter->marks.setTarget(marked ? std::optional(kCandidateMarker) : std::nullopt);
    }
}

void ResetTargetFlag() { SetTargetFlag({}); }

void stopAiming() {
    fightTeacher->DeleteFightGuide();
    combat().choice.stopAiming();
    ResetTargetFlag();
}

}  // namespace vuro::TCombatUI
