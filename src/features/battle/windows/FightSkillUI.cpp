#include "features/battle/windows/FightSkillUI.h"

#include <algorithm>

#include "base/Text.h"
#include "config/combat/JobConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "features/battle/commands/CommandFlow.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/GuidePointers.h"
#include "features/battle/popups/PopUps.h"
#include "features/battle/windows/Pickers.h"
#include "features/guide/Guide.h"
#include "ui/list/ReusingGrid.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr Size kSlot{115, 115};

bool isCommand(const SlotSkill& entry) { return entry.id == E_ATTACK || entry.id == E_DEFENCE; }

std::pair<int, int64_t> sortKey(const SlotSkill& entry) {
    return {isCommand(entry) ? 0 : SkillsConf::getSkillById(entry.id).weight, entry.id};
}

// Pointed at where a hint names a skill of another job.
int firstSkillOfJob() {
    const CharacterSkillsRow* row = CharacterSkillsConf::getInfoByJob(ObjectManager::myJob());
    return row ? row->skillList(1).entry(1) : 0;
}

}  // namespace

void FightSkillUI::InitData(const TCombatUI::SkillRequest& request) {
    if (!IsShow()) return;
    savesk = !request.currentAuto;
    select = false;
    mtype = request.mtype;
    if (!request.prompt.empty()) setText("txtTips", request.prompt);
    entries_ = request.entries;
    std::ranges::sort(entries_, {}, sortKey);
    get("txtEmpty").setVisible(entries_.empty());
    InitGrid(get("PanelList"), &entries_, kSlot, getUnitWidget,
             [this](Widget& cell, int index) { createListUnit(cell, entries_[index]); });
    fightTeacher->ClearCmdGuide();
    if (const auto taught = fightTeacher->taughtSkill(mtype)) SetSkillGuide(*taught);
    CheckSkillBtn();
}

void FightSkillUI::showSample() {
    Show();
    InitData({{{1001}, {1002, 2}, {1003}, {2201}, {4002}, {E_ATTACK}, {E_DEFENCE}}, OBJECT_HUMAN, 0, "请选择人物行动"});
}

void FightSkillUI::SetUIPosition() { placePicker(*this, 610); }

void FightSkillUI::createListUnit(Widget& cell, const SlotSkill& entry) {
    cell.setTag(entry.id);
    cell.setName(valueToString("skill", entry.id));
    showSkill(cell, mtype, entry);
    if (isCommand(entry)) {
        cell.find<ImageView>("icon")->load(g_FightBtnInfo(int(entry.id)).icon);
        cell.find<Label>("txtName")->setText(entry.id == E_ATTACK ? "攻击" : "防御");
    }
    // A command's icon has its name on it.
    for (const char* caption : {"nameBack", "txtName"}) cell.find(caption)->setVisible(!isCommand(entry));
    const auto pressed = [entry](Widget& touched, std::function<void()> held) {
        isCommand(entry) ? TCombatUI::DelTipsInfo()
                         : ShowSkillTipsInfo(touched, std::move(held), entry.id, entry.level);
    };
    onCellTouch(
        cell, [this, entry] { choose(entry); }, pressed);
}

void FightSkillUI::choose(SlotSkill entry) {
    if (TCombatUI::refuseWhileCooling(entry.cd)) return;
    const int64_t id = entry.id == E_ATTACK    ? TCombatUI::normalAttackOf(mtype)
                       : entry.id == E_DEFENCE ? TCombatUI::kAutoDefend
                                               : entry.id;
    if (savesk && id > 0) RememberedSkills::remember(mtype, id);
    select = true;
    TCombatUI::SetSelectSkill(mtype, id);
    Close();
    fightTeacher->skillPicked();
}

bool FightSkillUI::highlight(int64_t skillId, std::string_view text) {
    Node* cell = GetChild(valueToString("PanelList__skill", skillId));
    if (cell) highlightSkillCell(*cell, text);
    return cell != nullptr;
}

void FightSkillUI::SetSkillGuide(int64_t skillId) { highlight(skillId, "选择技能"); }

void FightSkillUI::CheckSkillBtn() {
    if (!combatUI().Layer) return;
    const bool ofPet = mtype != OBJECT_HUMAN;
    for (const GuideFightRow* row : Guide::fightHints(ofPet, combat().bout)) {
        const int id = ofPet ? row->petid.entry(1) : row->meid.entry(jobClassOf(ObjectManager::myJob()));
        if (highlight(id, "请选择技能") || (!ofPet && highlight(firstSkillOfJob(), "请选择技能"))) return;
    }
}

void FightSkillUI::BeforeClose() {
    TCombatUI::DelTipsInfo();
    if (select) return;
    combat().choice.returnToAttack();
    fightTeacher->CheckCmdBtn(mtype);
}

}  // namespace vuro
