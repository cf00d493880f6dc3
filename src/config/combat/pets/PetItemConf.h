/*
 * Finds the card of one pet, or collects those of all pets in the order of the pet table.
 */
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "config/combat/PetsConf.h"

namespace vuro {

// The card through which a pet is obtained.
struct PetItemRow {
    int petId = 0, itemId = 0;
    std::string_view petName;
};

namespace PetItemConf {

inline std::optional<PetItemRow> getDataByPetId(int petId) {
    const PetRow* pet = PetsConf::getPetsDataByPetId(petId);
    // Must come before itemId[0], which needs at least one item. An unknown pet and one without
    // items get the same empty answer.
    if (!pet || pet->itemId.empty()) return std::nullopt;
    return PetItemRow{pet->id, pet->itemId[0], pet->name};
}

inline std::vector<PetItemRow> getTbData() {
    std::vector<PetItemRow> cards;
    for (const PetRow& pet : PetsConf::data()) {
        if (const auto card = getDataByPetId(pet.id)) cards.push_back(*card);
    }
    return cards;
}

}  // namespace PetItemConf

}  // namespace vuro
