#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/items/RowRules.h"

namespace vuro {

struct DrugFormulaRow {
    int id = 0;  // the potion's item id
    std::string_view name, desc;
    int cost = 0, sortIndex = 0;
    SmallList<MaterialNeed, 3> stuff;
    MaterialNeed spStuff = {610, 1};
};

namespace DrugFormulaConf {

std::span<const DrugFormulaRow> getTbData();
const DrugFormulaRow* getDataById(int id);
const DrugFormulaRow* getTbDataByIndex(int position);  // from 1

}  // namespace DrugFormulaConf

}  // namespace vuro
