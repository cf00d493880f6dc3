#pragma once

#include "features/battle/commands/CommandState.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Picks a skill for this round, or the action that auto fight repeats.
class FightSkillUI final : public Page<FightSkillUI> {
public:
    FightSkillUI() : Page("FightSkillUI") {}

    void InitData(const TCombatUI::SkillRequest& request);  // after Show
    void showSample() override;

private:
    void AfterCreate() override { SetUIPosition(); }
    void BeforeClose() override;

    void SetUIPosition();
    void createListUnit(Widget& cell, const SlotSkill& entry);
    void choose(SlotSkill entry);
    void SetSkillGuide(int64_t skillId);
    void CheckSkillBtn();
    bool highlight(int64_t skillId, std::string_view text);

    std::vector<SlotSkill> entries_;
    int mtype = 0;
    bool savesk = false, select = false;
};

}  // namespace vuro
