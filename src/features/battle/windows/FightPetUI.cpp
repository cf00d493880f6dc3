#include "features/battle/windows/FightPetUI.h"

#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/windows/Pickers.h"
#include "model/baby/BabyData.h"
#include "ui/cells/PetGrid.h"
#include "ui/list/ReusingGrid.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

using TCombatUI::CallablePet;

constexpr Size kSlot{110, 115};
constexpr int kGirlBody = 20005, kBoyBody = 20004;

std::optional<CallablePet> callableBaby() {
    const BabyRecord& baby = BabyData::GetData();
    if (!TCombatUI::commands().mBabyFight || !baby.name) return std::nullopt;
    return CallablePet{.id = baby.sex == 1 ? kBoyBody : kGirlBody,
                       .level = baby.satiety ? int(int64_t{*baby.satiety} * (ObjectManager::myLevel() + 9) / 100)
                                             : baby.level.value_or(1),
                       .name = *baby.name,
                       .baby = true};
}

}  // namespace

void FightPetUI::AfterCreate() {
    placePicker(*this, 500);
    std::vector<CallablePet> pets = TCombatUI::GetMyPetList();
    if (const auto baby = callableBaby()) pets.insert(pets.begin(), *baby);
    InitData(pets);
}

void FightPetUI::showSample() {
    Show();
    InitData({{101, 1, 32, "鲁智深"}, {102, 2, 28, "武松"}, {201, 3, 12, "灰狼"}, {202, 4, 9, "灵狐"}});
}

void FightPetUI::InitData(const std::vector<CallablePet>& pets) {
    get("txtEmpty").setVisible(pets.empty());
    get("PanelList").removeChildren();
    InitGrid(
        get("PanelList"), pets.size(), kSlot, [] { return requireLayout("FightPetUnit"); },
        [this, pets](Widget& cell, int index) { createPetListUnit(cell, pets[index]); });
}

void FightPetUI::createPetListUnit(Widget& cell, const CallablePet& pet) {
    Node& holder = *cell.find("head");
    holder.removeChildren();
    PetGrid& head = *holder.add(PetGrid::createMS(pet.id, pet.baby));
    head.setLv(pet.level);
    head.setSize(holder.size());
    head.setPosition(holder.size().center());
    head.setTouchEnabled(false);
    cell.find<Widget>("txtName")->setText(pet.name);
    cell.setTag(pet.id);
    cell.setName(valueToString("pet", pet.id));
    onCellTouch(cell, [this, pet] {
        pet.baby ? TCombatUI::SetSelectBaby() : TCombatUI::SetSelectPet(pet.oid);
        Close();
    });
}

}  // namespace vuro
