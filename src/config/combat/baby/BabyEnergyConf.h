#pragma once

#include <string_view>

namespace vuro {

// A specialty of the baby companion.
struct BabyEnergyRow {
    int id = 0;
    std::string_view name;
    int icon = 0;           // of an item
    std::string_view desc;  // rich text
};

namespace BabyEnergyConf {
const BabyEnergyRow* getInfo(int id);  // 1 to 5
}

}  // namespace vuro
