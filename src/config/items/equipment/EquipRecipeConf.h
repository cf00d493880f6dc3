#pragma once

#include <span>

#include "config/items/equipment/EquipLines.h"

namespace vuro {

// What forging a piece takes, and what can come of it.
struct EquipRecipeRow {
    int id = 0;  // the piece's item id
    RowText name;
    int cost = 0, sortIndex = 0;
    MaterialNeed stuffId_1, stuffId_2, stuffId_3, stuffId_4;
    SmallList<AttributeRange, 2> quality_0, quality_1, quality_2, quality_3, quality_4;
    int maxStoneLv = 0;
    RowText stoneInlayDesc;
    SmallList<int, 5> stoneSubType;
    SmallList<int, 5> maxStoneLvId;  // the family row of each stone kind; empty where no stone fits
};

namespace EquipRecipeConf {

std::span<const EquipRecipeRow> getTbData();  // line by line, not by id
const EquipRecipeRow* getDataById(int id);
const EquipRecipeRow* getTbDataByIndex(int position);  // from 1

}  // namespace EquipRecipeConf

}  // namespace vuro
