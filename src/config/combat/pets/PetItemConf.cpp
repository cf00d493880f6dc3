/*
 * Derives the cards from the pet table: the first item of a pet is its card, and pets without
 * items are left out of the list.
 */
#include "config/combat/pets/PetItemConf.h"

#include "config/combat/PetsConf.h"

namespace vuro {

std::optional<PetItemRow> PetItemConf::getDataByPetId(int petId) {
    const PetRow* pet = PetsConf::getPetsDataByPetId(petId);
    if (!pet || pet->itemId.empty()) return std::nullopt;
    return PetItemRow{pet->id, pet->itemId[0], pet->name};
}

std::vector<PetItemRow> PetItemConf::getTbData() {
    std::vector<PetItemRow> cards;
    for (const PetRow& pet : PetsConf::data()) {
        if (const auto card = getDataByPetId(pet.id)) cards.push_back(*card);
    }
    return cards;
}

}  // namespace vuro
