#pragma once

#include "features/battle/commands/CommandFlow.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Picks the pet, or the baby, that the role calls into the fight.
class FightPetUI final : public Page<FightPetUI> {
public:
    FightPetUI() : Page("FightPetUI") {}

    void showSample() override;

private:
    void AfterCreate() override;

    void InitData(const std::vector<TCombatUI::CallablePet>& pets);
    void createPetListUnit(Widget& cell, const TCombatUI::CallablePet& pet);
};

}  // namespace vuro
