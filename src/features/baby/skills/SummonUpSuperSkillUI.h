#pragma once

#include "config/combat/pets/PetSuperSkillConf.h"
#include "features/baby/BabyPage.h"

namespace vuro {

class TableViewWrap;

// Raises the baby's advanced skills to super skills.
class SummonUpSuperSkillUI final : public BabyPage, public Single<SummonUpSuperSkillUI> {
public:
    SummonUpSuperSkillUI();

    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void updateUI();
    void showList(std::vector<const PetSuperSkillRow*> families);
    void fillRow(Widget& row, int index);
    void select(const PetSuperSkillRow* family);
    void raise();

    std::vector<const PetSuperSkillRow*> families_;  // that the baby can raise
    const PetSuperSkillRow* selected_ = nullptr;
    TableViewWrap* list_ = nullptr;
};

}  // namespace vuro
