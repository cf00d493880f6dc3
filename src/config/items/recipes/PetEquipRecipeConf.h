#pragma once

#include <span>

#include "config/SmallList.h"
#include "config/items/RowRules.h"
#include "config/world/RowText.h"

namespace vuro {

struct PetEquipRecipeRow {
    int id = 0;  // the piece's item id
    RowText name;
    int sortIndex = 0, cost = 0;
    MaterialNeed stuffId_1, stuffId_2, stuffId_3, stuffId_4;
    SmallList<AttributeRange, 2> quality_0, quality_1, quality_2, quality_3, quality_4;
    // What the special attributes of a piece of each quality are drawn from.
    std::span<const AttributeRange> qualityTs_0, qualityTs_1, qualityTs_2, qualityTs_3, qualityTs_4;
};

namespace PetEquipRecipeConf {

std::span<const PetEquipRecipeRow> getTbData();
const PetEquipRecipeRow* getDataById(int id);
const PetEquipRecipeRow* getTbDataByIndex(int position);  // from 1

}  // namespace PetEquipRecipeConf

}  // namespace vuro
