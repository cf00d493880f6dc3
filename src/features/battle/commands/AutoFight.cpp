#include "features/battle/commands/AutoFight.h"

#include <utility>

#include "core/constants/Functions.h"
#include "core/constants/Objects.h"
#include "core/state/RoleFlags.h"
#include "features/battle/commands/CommandFlow.h"
#include "features/battle/commands/FightCommand.h"
#include "features/battle/commands/Targets.h"
#include "features/battle/fight/CombatState.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/gates/OpenFunctions.h"
#include "ui/notice/Tell.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"

namespace vuro::TCombatUI {

namespace {

constexpr int kFightWithoutSetUp = 100;

void switchToManual(bool wasAuto) {
    if (combat().MeReadyOK) {
        SetSelBtn();
        return tell("下回合切换为手动");
    }
    if (wasAuto) {
        tell("已切换为手动战斗");
        SetSelBtn();
    }
    if (combat().bout > 0) SetPlayerBtn();
}

void SetAutoSkillList(int kind, std::optional<int64_t> current) {
    const bool isRole = kind == OBJECT_HUMAN;
    combat().choice.choose(isRole ? kRoleAuto : kPetAuto);
    SkillRequest request{castableSkills(kind), kind, current, isRole ? "请选择人物行动" : "请选择召唤兽行动"};
    if (!isRestrictedFight()) request.entries.insert(request.entries.end(), {{E_ATTACK}, {E_DEFENCE}});
    commandEvents().skillWanted(request);
}

void choosePetAction() {
    const int64_t action = commands().pet_skill_id.value_or(kAutoNothing);
    action >= 0 || action == kAutoDefend ? SetAutoSkillList(OBJECT_SUMMONER, action) : tell("你没有出战的召唤兽");
}

void chooseRoleAction() {
    if (roleFlags().selectedPlanNumber == 0) return SetAutoSkillList(OBJECT_HUMAN, commands().skill_id);
    UIManager::callUIFunction("SkillsUI", "showUIByCombat", 1);
}

}  // namespace

void SetAutoFight(const AutoFightState& state) {
    const bool wasAuto = std::exchange(commands().autoFight, state.on);
    commands().skill_id = state.on ? state.skillId : std::nullopt;
    commands().pet_skill_id = state.on ? state.petSkillId : std::nullopt;
    if (!state.on) return switchToManual(wasAuto);
    if (!wasAuto) tell("已切换为自动战斗");
    stopAiming();
    SetAutoBtn();
}

void SetAutoBtn() {
    if (takesCommands()) show(PanelContent::Auto);
}

bool offersAutoSetUp() {
    return openFunctions().GetOpenFun(g_OpenFunSK) && GameFunctionOpen::checkOpenAutoSkillSet() &&
           combat().m_iSpecialCombatType != kFightWithoutSetUp;
}

void AutoBtnChick(AutoCell cell) {
    ResetFightJiHuo();
    commandEvents().SetSelTips("");
    switch (cell) {
        case kCancelAuto: return requestAuto(OBJECT_HUMAN, false);
        case kPetAction: return choosePetAction();
        case kRoleAction: return chooseRoleAction();
        case kSetUp: PlayDefSound(); UIManager::callUIFunction("SkillsUI", "showUIByCombat");
    }
}

void SelBtnChick() {
    ResetFightJiHuo();
    commandEvents().SetSelTips("");
    requestAuto(OBJECT_HUMAN, true);
}

void requestAuto(int kind, bool on) {
    FightCommand{indexOf(kind), E_AUTO, on ? 1 : 0, FightCommand::kNone, FightCommand::kNone}.send();
}

void requestAutoAction(int kind, int64_t action) {
    FightCommand command{indexOf(kind), E_AUTO, 1, commands().skill_id, commands().pet_skill_id};
    (kind == OBJECT_HUMAN ? command.p2 : command.p3) = action;
    command.send();
}

}  // namespace vuro::TCombatUI
