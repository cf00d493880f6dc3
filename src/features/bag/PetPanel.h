#pragma once

#include <deque>

#include "features/bag/parts/ItemSlot.h"
#include "features/bag/parts/Wearer.h"
#include "ui/page/BaseSubPage.h"

namespace vuro {

class BasePage;

// The pets and the baby companion in the bag window, with what the selected one wears.
class PetPanel final : public BaseSubPage {
public:
    PetPanel(BasePage& window, ItemSelection& selection);

    static bool lists(int64_t oid);

    void setSelectedPet(int64_t oid);
    void wieldPetEquip(const ItemRecord& record);
    void updatePetEquipListPanel(int64_t oid);  // its record has changed

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void createPetListView();
    void fillCell(Node& place, size_t index);
    void setPetInfo();
    void setPetEquipListPanel();
    void emptySlotTapped(int part);
    void openOwnWindow();
    void showPetAbilityChangeTips();
    void setPetAbilityTips();

    struct Change {
        std::string_view name;
        double value;
    };

    BasePage& window_;
    ItemSelection& selection_;
    std::vector<Wearer> petListData_;
    std::optional<Wearer> selected_;
    std::optional<Wearer> beforePetValueTb_;  // as it was when the request to wear went out
    std::deque<Change> petOffAbilityData_;    // the first one is floating
    Signal<> selectionChanged_;
};

}  // namespace vuro
