#include "features/battle/commands/CommandFlow.h"

#include <algorithm>

#include "base/Log.h"
#include "config/combat/PetsConf.h"
#include "engine/Tap.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/FightCommand.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/commands/Targets.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fighter/TFighter.h"
#include "model/baby/BabyData.h"
#include "model/pets/PetInfoData.h"
#include "ui/notice/Tell.h"
#include "world/player/ObjectManager.h"

namespace vuro::TCombatUI {

namespace {

constexpr int kRole = OBJECT_HUMAN, kPet = OBJECT_SUMMONER;
constexpr int64_t kNone = FightCommand::kNone;

PendingCommand& choice() { return combat().choice; }

void SetSelTips(std::string_view text) { commandEvents().SetSelTips(text); }

void moveOnFrom(int kind) {
    const bool petFollows = kind == kRole && slotOf(kPet);
    petFollows ? SetPetBtn() : SetSelBtn();
}

void give(int kind, FightCommand command) {
    command.fighter_index = indexOf(kind);
    if (kind == kRole && command.cmd_code == E_USEITEM) commands().itemOfRole = command.p3.value_or(0);
    command.send();
    moveOnFrom(kind);
}

// True when the target was taken at once.
bool markTargets(int kind, const std::optional<TargetRule>& rule, std::string_view noticeWhenAutomatic, bool silent) {
    const int actor = indexOf(kind).value_or(0);
    const bool automatic = rule && rule->isAutomatic();
    SetTargetFlag(rule && !automatic ? GetTargetByIndex(actor, *rule) : std::vector<int>(), silent);
    const auto target = automatic && !silent ? rule->automaticTarget(actor) : std::nullopt;
    if (!target) return false;
    SelectPlayer(*target);
    tell(noticeWhenAutomatic);
    return true;
}

bool GetTargetBySkillId(int kind, int64_t skillId, bool silent = false) {
    return markTargets(kind, TargetRule::ofSkill(skillId), "该技能自动选择目标", silent);
}

void GetTargetByItemId(int kind, int64_t itemId) {
    markTargets(kind, TargetRule::ofItem(itemId), "该道具自动选择目标", false);
}

void askForTarget(int kind, std::string_view prompt) {
    show(kind == kRole ? PanelContent::RoleCancel : PanelContent::PetCancel);
    SetSelTips(prompt);
}

void SetAttack(int kind, bool silent) {
    const int64_t skillId = normalAttackOf(kind);
    choice().aim({kind == kRole ? kRoleAttack : kPetAttack, skillId});
    if (!silent) askForTarget(kind, "选择【普通攻击】目标");
    GetTargetBySkillId(kind, skillId, silent);
}

void showButtons(int kind) {
    show(kind == kRole ? PanelContent::RoleButtons : PanelContent::PetButtons);
    SetAttack(kind, true);
    fightTeacher->CheckCmdBtn(kind);
}

void SetSkillList(int kind) {
    choice().choose(kind == kRole ? kRoleSkill : kPetSkill);
    commandEvents().skillWanted({castableSkills(kind), kind});
}

void startCatch() {
    choice().aim({kCatch});
    askForTarget(kRole, "选择【捕捉】目标");
    GetCatchTarget();
}

void startCommand(int kind, int code) {
    const bool aims = code == E_ATTACK || code == E_CATCH;
    if (!aims && code != E_SPELL && kind == kRole) fightTeacher->ClearCmdGuide();
    switch (code) {
        case E_ATTACK:
        case E_CATCH:
            code == E_ATTACK ? SetAttack(kind, false) : startCatch();
            return fightTeacher->SetGuideFight(kind, false);
        case E_SPELL: return SetSkillList(kind);
        case E_CALLUP: return commandEvents().petWanted();
        case E_USEITEM: choice().choose(kind == kRole ? kRoleItem : kPetItem); return commandEvents().itemWanted();
        case E_AUTO:
            requestAuto(kind, true);
            stopAiming();
            return show(PanelContent::Nothing);
        default: return give(kind, {.cmd_code = code});
    }
}

std::string_view refusalOf(int kind, int code) {
    if (allows(kind, code)) return "没有可选技能";
    if (code == E_CATCH) return "没有可以捕捉的对手";
    const bool missesBaby = code == E_CALLUP && BabyData::GetData().fights && !commands().hasOfferedBaby;
    return missesBaby ? "场边无人可召唤（阵营战、竞技场只按阵容出战，宝贝不上场）" : "无法使用该操作";
}

bool acceptsPress(int kind, int code) {
    ResetFightJiHuo();
    cclogex("command button ", code, " of kind ", kind);
    if (!isUsable(kind, code)) tell(refusalOf(kind, code));
    return isUsable(kind, code);
}

void cancel(void (*showAgain)()) {
    lastTapCountsOnce = true;  // a command's button comes back in its place
    ResetFightJiHuo();
    stopAiming();
    showAgain();
    SetSelTips("");
}

void useLastSkill(int kind) {
    const auto skillId = RememberedSkills::lastOf(kind);
    if (!skillId || refuseWhileCooling(GetCDBySkillId(kind, *skillId))) return;
    if (kind == kRole && !fightTeacher->takesButton(FightTeacher::kLastSkillButton)) return;
    choice().choose(kind == kRole ? kRoleSkill : kPetSkill);
    SetSelectSkill(kind, *skillId);
}

void aimSkill(int kind, int64_t skillId) {
    choice().aim({choice()->listType, skillId});
    askForTarget(kind, "选择技能目标");
    const bool taken = GetTargetBySkillId(kind, skillId);
    fightTeacher->SetGuideFight(kind, taken);
}

std::optional<FightCommand> commandOn(int target) {
    const PendingCommand& pending = choice();
    switch (pending->listType) {
        case kRoleSkill:
        case kPetSkill: return FightCommand{{}, E_SPELL, pending->SkillId, target, kNone};
        case kRoleAttack:
        case kPetAttack: return FightCommand{{}, E_ATTACK, target, kNone, kNone};
        case kCatch: return FightCommand{{}, E_CATCH, target, kNone, kNone};
        case kRoleItem:
        case kPetItem: return FightCommand{{}, E_USEITEM, target, pending->ItemId, pending->ItemOid};
        default: return std::nullopt;
    }
}

}  // namespace

void SetOpenSlot(const CommandSlots& slots) {
    CommandState& state = commands();
    commandEvents().slotsOpened();
    state.OpenSlot.clear();
    state.itemOfRole = 0;
    for (const CommandSlot& slot : slots) state.OpenSlot[slot.type] = slot;
    state.mBabyFight = allows(kRole, E_CALLUPBABY);
    state.hasOfferedBaby |= state.mBabyFight;
    if (state.autoFight) return;
    SetPlayerBtn();
    const TFighter* self = fighterOf(kRole);
    if (takesCommands() && self && !self->life.isAlive() && !slotOf(kRole)->read)
        tell("你已倒下，点防御把这一回合交给同伴");
}

void SetCalledPet(const std::vector<int64_t>& petOids) { commands().calledPet = {petOids.begin(), petOids.end()}; }

void endCommands() {
    using enum PanelContent;
    const PanelContent content = commands().content;
    const bool asks = content == RoleButtons || content == PetButtons || content == RoleCancel || content == PetCancel;
    if (asks && combat().isLive()) SetSelBtn();
}

void SetPlayerBtn() {
    const CommandSlot* slot = slotOf(kRole);
    if (!takesCommands()) return;
    if (!slot) return cclog("SetPlayerBtn: the round has no slot for the role");
    slot->read ? moveOnFrom(kRole) : showButtons(kRole);
}

void SetPetBtn() {
    const CommandSlot* slot = slotOf(kPet);
    slot && slot->read ? SetSelBtn() : showButtons(kPet);
}

void SetSelBtn() {
    if (!takesCommands()) return;
    stopAiming();
    show(PanelContent::Waiting);
}

ButtonSet buttonsOf(int kind) {
    const bool isRole = kind == kRole;
    const int special = combat().m_iSpecialCombatType;
    if (isRole && combat().bMarry) return {{E_AUTO}, {E_SPELL}, false};
    if (special == 2) return {{E_AUTO, E_DEFENCE}, {E_SPELL}, !isRole};
    if (special == 3) return {{E_AUTO, E_DEFENCE, E_ESCAPE}, {E_SPELL}, !isRole};
    if (isRole) return {{E_AUTO, E_DEFENCE, E_CALLUP, E_CATCH, E_ESCAPE}, {E_USEITEM, E_ATTACK, E_SPELL}};
    return {{E_AUTO, E_DEFENCE, E_ESCAPE}, {E_USEITEM, E_ATTACK, E_SPELL}};
}

bool isUsable(int kind, int code) {
    return allows(kind, code) && (kind == kRole || code != E_SPELL || CheckPetHasSkill());
}

void PlayerBtnChick(int code) {
    if (acceptsPress(kRole, code) && fightTeacher->takesButton(code)) startCommand(kRole, code);
}

void PetBtnChick(int code) {
    if (acceptsPress(kPet, code)) startCommand(kPet, code);
}

void PlayerCacelBtnChick() { cancel(SetPlayerBtn); }

void PetCacelBtnChick() { cancel(SetPetBtn); }

void LastPlayerSkBtnChick() {
    ResetFightJiHuo();
    useLastSkill(kRole);
}

void LastPetSkBtnChick() {
    ResetFightJiHuo();
    SetSelTips("");
    useLastSkill(kPet);
}

std::vector<CallablePet> GetMyPetList() {
    std::vector<CallablePet> pets;
    for (const PetRecord* pet : PetInfoData::getInstance().beasts()) {
        if (PetsConf::getPetsDataByPetId(pet->id) && !commands().calledPet.contains(pet->oid))
            pets.push_back({pet->id, pet->oid, pet->level.value_or(1), pet->shownName()});
    }
    std::ranges::stable_sort(pets, std::greater(), &CallablePet::level);
    return pets;
}

bool refuseWhileCooling(int rounds) {
    if (rounds > 0) tell(valueToString("冷却", rounds, "回合，无法使用"));
    return rounds > 0;
}

void SetSelectSkill(int kind, int64_t skillId) {
    cclogex("SetSelectSkill=====", kind, " id:", skillId);
    const int mode = choice()->listType;
    if (mode == kRoleSkill || mode == kPetSkill) aimSkill(choice().kind(), skillId);
    if (mode == kRoleAuto || mode == kPetAuto) requestAutoAction(choice().kind(), skillId);
}

void SetSelectItem(int64_t itemId, int64_t itemOid) {
    const int mode = choice()->listType;
    if (mode != kRoleItem && mode != kPetItem) return;
    choice().aim({.listType = mode, .ItemId = itemId, .ItemOid = itemOid});
    askForTarget(choice().kind(), "选择道具目标");
    GetTargetByItemId(choice().kind(), itemId);
}

void SetSelectPet(int64_t oid) { give(kRole, {.cmd_code = E_CALLUP, .p1 = oid}); }

void SetSelectBaby() { give(kRole, {.cmd_code = E_CALLUPBABY}); }

void SelectPlayer(int target) {
    const auto command = commandOn(target);
    if (!command) return;
    SetSelTips("");
    ResetTargetFlag();
    give(choice().kind(), *command);
}

void ResetFightJiHuo() {
    combat().selStarFight = false;
    commandEvents().helperModeLeft();
}

}  // namespace vuro::TCombatUI
