/*
 * Judges whether a step fits what its window shows now: show it, refuse it, or move to the next or
 * the previous step. judgeOnPage finds the rule by the step's window, and a window without a rule
 * lets the step through. Many rules ask the window for its selection and compare that with the
 * target of this step or of the one before. Some also act: they select the item to forge, close a
 * window or change the step's target.
 */
#include "features/guide/PageRules.h"

#include "config/items/ItemsConf.h"
#include "features/guide/Guide.h"
#include "features/guide/PageQuestions.h"
#include "model/pets/PetInfoData.h"
#include "model/skills/JobSkills.h"
#include "ui/tips/tips.h"

namespace vuro::Guide {

namespace {

using enum Verdict;
using UIManager::isShow;
using Step = GuidestepRow;

constexpr int kAttributeTab = 1, kWashTab = 2, kFirstGeneralTag = 10000, kStepThatNamesMount = 3;

Verdict refuseIf(bool refused) { return refused ? Refuse : Show; }

bool petFights() { return PetInfoData::getInstance().g_PET_FIGHT_OID() > 0; }

struct Forged {
    int item = 100004, level = 40;
};

// Each default stands until something better is found: item 100004 without a guide or parameter,
// level 40 without a row for the item.
Forged forgedIn(int id) {
    Forged forged;
    const GuideRow* guide = getGuideInfoById(id);
    if (!guide) return forged;
    forged.item = guide->funparam.entry(1, forged.item);
    if (const ItemRow* row = ItemsConf::getItemsDataByItemId(forged.item)) forged.level = row->level;
    return forged;
}

void setSelEquipId(int id) {
    const auto [item, level] = forgedIn(id);
    // Selects only on a difference, so a choice that is already right isn't made again.
    if (ask("EquipForging", "selectEquipId").toInt() != item) ask("EquipForging", "setSelLevelId", level, item, true);
}

// The step is done when the window affirms `done` of its target, and too early unless it affirms `before` of the
// target of the step before.
Verdict inTurn(const Step& step, std::string_view done, std::string_view before) {
    // An empty name skips its test. Done is tried first, so a finished step gives Next even when
    // the one before isn't affirmed.
    if (!done.empty() && step.targetid > 0 && affirms(step.ui, done, step.targetid)) return Next;
    const int previous = previousTarget(step);
    return !before.empty() && previous > 0 && !affirms(step.ui, before, previous) ? Previous : Show;
}

Verdict onPoints(Step& step) {
    if (tips::getCurShowTips()) return Refuse;
    return step.control == "tjBtn" && affirms(step.ui, "auto") ? Next : Show;
}

Verdict onForging(Step& step) {
    if (step.control == "gouBtn" || step.control == "dzBtn") setSelEquipId(step.id);
    return Show;
}

Verdict onPetCard(Step& step) {
    const bool ofIdlePet = step.control == "PanelGuide1" || step.control == "PanelGuide2" || step.control == "fightBtn";
    return refuseIf(isShow("PointSetUI") || (ofIdlePet && petFights()));
}

Verdict onPets(Step& step) {
    if (isShow("StarGeneralFightUI") || isShow("PointSetUI")) return Refuse;
    const int tab = ask(step.ui, "getTabIndex").toInt(), selected = ask(step.ui, "getSelectPetId").toInt();
    if (step.control == "fightBtn" && tab != kAttributeTab) return Refuse;
    if (step.control == "trainBtn" && tab == kWashTab) return Refuse;
    if (step.control == "btnClose" && !petFights()) return Refuse;
    if ((step.control == "startWashBtn" || step.panel == "roleLayer") && tab != kWashTab) return Refuse;
    const int previous = previousTarget(step);
    // If the step before names pet 12 and pet 15 is selected, the player is led back to choose
    // again.
    if (step.control == "startWashBtn" && previous > 0 && previous != selected) return Previous;
    return step.panel == "roleLayer" && step.targetid > 0 && step.targetid == selected ? Next : Show;
}

Verdict onFormations(Step& step) {
    if (!affirms(step.ui, "initList")) return Refuse;
    return inTurn(step, "IsSelectedZhen", step.control == "btnOpt" ? "IsSelectedZhen" : "");
}

Verdict onMounts(Step& step) {
    const bool unlocks = step.control == "opBtn";
    if (const Verdict turn = inTurn(step, "IsSelectedMount", unlocks ? "IsSelectedMount" : ""); turn != Show)
        return turn;
    // Refuses only on a plain false about the mount that the step before names; any other answer
    // lets the button be shown.
    if (unlocks) return refuseIf(previousTarget(step) > 0 && denies(step.ui, "CheckHasMount", previousTarget(step)));
    if (step.control != "rideBtn") return Show;
    if (isShow("MountUnLock")) return Previous;
    // The mount comes from step 3 of the same guide, and the step is refused once that mount is
    // ridden.
    const Step* choice = GuidestepConf::getGuidestepInfo(step.id, kStepThatNamesMount);
    if (choice && affirms(step.ui, "isMountOnRide", choice->targetid)) return Refuse;
    UIManager::closeUI("ItemSourceTips");
    return Show;
}

Verdict onInlay(Step& step) {
    // Each panel needs a choice in the one before: equipListPanel, then stoneListPanel, then
    // opStoneListPanel, then opBtn. A step that comes too early goes back by one.
    if (step.panel == "equipListPanel") return inTurn(step, "IsEquipListPanel", "");
    if (step.targetid > 0 && step.panel == "stoneListPanel")
        return inTurn(step, "IsStoneListPanel", "IsEquipListPanel");
    if (step.targetid > 0 && step.panel == "opStoneListPanel")
        return inTurn(step, "IsOpStoneListPanel", "IsStoneListPanel");
    return step.control == "opBtn" ? inTurn(step, "", "IsOpStoneListPanel") : Show;
}

Verdict onAssistants(Step& step) {
    if (step.targetid <= 0 || step.targetid == kFirstGeneralTag) return Show;
    const bool selected = affirms(step.ui, "IsSelectedStar");
    // Targets below 10000 need a star selected first; those above ask for that very selection, so
    // it makes them done.
    if (step.targetid < kFirstGeneralTag) return selected ? Show : Previous;
    if (selected) return Next;
    // The window picks the widget: a step with target 10003 may go on with 10007, so the caller's
    // step is changed.
    step.targetid = ask(step.ui, "getGuideTagId").toInt();
    return Show;
}

Verdict onSkills(Step& step) {
    return refuseIf((step.control == "btnClose" && isShow("SkillLevelUp")) ||
                    (step.control == "btnAllLevelUp" && !JobSkills::CheckCanLevelUp()));
}

constexpr std::pair<std::string_view, Verdict (*)(Step&)> kRules[] = {
    {"StarGeneralFightUI", [](Step& step) { return judgeLineUp(step); }},
    {"RoleAddPropertyUI", onPoints},
    {"EquipForging", onForging},
    {"RolePropertyUI", [](Step&) { return refuseIf(isShow("RoleAddPropertyUI")); }},
    {"SummonBeastPropertyUI", onPetCard},
    {"SummonBeastUI", onPets},
    {"ZhenFaUI", onFormations},
    {"Mount", onMounts},
    {"StoneInlay", onInlay},
    {"StarGeneralAssistUI", onAssistants},
    {"SkillsUI", onSkills},
    {"SkillLevelUp", [](Step& step) { return refuseIf(step.control == "btnUp" && !JobSkills::CheckCanLevelUp()); }},
};

}  // namespace

Verdict judgeOnPage(Step& step) {
    for (const auto& [page, judge] : kRules) {
        if (page == step.ui) return judge(step);
    }
    return Show;
}

Verdict judgeLineUp(const Step& step) {
    const PetInfoData& pets = PetInfoData::getInstance();
    const int petId = step.targetid > 0 ? step.targetid : previousTarget(step);
    const int64_t oid = petId > 0 ? pets.getOidByPetId(petId) : 0;
    if (oid <= 0) return Show;
    const bool linedUp = pets.isInFightList(g_PETCHANGE_NORMAL, oid);
    // With a target, the step is done once that pet is lined up. Without one, it needs the pet of
    // the step before: while pet 12 isn't lined up, the player goes back to the step that names
    // it.
    if (step.targetid > 0) return linedUp ? Next : Show;
    return linedUp ? Show : Previous;
}

int previousTarget(const Step& step) {
    const Step* previous = GuidestepConf::getGuidestepInfo(step.id, step.step - 1);
    return previous ? previous->targetid : 0;
}

void setForgeInfo(int id) {
    const auto [item, level] = forgedIn(id);
    // Unlike setSelEquipId, this sets the choice without asking for the present one.
    ask("EquipForging", "setSelLevelId", level, item);
}

}  // namespace vuro::Guide
