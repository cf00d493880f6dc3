#pragma once

#include <span>
#include <string_view>

#include "config/items/RowRules.h"

namespace vuro {

// A festival food.
struct ItemsMakeRecipeRow {
    int id = 0;  // the food's item id
    std::string_view name;
    int actType = 0;  // 1 mid-autumn, 2 dragon-boat
    int sortIndex = 0;
    MaterialNeed stuffId_1, stuffId_2, stuffId_3, stuffId_4;
};

namespace ItemsMakeRecipeConf {

std::span<const ItemsMakeRecipeRow> getTbData();
const ItemsMakeRecipeRow* getDataById(int id);
const ItemsMakeRecipeRow* getTbDataByIndex(int position);  // from 1

}  // namespace ItemsMakeRecipeConf

}  // namespace vuro
