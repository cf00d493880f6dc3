#pragma once

#include "features/guild/skills/GuildSkillPage.h"

namespace vuro {

// The gathering skills, and the materials that each yields.
class FactionLifeSkill final : public GuildSkillPage, public Single<FactionLifeSkill> {
public:
    FactionLifeSkill();

private:
    struct Material {
        int id = 0, icon = 0;
        bool gathered = false;  // at the present level
    };

    std::vector<Skill> skills() const override;
    void showExtras(const Skill& chosen) override;
    void AfterCreate() override;

    void drawMaterial(Button& cell, int index) const;
    void learn(int times) const;

    std::vector<Material> itemListData;
    Rows itemListView;
};

}  // namespace vuro
