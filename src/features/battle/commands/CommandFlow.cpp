#include "features/battle/commands/CommandFlow.h"

#include <algorithm>

#include "base/Log.h"
#include "config/combat/PetsConf.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/FightCommand.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/commands/Targets.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/LessonEvents.h"
#include "model/pets/PetInfoData.h"
#include "ui/notice/Tell.h"
#include "world/player/ObjectManager.h"

namespace vuro::TCombatUI {

namespace {

constexpr int kRole = OBJECT_HUMAN, kPet = OBJECT_SUMMONER;
constexpr int64_t kNone = FightCommand::kNone;
constexpr int kLastSkillButton = -1;  // among the command codes, for the teaching fights

TargetChoice& choice() { return combat().choice; }

void SetSelTips(std::string_view text) { commandEvents().SetSelTips(text); }

void stopAiming() {
    choice().SelectIndex = false;
    ResetTargetFlag();
}

void moveOnFrom(int kind) { kind == kRole&& slotOf(kPet) ? SetPetBtn() : SetSelBtn(); }

void give(int kind, FightCommand command) {
    command.fighter_index = indexOf(kind);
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

void arm(int mode, std::optional<int64_t> skillId, std::optional<int64_t> itemId = {}) {
    choice() = {.SelectIndex = true, .listType = mode, .SkillId = skillId, .ItemId = itemId};
}

void askForTarget(int kind, std::string_view prompt) {
    show(kind == kRole ? PanelContent::RoleCancel : PanelContent::PetCancel);
    SetSelTips(prompt);
}

void SetAttack(int kind, bool silent) {
    const int64_t skillId = normalAttackOf(kind);
    arm(kind == kRole ? kRoleAttack : kPetAttack, skillId);
    if (!silent) askForTarget(kind, "选择【普通攻击】目标");
    GetTargetBySkillId(kind, skillId, silent);
}

void showButtons(int kind) {
    show(kind == kRole ? PanelContent::RoleButtons : PanelContent::PetButtons);
    SetAttack(kind, true);
    lessons().Guide.CheckCmdBtn(kind);
}

void SetSkillList(int kind) {
    choice().listType = kind == kRole ? kRoleSkill : kPetSkill;
    commandEvents().skillWanted({castableSkills(kind), kind});
}

void pointAtTarget(int kind) { lessons().Guide.SetGuideFight(kind, false); }

void startCatch() {
    arm(kCatch, std::nullopt);
    askForTarget(kRole, "选择【捕捉】目标");
    GetCatchTarget();
}

void startCommand(int kind, int code) {
    if (code == E_ATTACK || code == E_CATCH) {
        pointAtTarget(kind);
    } else if (code != E_SPELL && kind == kRole) {
        lessons().Guide.ClearCmdGuide();
    }
    switch (code) {
        case E_ATTACK: return SetAttack(kind, false);
        case E_CATCH: return startCatch();
        case E_SPELL: return SetSkillList(kind);
        case E_CALLUP: return commandEvents().petWanted();
        case E_USEITEM: choice().listType = kind == kRole ? kRoleItem : kPetItem; return commandEvents().itemWanted();
        case E_AUTO:
            requestAuto(kind, true);
            stopAiming();
            return show(PanelContent::Nothing);
        default: return give(kind, {.cmd_code = code});
    }
}

// A teaching fight takes one button in each round, and names it for every other.
bool isScriptedStep(int button) {
    const int round = combat().bout, body = ObjectManager::myOldBody();
    std::pair<int, std::string_view> step = {round == 1 ? E_SPELL : E_IDLE, "选择技能"};
    if (round == 2) step = {kLastSkillButton, "选择最近使用的技能"};
    if (round == 2 && (body == 13 || body == 14)) step = {E_ATTACK, "请选择普通攻击"};
    if (round == 3) step = {E_AUTO, "选择自动"};
    if (button != step.first) tell(step.second);
    return button == step.first;
}

void startScriptedCommand(int code) {
    if (!isScriptedStep(code)) return;
    if (code != E_AUTO) startCommand(kRole, code);
    if (code == E_ATTACK) lessons().ShowCombat.SetGuideFight();
    if (code != E_AUTO) return;
    lessons().ShowCombat.SelectPlayer();
    lessons().ShowCombat.DeleteFightGuide();
    SetAutoFight({.on = true, .skillId = getSkillFirst(kRole)});
}

bool acceptsPress(int kind, int code) {
    ResetFightJiHuo();
    cclogex("command button ", code, " of kind ", kind);
    if (!isUsable(kind, code)) tell(allows(kind, code) ? "没有可选技能" : "无法使用该操作");
    return isUsable(kind, code);
}

void cancel(void (*showAgain)()) {
    ResetFightJiHuo();
    lessons().Guide.DeleteFightGuide();
    stopAiming();
    showAgain();
    SetSelTips("");
}

void useLastSkill(int kind) {
    const auto skillId = RememberedSkills::lastOf(kind);
    if (!skillId || refuseWhileCooling(GetCDBySkillId(kind, *skillId))) return;
    if (kind == kRole && combat().test && !isScriptedStep(kLastSkillButton)) return;
    choice().listType = kind == kRole ? kRoleSkill : kPetSkill;
    SetSelectSkill(kind, *skillId);
}

void aimSkill(int kind, int64_t skillId) {
    arm(choice().listType, skillId);
    askForTarget(kind, "选择技能目标");
    const bool taken = GetTargetBySkillId(kind, skillId);
    if (kind == kRole && combat().test) lessons().ShowCombat.SetGuideFight();
    lessons().Guide.SetGuideFight(kind, taken);
}

std::optional<FightCommand> commandOn(int target) {
    const TargetChoice& pending = choice();
    switch (pending.listType) {
        case kRoleSkill:
        case kPetSkill: return FightCommand{{}, E_SPELL, pending.SkillId, target, kNone};
        case kRoleAttack:
        case kPetAttack: return FightCommand{{}, E_ATTACK, target, kNone, kNone};
        case kCatch: return FightCommand{{}, E_CATCH, target, kNone, kNone};
        case kRoleItem:
        case kPetItem: return FightCommand{{}, E_USEITEM, target, pending.ItemId, commands().ItemOid};
        default: return std::nullopt;
    }
}

int actingKind() {
    const int mode = choice().listType;
    return mode == kPetSkill || mode == kPetAuto || mode == kPetAttack || mode == kPetItem ? kPet : kRole;
}

}  // namespace

void SetOpenSlot(const CommandSlots& slots) {
    CommandState& state = commands();
    commandEvents().slotsOpened();
    state.OpenSlot.clear();
    for (const CommandSlot& slot : slots) state.OpenSlot[slot.type] = slot;
    state.mBabyFight = allows(kRole, E_CALLUPBABY);
    if (!state.autoFight) SetPlayerBtn();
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
    if (acceptsPress(kRole, code)) combat().test ? startScriptedCommand(code) : startCommand(kRole, code);
}

void PetBtnChick(int code) {
    if (acceptsPress(kPet, code)) startCommand(kPet, code);
}

void PlayerCacelBtnChick() {
    cancel(SetPlayerBtn);
    if (!combat().test) return;
    lessons().ShowCombat.SetSkillGuide();
    lessons().ShowCombat.DeleteFightGuide();
}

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
    const int mode = choice().listType;
    if (mode == kRoleSkill || mode == kPetSkill) aimSkill(actingKind(), skillId);
    if (mode == kRoleAuto || mode == kPetAuto) requestAutoAction(actingKind(), skillId);
}

void SetSelectItem(int64_t itemId, int64_t itemOid) {
    const int mode = choice().listType;
    if (mode != kRoleItem && mode != kPetItem) return;
    arm(mode, std::nullopt, itemId);
    commands().ItemOid = itemOid;
    askForTarget(actingKind(), "选择道具目标");
    GetTargetByItemId(actingKind(), itemId);
}

void SetSelectPet(int64_t oid) { give(kRole, {.cmd_code = E_CALLUP, .p1 = oid}); }

void SetSelectBaby() { give(kRole, {.cmd_code = E_CALLUPBABY}); }

void returnToAttack() {
    int& mode = choice().listType;
    if (mode == kRoleSkill || mode == kRoleItem) mode = kRoleAttack;
    if (mode == kPetSkill || mode == kPetItem) mode = kPetAttack;
}

void SelectPlayer(int target) {
    const auto command = commandOn(target);
    if (!command) return;
    SetSelTips("");
    ResetTargetFlag();
    give(actingKind(), *command);
}

void ResetFightJiHuo() {
    combat().selStarFight = false;
    commandEvents().helperModeLeft();
}

}  // namespace vuro::TCombatUI
