#include "config/combat/SkillsConf.h"
#include "core/Features.h"
#include "features/home/Home.h"
#include "features/skills/AutoSkillConfigUI.h"
#include "features/skills/SkillLevelUp.h"
#include "features/skills/SkillReminder.h"
#include "features/skills/SkillsUI.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "model/skills/ObjSkillData.h"
#include "ui/notice/Tell.h"
#include "ui/page/PageSounds.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

ObjSkillData& skills() { return ObjSkillData::getInstance(); }

void announceRaise(SkillRecord skill) {
    const SkillRow* row = SkillsConf::find(skill.id);
    if (!row || !UIManager::isShow("SkillsUI")) return;
    PlayLevelUpSound();
    tell(valueToString(row->name, "技能升级到", skill.level, "级"));
}

void upgradeSkillAll(const NetMessage& message) {
    const std::optional<int> result = message.msg["type"].maybeInt();
    if (result == 0) tell("没有技能可升级");
    if (result == 1) tell("一键升级成功");
}

}  // namespace

void registerSkills(Features& features) {
    features.window<SkillsUI>("SkillsUI")
        .opener("showUIByTab", &SkillsUI::showUIByTab)
        .opener("HidePanel", &SkillsUI::HidePanel)
        .opener("showUIByCombat", [] { AutoSkillConfigUI::getInstance().Show(); })
        .function("upDateSkillPlan", [](const Value& plans) { JobSkills::skillPlans = plans; });
    features.window<SkillLevelUp>("SkillLevelUp");
    features.window<AutoSkillConfigUI>("AutoSkillConfigUI");

    features.frame("ObjSkills", [](const NetMessage& message) { skills().ObjSkills(message.msg); });
    features.frame("updateObjSkillInfo", [](const NetMessage& message) { skills().updateObjSkillInfo(message.msg); });
    features.frame("upgradeSkillAll", upgradeSkillAll);
    features.script("S121", "SkillsUI", "upDateSkillPlan");

    skills().ownSkillRaised.connect(announceRaise);
    skills().changed.connect([](int64_t) { SkillReminder::setHomeUiSkillBtnStatus(); });
    OwnPlayer::getInstance().numbersChanged.connect(SkillReminder::setHomeUiSkillBtnStatus);
    Home::events().built.connect(SkillReminder::setHomeUiSkillBtnStatus);
    features.reset(ResetStage::Models, [] {
        skills().clear();
        JobSkills::skillPlans = {};
        JobSkills::forgetAutoSkills();
    });
}

}  // namespace vuro
