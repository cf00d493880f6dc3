#include "features/battle/commands/CommandState.h"

#include <algorithm>

#include "base/Find.h"
#include "config/combat/SkillsConf.h"
#include "core/constants/Objects.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro::TCombatUI {

namespace {

constexpr int kNormalAttackType = 0, kCastableType = 1;

std::vector<SlotSkill> skillsOfType(int kind, int mtype) {
    const CommandSlot* slot = slotOf(kind);
    std::vector<SlotSkill> skills = slot ? slot->value : std::vector<SlotSkill>();
    std::erase_if(skills,
                  [mtype](const SlotSkill& skill) { return SkillsConf::getSkillById(skill.id).mtype != mtype; });
    return skills;
}

const SlotSkill* findSkill(int kind, int64_t skillId) {
    const CommandSlot* slot = slotOf(kind);
    return slot ? findEntry(slot->value, skillId, &SlotSkill::id) : nullptr;
}

TFighter* findFighter(int side, int TFighter::*field, int value) {
    for (TFighter* fighter : TFighter::all()) {
        if (fighter->nDir == side && fighter->*field == value) return fighter;
    }
    return nullptr;
}

}  // namespace

CommandState& commands() {
    static CommandState state;
    return state;
}

CommandEvents& commandEvents() {
    static CommandEvents events;
    return events;
}

void show(PanelContent content) {
    commands().content = content;
    commandEvents().contentChanged();
}

const CommandSlot* slotOf(int kind) { return findValue(commands().OpenSlot, kind); }

bool allows(int kind, int code) {
    const int bits = code == E_CALLUP ? E_FCMD_CALLUP | E_FCMD_CALLUPBABY : 1 << code;
    const CommandSlot* slot = slotOf(kind);
    return slot && (slot->cmdlist & bits) != 0;
}

std::vector<SlotSkill> castableSkills(int kind) { return skillsOfType(kind, kCastableType); }

int64_t normalAttackOf(int kind) {
    const std::vector<SlotSkill> attacks = skillsOfType(kind, kNormalAttackType);
    return attacks.empty() ? kNormalAttackSkill : attacks.back().id;
}

int64_t getSkillFirst(int kind) {
    const CommandSlot* slot = slotOf(kind);
    return slot && !slot->value.empty() ? slot->value.front().id : 0;
}

bool CheckHasSkill(int kind, int64_t skillId) { return findSkill(kind, skillId) != nullptr; }

bool CheckPetHasSkill() { return !castableSkills(OBJECT_SUMMONER).empty(); }

int GetCDBySkillId(int kind, int64_t skillId) {
    const SlotSkill* skill = findSkill(kind, skillId);
    return skill ? skill->cd : 0;
}

std::optional<int> GetLevelBySkillId(int kind, int64_t skillId) {
    const SlotSkill* skill = findSkill(kind, skillId);
    return skill ? skill->level : std::nullopt;
}

std::optional<int> indexOf(int kind) { return kind == OBJECT_HUMAN ? combat().MeIndex : combat().PetIndex; }

const TFighter* fighterOf(int kind) {
    const auto index = indexOf(kind);
    return index ? TFighter::Get(*index) : nullptr;
}

bool takesCommands() { return !combat().begin.View() && !combat().videoPlay; }

bool isRestrictedFight() {
    return combat().bMarry || combat().m_iSpecialCombatType == 2 || combat().m_iSpecialCombatType == 3;
}

int changeZhanPos(int slot) {
    constexpr int kSlots[] = {14, 11, 8, 7, 9, 13, 15, 10, 4, 2, 6, 12, 3, 1, 5};
    const int* found = std::ranges::find(kSlots, slot);
    return found == std::end(kSlots) ? 0 : static_cast<int>(found - kSlots) + 1;
}

TFighter* GetActorByIndex(int side, int slot) { return findFighter(side, &TFighter::index, slot); }

TFighter* GetActorByInitIndex(int side, int initialSlot) {
    return findFighter(side, &TFighter::initPosIndex, initialSlot);
}

}  // namespace vuro::TCombatUI
