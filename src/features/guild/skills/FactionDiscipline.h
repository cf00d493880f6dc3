#pragma once

#include "features/guild/skills/GuildSkillPage.h"

namespace vuro {

// Cultivation: seven bonuses, learnt for contribution and either silver or a pill.
class FactionDiscipline final : public GuildSkillPage, public Single<FactionDiscipline> {
public:
    FactionDiscipline();

    void ShowBySkill();  // as a tab of the skills window

private:
    std::vector<Skill> skills() const override;
    void showExtras(const Skill& chosen) override;
    void AfterCreate() override;

    void learn(int way, int times) const;
    void celebrate(int skillId) const;
    void toSkills(int panel);
};

}  // namespace vuro
