#pragma once

#include "model/pets/PetRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The own pets: a list, and the card of the selected one (also known as SummonBeastPropertyUI). It can fight or rest,
// walk with the player, be released, or be handed in for a task.
class SummonBeastUI final : public Page<SummonBeastUI> {
public:
    SummonBeastUI();

    // All of these open it.
    void showTab(int tab, int subTab, int64_t oid);
    void showSummonBeastSubmit(int taskId, int petId, int colourChanged);
    void showGiveUpPetUI() { Show(); }
    void setSelectStarGeneralByPetId(int petId);

    int getTabIndex() const { return 1; }  // the attributes are its only tab
    int getSelectPetId() const;
    bool CheckHasPet(int petId) const;
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    std::vector<const PetRecord*> listed() const;
    const PetRecord* selected() const;
    void select(int64_t oid);
    void drawList();
    void refresh();
    void refreshRow(Node& row, const PetRecord& pet) const;

    void toggleFight() const;
    void toggleView() const;  // whether it walks with the player
    void dress();             // in the bag
    void askToRelease() const;
    void askToWash() const;  // with a pill from the bag
    void askToHandIn();

    int64_t selectedOid_ = 0;
};

}  // namespace vuro
