#pragma once

#include <span>

namespace vuro {

// The range of a special attribute of equipment.
struct EquipSpecialAttrRow {
    int qua = 0, lv = 0, mykey = 0;
    int minvalue = 0, maxvalue = 0;
};

namespace EquipSpecialAttrConf {
std::span<const EquipSpecialAttrRow> data();
const EquipSpecialAttrRow* getInfo(int qua, int lv, int mykey);
}  // namespace EquipSpecialAttrConf

}  // namespace vuro
