/*
 * Switches between the three skill pages inside one panel. The chosen type stays in type_, so when
 * the tab is created again it opens with the kind shown last.
 */
#include "features/baby/skills/BabySkill.h"

#include "features/baby/skills/BabyQiTaSkill.h"
#include "features/baby/skills/BabyYuShouSkill.h"
#include "features/baby/skills/BabyZhanDouSkill.h"

namespace vuro {

constexpr int kTypes = 3;

BabySkill::BabySkill() : BabyTabPage("BabySkill") {
    for (int type = 1; type <= kTypes; ++type)
        button(valueToString("typeBtn_", type), [this, type] { setSkillType(type); });
}

void BabySkill::AfterCreate() {
    AddTabListener(g_BABY_TAB_SKILL);
    setSkillType(type_);
}

void BabySkill::setSkillType(int type) {
    type_ = type;
    // The order must match the numbers of the buttons: type 1 is pages[0].
    BaseSubPage* const pages[kTypes] = {&BabyYuShouSkill::getInstance(), &BabyZhanDouSkill::getInstance(),
                                        &BabyQiTaSkill::getInstance()};
    for (int n = 1; n <= kTypes; ++n) {
        get(valueToString("typeBtn_", n)).setTouchEnabled(n != type);
        get(valueToString("typeSel_", n)).setVisible(n == type);
        // Hides the chosen page too, before it is shown anew in the panel.
        pages[n - 1]->HideWindow();
    }
    pages[type - 1]->Show(&get("uiPanel"), this);
}

}  // namespace vuro
