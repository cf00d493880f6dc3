#pragma once

#include <map>
#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/items/RowRules.h"

namespace vuro {

struct EquipProperty {
    int key = 0;    // the attribute's index less one
    int value = 0;  // in tenths
};

// One step of a line of star equipment. The same line's next quality has the next id.
struct EquipRow {
    int id = 0, star = 0;
    int quality = 0, level = 1;
    std::string_view name, desc;
    int icon = 0;
    SmallList<MaterialNeed, 4> materials;   // for the step to the next row
    SmallList<EquipProperty, 4> propertys;  // what this step adds
    SmallList<int, 4> stoneType, maxStoneLv;
    std::string_view stoneInlayDesc;
    int job = 1, type = 0, cost = 500;
};

namespace EquipConf {

std::span<const EquipRow> data();
const EquipRow* getEquipDataById(int id, int star);
const EquipRow* nextStep(int id, int star);  // null at the top of the line

// The sums over all steps up to this one, by property key.
std::map<int, int> getEquipPropertys(int id, int star);

}  // namespace EquipConf

struct DroppingStage {
    int id = 0;
    std::string_view name;
};

struct EquipMaterialRow {
    int id = 0;
    std::string_view name;
    SmallList<MaterialNeed, 4> materials;  // one is made from these; empty: only dropped
    SmallList<DroppingStage, 2> level;
    int icon = 0;
    int cost = 0;
};

namespace EquipMaterialsConf {

std::span<const EquipMaterialRow> data();
const EquipMaterialRow* getEquipMaterialsDataById(int itemId);

}  // namespace EquipMaterialsConf

}  // namespace vuro
