#pragma once

#include "config/combat/baby/BabySkillConf.h"
#include "features/baby/skills/BabySkillPage.h"

namespace vuro {

// A fixed set of skills that are raised with secret books. One of them is always selected.
class BabySkillTree : public BabySkillPage {
protected:
    struct Kind {
        std::span<const BabySkillRow> skills;
        std::string_view key;  // in the baby's record
        std::string_view unitLayout;
        void (*requestUpgrade)(int skillId);
    };

    BabySkillTree(std::string className, std::string helpKey, Kind kind);

    virtual bool isUnlocked(int /*skillId*/) const { return true; }
    virtual void showPanels() { showCost(); }

    void showCost();
    const BabySkillRow& selected() const { return *selected_; }

private:
    void prepare() override;
    void updateUI() override;

    void setSelTag(const BabySkillRow& skill);
    void showDescription();
    void upgrade();
    int levelOf(const BabySkillRow& skill) const;

    Kind kind_;
    const BabySkillRow* selected_;
};

}  // namespace vuro
