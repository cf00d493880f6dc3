/*
 * Adds to the skill tree the choice of a single combat skill. The baby's record names the skill
 * held, 0 meaning none, and both the locks and the panels follow from it. An unlocked skill shows
 * its price, a locked one its aptitude requirements, and the buttons for choosing and for choosing
 * again exclude each other.
 */
#include "features/baby/skills/BabyZhanDouSkill.h"

#include "config/combat/SkillsConf.h"
#include "core/constants/Items.h"
#include "engine/widget/ScrollView.h"
#include "features/baby/BabyWidgets.h"
#include "model/baby/BabyData.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

using namespace BabyWidgets;

constexpr Color kBrown = Color::rgb(0x964819);

// lockZiZhi is a flat list of pairs, an aptitude's index and the value needed. {0, 1500, 2, 900}
// gives two lines: aptitude 0 against 1500 and aptitude 2 against 900. A last number without a
// partner is skipped by the loop's condition.
std::string requirementsOf(const BabySkillRow& skill) {
    const BabyPoints aptitudes = BabyData::GetData().aptitudes.value_or(BabyPoints{});
    std::string text;
    for (size_t i = 0; i + 1 < skill.lockZiZhi.size(); i += 2) {
        const int index = skill.lockZiZhi[i], needed = skill.lockZiZhi[i + 1], value = aptitudes[index];
        text +=
            valueToString(i > 0 ? "\n" : "", colored(kBrown, valueToString("宝贝", g_BABY_ZIZHI_NAME_TB[index], "： ")),
                          colored(value >= needed ? kGoodInk : kLackingInk, thousandths(value)),
                          colored(kBrown, "/" + thousandths(needed)));
    }
    return text;
}

void chooseAnew() {
    // Checked before the dialog, so nobody confirms a step they can't pay for.
    if (BackpackData::getCountByItemId(g_ITEM_YI_JI_DAN) <= 0) return tell("易技丹不足，无法重选");
    ask("重选后将不会保留原来已解锁技能的等级，确定要重新选择战斗技能吗？<br>（需要消耗一个易技丹）",
        BabyRequests::giveUpCombatSkill);
}

}  // namespace

BabyZhanDouSkill::BabyZhanDouSkill()
    : BabySkillTree("BabyZhanDouSkill", "BabyZhanDouSkillDesc",
                    {BabyZhanDouSkillConf::getData(), g_BABY_ZHANDOU_SKILL, "BabyZhanDouSkillUnit",
                     BabyRequests::raiseCombatSkill}) {
    action("jsBtn", [this] { choose(); });
    action("cxxzBtn", chooseAnew);
}

bool BabyZhanDouSkill::isUnlocked(int skillId) const { return skillId == BabyData::GetData().combatSkill(); }

void BabyZhanDouSkill::showPanels() {
    const bool holdsOne = BabyData::GetData().combatSkill() != 0, unlocked = isUnlocked(selected().skillId);
    get("cxxzBtn").setVisible(holdsOne);
    get("tipsLabel").setVisible(!holdsOne);
    get("jsBtn").setVisible(!holdsOne);
    get("opPanel").setVisible(unlocked);
    get("lockSkillPanel").setVisible(!unlocked);
    // The price is filled in only for the unlocked skill; for the others its panel is hidden.
    unlocked ? showCost() : SetScrollViewRichText(&get<ScrollView>("lockSv"), requirementsOf(selected()));
}

void BabyZhanDouSkill::choose() {
    if (!checkBabyLevel()) return;
    // Copied, so that the request names the skill from the question even if the selection changes
    // meanwhile.
    const int id = selected().skillId;
    ask(valueToString("宝贝只能解锁一个战斗技能，你确定选择【", SkillsConf::getSkillById(id).name,
                      "】作为宝贝的战斗技能吗？"),
        [id] { BabyRequests::chooseCombatSkill(id); });
}

}  // namespace vuro
