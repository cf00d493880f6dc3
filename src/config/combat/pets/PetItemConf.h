#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace vuro {

// The card through which a pet is obtained.
struct PetItemRow {
    int petId = 0, itemId = 0;
    std::string_view petName;
};

namespace PetItemConf {

std::optional<PetItemRow> getDataByPetId(int petId);
std::vector<PetItemRow> getTbData();

}  // namespace PetItemConf

}  // namespace vuro
