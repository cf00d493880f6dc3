/*
 * Holds what the skill pages share: buttons with a sound, the level check and the redrawing on
 * changes of the baby or the bag.
 */
#include "features/baby/skills/BabySkillPage.h"

#include "model/baby/BabyData.h"
#include "model/items/BackpackData.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/Tell.h"
#include "ui/page/PageSounds.h"

namespace vuro {

BabySkillPage::BabySkillPage(std::string className, std::string helpKey) : BaseSubPage(std::move(className)) {
    action("descBtn", [helpKey = std::move(helpKey)] { Func::showHelpDescByKey(helpKey); });
}

void BabySkillPage::action(std::string name, std::function<void()> handler) {
    button(std::move(name), [handler = std::move(handler)] {
        PlayDefSound();
        handler();
    });
}

// Tells the player why on failure, so callers just return.
bool BabySkillPage::checkBabyLevel() {
    if (BabyData::GetData().level >= BabyRules::getLearnSkillBabyLevel()) return true;
    tell("到达少儿期（培养60级），才能学习技能");
    return false;
}

void BabySkillPage::AfterCreate() {
    watch(BabyData::changed(), [this](const Value&) { updateUI(); });
    watch(BackpackData::events().changed, [this] { updateUI(); });
    // Builds the widgets that updateUI fills, so it must run first.
    prepare();
    updateUI();
}

}  // namespace vuro
