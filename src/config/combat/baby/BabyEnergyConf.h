#pragma once

#include <span>
#include <string_view>

namespace vuro {

// A specialty of the baby companion.
struct BabyEnergyRow {
    int id = 0;
    std::string_view name;
    int icon = 0;              // of an item
    int common = 0, rare = 0;  // the items that it makes
    std::string_view desc;     // rich text
};

namespace BabyEnergyConf {
std::span<const BabyEnergyRow> data();
const BabyEnergyRow* getInfo(int id);  // 1 to 5
}  // namespace BabyEnergyConf

}  // namespace vuro
