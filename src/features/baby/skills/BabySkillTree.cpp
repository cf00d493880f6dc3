/*
 * Draws a fixed table of skills as units, keeps one selected and shows its text and the price of
 * its next level. prepare builds the units and updateUI refreshes levels and locks, then selects
 * the same skill again to redraw the details. Derived pages change the outcome through isUnlocked
 * and showPanels. Selection and handlers point into the config table itself, so its rows must
 * outlive the page.
 */
#include "features/baby/skills/BabySkillTree.h"

#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "features/baby/BabyWidgets.h"
#include "features/baby/skills/BabyMiJiHeChengUI.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/PageSounds.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

// The link between a table row and its unit: prepare gives the name, and later lookups depend on
// it.
std::string unitName(const BabySkillRow& skill) { return valueToString("skill", skill.skillId); }

}  // namespace

// The table must not be empty, since its first skill is selected at once. The pointer leads to the
// row behind the span, so it stays good after the parameter is gone.
BabySkillTree::BabySkillTree(std::string className, std::string helpKey, Kind kind)
    : BabySkillPage(std::move(className), std::move(helpKey)), kind_(kind), selected_(&kind.skills.front()) {
    action("hcBtn", [] { BabyMiJiHeChengUI::getInstance().Show(); });
    action("sjBtn", [this] { upgrade(); });
}

int BabySkillTree::levelOf(const BabySkillRow& skill) const {
    return BabyData::getSkillLevelById(skill.skillId, kind_.key);
}

void BabySkillTree::prepare() {
    // Each new tree starts with the first skill selected.
    selected_ = &kind_.skills.front();
    for (const BabySkillRow& skill : kind_.skills) {
        Widget& unit =
            addUnitAt(get("skillPanel"), kind_.unitLayout, {float(skill.skillPos[0]), float(skill.skillPos[1])});
        unit.setName(unitName(skill));
        showSkillIcon(unit, skill.skillId);
        part(unit, "txtName").setText(SkillsConf::getSkillById(skill.skillId).name);
        part(unit, "PanelChick").onTouch([this, &skill](Widget&, TouchPhase phase) {
            if (phase != TouchPhase::Began) return;
            PlayDefSound();
            setSelTag(skill);
        });
    }
}

void BabySkillTree::updateUI() {
    for (const BabySkillRow& skill : kind_.skills) {
        const Widget& unit = get(unitName(skill));
        part(unit, "txtLevel").setText(std::to_string(levelOf(skill)));
        part(unit, "imgLvbg").setVisible(isUnlocked(skill.skillId));
        part(unit, "lockPanel").setVisible(!isUnlocked(skill.skillId));
    }
    setSelTag(*selected_);
}

void BabySkillTree::setSelTag(const BabySkillRow& skill) {
    // The old mark must go before selected_ changes, because the old unit is found through it.
    // With the same skill the mark is just switched off and on again, which is how updateUI uses
    // this.
    part(get(unitName(*selected_)), "imgSel").setVisible(false);
    selected_ = &skill;
    part(get(unitName(skill)), "imgSel").setVisible(true);
    showDescription();
    showPanels();
}

void BabySkillTree::showDescription() {
    const SkillRow& skill = SkillsConf::getSkillById(selected_->skillId);
    const int level = levelOf(*selected_);
    std::string text = valueToString(skill.desc, skill.desc2, "\n");
    if (skill.ws > 0) text += valueToString("消耗:", skill.ws, "点无双\n");
    text = Func::parseAddtionDesc(text + std::string(skill.addtionDesc), level);
    if (level >= BabyRules::getMaxSkillLevel()) text += "\n" + colored(kGoodInk, "已达到满级");
    // A beast-control skill gets this note at level 0, any other kind only while it is also
    // locked. A combat skill that was just chosen thus has no note at level 0.
    if (level == 0 && (kind_.key == g_BABY_YUSHOU_SKILL || !isUnlocked(selected_->skillId)))
        text += "\n" + colored(kLackingInk, "学会后才生效");
    setText("skillNameTxt", valueToString(skill.name, " Lv.", level));
    SetScrollViewRichText(&get<ScrollView>("infoPanel"), text);
}

void BabySkillTree::showCost() {
    // Entries are counted by the level to be reached. If the maximum were 10, level 3 would look
    // up entry 4, and level 10 entry 11, which lies past the maximum and brings up maxLvImg
    // instead of the price.
    const int next = std::min(levelOf(*selected_), BabyRules::getMaxSkillLevel()) + 1;
    const ItemRow* book = ItemsConf::getItemsDataByItemId(selected_->upItem.entry(next));
    get("maxLvImg").setVisible(next > BabyRules::getMaxSkillLevel());
    get("costPanel").setVisible(book && next <= BabyRules::getMaxSkillLevel());
    if (!book) return;
    const int64_t held = BackpackData::getCountByItemId(book->id), needed = selected_->upCount.entry(next);
    // Built from the id alone, as the book need not be in the bag.
    showItemWithSources(get("itemPanel"), {.id = book->id});
    setText("itemNameTxt", book->name);
    setText("countTxt", valueToString(held, "/", needed));
    get<Label>("countTxt").setColor(held < needed ? kLackingInk : kGoodInk);
}

// Sends the request if the bag holds enough books for the next level; with too few it opens the
// merging page instead of a notice. The maximum is checked first, so no entry past it is looked up
// here.
void BabySkillTree::upgrade() {
    if (!checkBabyLevel()) return;
    const int level = levelOf(*selected_);
    if (level >= BabyRules::getMaxSkillLevel()) return tell("该技能已满级");
    if (BackpackData::getCountByItemId(selected_->upItem.entry(level + 1)) >= selected_->upCount.entry(level + 1))
        return kind_.requestUpgrade(selected_->skillId);
    BabyMiJiHeChengUI::getInstance().Show();
}

}  // namespace vuro
