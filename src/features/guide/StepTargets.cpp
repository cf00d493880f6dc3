/*
 * Finds the widget that a guide step points at and puts the highlight on it. show() reads the
 * step's row and picks a search by its screen: the home screen, a tip, or a window. For a window,
 * the rules on its state may first send the search to a neighbouring step. The searches answer
 * null for whatever is missing, and pass null on from one lookup to the next, so that highlight()
 * alone decides between Shown::Step and Shown::Nothing.
 */
#include "features/guide/StepTargets.h"

#include <algorithm>

#include "config/world/MountConf.h"
#include "core/constants/NodeTags.h"
#include "features/guide/Highlight.h"
#include "features/guide/PageQuestions.h"
#include "features/guide/PageRules.h"
#include "features/home/Home.h"
#include "model/items/BackpackData.h"
#include "model/pets/PetInfoData.h"
#include "model/skills/JobSkills.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "world/map/MapManager.h"

namespace vuro::Guide {

namespace {

using UIManager::isShow;
using Step = GuidestepRow;

constexpr int kFirstMapWithoutTasks = 8;
constexpr Node::Tag kFirstShortcutOfGroup52 = 52000001, kPetListTag = 500001;
constexpr std::string_view kSistersOfInlay[] = {"EquipForging", "StoneCompose", "EquipUpQualityUI"};

Node* named(const Node* root, std::string_view name) { return root ? root->find(name) : nullptr; }
Node* tagged(const Node* root, Node::Tag tag) { return root ? root->find(tag) : nullptr; }
Node* ifVisible(Node* node) { return node && node->isOnScreen() ? node : nullptr; }

// A node that is no widget can't be disabled, so it passes as it is.
Node* ifEnabled(Node* node) {
    const auto* widget = dynamic_cast<const Widget*>(node);
    return widget && !widget->isEnabled() ? nullptr : node;
}

// Nothing on the window layer hides the home screen.
bool CheckWinChild() {
    // Without a shown chat panel the layer must be empty, as any child then fails the test.
    const BasePage* chat = shownPage("ChatPanel");
    return std::ranges::all_of(sceneLayer(Layer::WinLayer).children(), [chat](const Node* node) {
        return chat && (node == chat->bg() || node == chat->mask());
    });
}

// Opens whatever part of the home screen holds the button before returning it, because highlight()
// turns down a widget that isn't on screen.
Node* homeControl(const Step& step) {
    const std::string_view control = step.control;
    if (control == "PanelPet" && PetInfoData::getInstance().g_PET_FIGHT_OID() > 0) return nullptr;
    if (control == "btnSkill" && !JobSkills::CheckCanLevelUp()) return nullptr;
    if (control == "iconBtn53") {
        Home::showMapPanel(true);
        // When the shortcut isn't on screen, the search goes on to the button itself.
        if (Node* first = ifVisible(tagged(Home::getChild("PanelMap__PanelBtn"), kFirstShortcutOfGroup52)))
            return first;
    }
    Node* widget = Home::getChild(control);
    if (!widget) return nullptr;
    if (control == "btnActivity" || control == "btnQianXiu" || control == "btnAward") Home::showMapPanel(true);
    Home::revealRowButton(control);
    if (control == "btnForge" && widget->isOnScreen()) setForgeInfo(step.id);
    return widget;
}

// Tries the step's target first and its control second. The talk window counts as a cover only for
// steps with talkClose 1.
Node* onHomeScreen(const Step& step) {
    const Node* home = Home::screen();
    const bool covered = uisys::winUI::getShowUI() || !CheckWinChild() || (step.talkClose == 1 && isShow("NpcTalkUI"));
    if (!home || covered || Home::taskTabSel() != Home::Tab::Task) return nullptr;
    const int mapType = MapManager::mapInfo ? MapManager::mapInfo->typeinfo.value_or(0) : 0;
    // Once this branch is taken its answer is final: a tag that isn't found gives null, and the
    // control isn't tried.
    if (step.targetid > 0 && Home::btnTaskStatus() && mapType < kFirstMapWithoutTasks)
        return tagged(step.panel.empty() ? home : named(home, step.panel), step.targetid);
    return step.control.empty() ? nullptr : homeControl(step);
}

Node* onTip(const Step& step) {
    return isShow("SummonBeastUI") || isShow("Mount") ? named(tips::getCurShowTips(), step.control) : nullptr;
}

// The first free place of the star generals.
Node* CheckStarFight(const Node* panel) {
    for (const Node::Tag tag : {100, 200, 300, 400}) {
        Node* place = tagged(panel, tag);
        // A place counts as free when its "fight" mark exists but is hidden; one without the mark
        // is passed over.
        if (const Node* taken = named(place, "fight"); taken && !taken->isVisible()) return place;
    }
    return nullptr;
}

// The meaning of targetid depends on the window: a plain tag, a tag raised by g_UIChild_AddTag, or
// a key for which the page or a table gives the tag. The order of the cases matters, since a step
// with a control never reaches those below.
Node* inPanel(const Node* panel, const Step& step) {
    const bool rewards = step.ui == "RewardUI";
    if (!step.control.empty())
        return rewards ? named(tagged(panel, step.targetid + g_UIChild_AddTag), step.control)
                       : tagged(panel, step.targetid);
    if (step.ui == "StarGeneralAssistUI" && step.panel == "petListLayer") return CheckStarFight(panel);
    if (step.panel == "PanelList") return tagged(named(tagged(panel, kPetListTag), "PanelPList"), step.targetid);
    if (rewards)
        return step.panel == "btnListPanel" ? tagged(panel, ask(step.ui, "getTagById", step.targetid).toInt64())
                                            : nullptr;
    // A mount is tagged by its index in the table, not by its id. Without a row the id itself
    // serves as the tag.
    const MountRow* mount = step.ui == "Mount" ? MountConf::getDataById(step.targetid) : nullptr;
    return tagged(panel, mount ? mount->index + g_UIChild_AddTag : step.targetid);
}

// The arena and the bag have their own ways to a target, such as the button under "opponent3" for
// target 3. If these find nothing, the target is tried as a plain tag.
Node* byTargetAlone(const Node* root, const Step& step) {
    Node* found = nullptr;
    if (step.ui == "ChallengeUI") found = named(named(root, valueToString("opponent", step.targetid)), "chanllengeBtn");
    if (step.ui == "BackpackUI") {
        if (const int64_t oid = BackpackData::getItemOidById(step.targetid); oid > 0) found = tagged(root, oid);
    }
    return found ? found : tagged(root, step.targetid);
}

// The bag has that button in the tip of the selected item.
Node* useButtonOfBag(const Step& step) {
    const BasePage* tip = shownPage("ItemTips");
    const int64_t selid = ask(step.ui, "selectItemOid").toInt64();
    // The button is refused only when an earlier target is known and some other item is selected;
    // with nothing selected it is accepted.
    const bool wanted =
        previousTarget(step) <= 0 || selid <= 0 || BackpackData::getItemIdByOid(selid) == previousTarget(step);
    return tip && wanted ? named(tip->bg(), step.control) : nullptr;
}

// Chooses the search by which fields the row fills: control alone, panel, target alone, or target
// with control. Only the first of these also refuses a disabled button.
Node* onPage(const Node* root, const Step& step) {
    if (step.targetid <= 0) {
        const bool usesItem = step.ui == "BackpackUI" && step.control == "btnUse";
        return step.control.empty() ? nullptr : ifEnabled(usesItem ? useButtonOfBag(step) : named(root, step.control));
    }
    if (!step.panel.empty()) return inPanel(ifVisible(named(root, step.panel)), step);
    if (step.control.empty()) return byTargetAlone(root, step);
    if (step.ui == "ActivityUI" && shownPage("ActivityDescUI")) return nullptr;
    return named(tagged(root, step.targetid), step.control);
}

// A named control narrows the search for the target to what lies below it; with no target the
// control itself is the answer.
Node* onStackTop(const Node* root, const Step& step) {
    const Node* control = step.control.empty() ? root : named(root, step.control);
    if (step.targetid > 0) return tagged(control, step.targetid);
    return step.control.empty() ? nullptr : named(root, step.control);
}

// The single place where a step becomes visible. It accepts null, so callers hand over the result
// of a search unchecked.
Shown highlight(Node* target, const Step& step) {
    if (!ifVisible(target)) return Shown::Nothing;
    AddEffect(*target, {.twin = step.ui == "HomeUI" ? Home::twinOf(step.control) : nullptr,
                        .constraint = step.constraint,
                        .side = step.pos,
                        .message = step.msg,
                        .resetSize = step.resetSize,
                        .messageOffset = {step.msgSize.entry(1), step.msgSize.entry(2)}});
    return Shown::Step;
}

// Borrows the second step of the same guide to mark the way from a sister window, but keeps the
// sizes of the wanted step. The first sister with an enabled button on screen wins. The separate
// result tells the caller that the step itself isn't shown yet.
Shown showWayToInlay(const Step& wanted) {
    const Step* second = GuidestepConf::getGuidestepInfo(wanted.id, 2);
    if (!second) return Shown::Nothing;
    Step way = *second;
    way.resetSize = wanted.resetSize;
    way.msgSize = wanted.msgSize;
    for (const std::string_view name : kSistersOfInlay) {
        const BasePage* page = shownPage(name);
        if (page && highlight(ifEnabled(named(page->bg(), way.control)), way) == Shown::Step) return Shown::StoneInlay;
    }
    return Shown::Nothing;
}

// Calls itself for a neighbour when the window's state asks for it. hopsLeft falls by one each
// time, which ends the walk even if step 2 says Next and step 3 says Previous.
Shown show(int id, int number, int hopsLeft) {
    const Step* row = GuidestepConf::getGuidestepInfo(id, number);
    if (!row || hopsLeft < 0) return Shown::Nothing;
    // A copy, because judgeOnPage may change the target and the table's row must stay as it is.
    Step step = *row;
    if (step.ui == "HomeUI") return highlight(onHomeScreen(step), step);
    if (step.ui == "tips") return highlight(onTip(step), step);

    const bool anyPage = step.newui == 1;
    const BasePage* page = anyPage || uisys::winUI::isShowUI(step.ui) ? shownPage(step.ui) : nullptr;
    if (!page) return anyPage && step.ui == "StoneInlay" ? showWayToInlay(step) : Shown::Nothing;
    if (isShow("ChallengeWin") || isShow("ChallengeLose") || (anyPage && isShow("EquipGuide"))) return Shown::Nothing;

    // Has to come before the search, which uses the target that the verdict may have replaced.
    const Verdict verdict = anyPage ? judgeOnPage(step) : step.ui == "PetChange" ? judgeLineUp(step) : Verdict::Show;
    if (verdict == Verdict::Refuse) return Shown::Nothing;
    if (verdict != Verdict::Show) return show(id, number + (verdict == Verdict::Next ? 1 : -1), hopsLeft - 1);
    return highlight(anyPage ? onPage(page->bg(), step) : onStackTop(page->bg(), step), step);
}

}  // namespace

Shown ShowGuideByIdStep(int id, int step) { return show(id, step, GuidestepConf::kMostSteps); }

}  // namespace vuro::Guide
