#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "config/items/EquipConf.h"

namespace vuro::Func {

struct ItemAndCount {
    int itemid = 0;
    std::optional<int> count;
    bool operator==(const ItemAndCount&) const = default;
};
// "1001,2,1002,5"; "0" and "" name no items.
std::vector<ItemAndCount> parseItemKey(std::string_view text);

struct MaterialCheck {
    bool enough = false;
    int kinds = 0;
    bool obtainable = false;  // not enough, but all that is short drops in open missions
    bool operator==(const MaterialCheck&) const = default;
};

// Whether the bag holds all of a list that isn't empty.
MaterialCheck checkMaterialCombinAble(std::span<const MaterialNeed> materials);
// Whether this many can be made from the bag, also by making their materials first.
MaterialCheck checkMaterialCombinAble2(int itemId, int count);
bool missionIsOpen(int index);  // passed, or the next one to fight
// Whether the item drops in a mission that the player can enter.
bool checkMaterialLevelOpen(int itemId);

}  // namespace vuro::Func
