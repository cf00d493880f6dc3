#pragma once

#include <span>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"

namespace vuro {

// A specialty of the baby companion.
struct BabyEnergyRow {
    int id = 0;
    std::string_view name;
    int icon = 0;                     // of an item
    SmallList<ItemAmount, 7> yields;  // a making brings one of them
    std::string_view desc;            // rich text
};

namespace BabyEnergyConf {
std::span<const BabyEnergyRow> data();
const BabyEnergyRow* getInfo(int id);  // 1 to 5
}  // namespace BabyEnergyConf

}  // namespace vuro
