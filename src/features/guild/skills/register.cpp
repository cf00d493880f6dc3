/*
 * Connects the guild skills to the rest of the program: their windows, the handlers of four server
 * messages, the reset and the red circle. The circle is worked out afresh whenever skills,
 * contribution, the guild record or the stock of the cultivation item change.
 */
#include "config/guild/GuildRules.h"
#include "core/Features.h"
#include "features/guild/skills/FactionDiscipline.h"
#include "features/guild/skills/FactionLifeSkill.h"
#include "features/home/Home.h"
#include "features/skills/SkillReminder.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"

namespace vuro {

namespace {

// The reminder on the skill button is refreshed in any case, the one of the home only for a guild
// member, as faction id 0 means none.
void checkRedCircle() {
    SkillReminder::setHomeUiSkillBtnStatus();
    if (Guild::GetFactionId() != 0) Home::updateIsCanImprove();
}

}  // namespace

void registerGuildSkills(Features& features) {
    features.window<FactionDiscipline>("FactionDiscipline").opener("ShowBySkill", &FactionDiscipline::ShowBySkill);
    features.window<FactionLifeSkill>("FactionLifeSkill");

    features.script("s2c_getFactionSkList", GuildSkills::setCultivation);
    features.script("s2c_updateFactionSk", GuildSkills::updateCultivation);
    features.script("s2c_fct_lvsk_list", GuildSkills::setLifeSkills);
    features.script("s2c_fct_lvsk_update", GuildSkills::updateLifeSkill);

    // The answer is or-ed into `wanted`, so a yes from another listener survives, and the check is
    // skipped once one is there.
    SkillReminder::asking.connect([](bool& wanted) { wanted = wanted || GuildSkills::getRedCircleFlag(); });
    GuildSkills::events().changed.connect(checkRedCircle);
    Guild::events().contributionChanged.connect(checkRedCircle);
    Guild::events().recordChanged.connect(checkRedCircle);
    BackpackData::events().itemChanged.connect([](const ItemRecord& item) {
        if (item.id == GuildRules::kCultivationItem) checkRedCircle();
    });
    features.reset(ResetStage::Models, GuildSkills::Reset);
}

}  // namespace vuro
