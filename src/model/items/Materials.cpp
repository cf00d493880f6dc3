/*
 * Decides whether materials suffice for crafting and whether what is short can be won in missions.
 * checkRecipe follows recipes downwards, taking off what the bag holds at each level, and asks
 * checkMaterialLevelOpen about items that have no recipe. Nothing is taken from the bag.
 */
#include "model/items/Materials.h"

#include "base/Text.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "model/items/BackpackData.h"
#include "model/tasks/MissionData.h"

namespace vuro::Func {
namespace {

// Deeper than any real recipe; ends one that needs itself.
constexpr int kDeepestRecipe = 8;

int64_t inBag(int itemId) { return BackpackData::getCountByItemId(itemId); }

MaterialCheck checkRecipe(int itemId, int64_t count, int depth) {
    const EquipMaterialRow* recipe = EquipMaterialsConf::getEquipMaterialsDataById(itemId);
    // An item without a recipe can't be made, so `enough` stays false and only the missions are
    // asked. The depth limit ends here as well.
    if (!recipe || recipe->materials.empty() || depth > kDeepestRecipe)
        return {.obtainable = checkMaterialLevelOpen(itemId)};

    int shortKinds = 0, makeable = 0, obtainable = 0;
    for (const auto& [material, perPiece] : recipe->materials) {
        // For 2 pieces at 3 each with 4 in the bag, 2 are missing, and only those 2 are looked for
        // further down.
        const int64_t missing = perPiece * count - inBag(material);
        if (missing <= 0) continue;
        const MaterialCheck check = checkRecipe(material, missing, depth + 1);
        ++shortKinds;
        makeable += check.enough;
        obtainable += check.obtainable;
    }
    // With nothing short both counts are 0, which makes this true.
    const bool enough = makeable == shortKinds;
    return {enough, int(recipe->materials.size()), !enough && obtainable == shortKinds};
}

}  // namespace

std::vector<ItemAndCount> parseItemKey(std::string_view text) {
    std::vector<ItemAndCount> items;
    if (text.empty() || text == "0") return items;
    const std::vector<std::string> numbers = split(text, ",");
    // Takes the numbers in pairs; an odd one at the end becomes an item without a count, as 1002
    // in "1001,2,1002".
    for (size_t i = 0; i < numbers.size(); i += 2) {
        items.push_back(
            {Value(numbers[i]).toInt(), i + 1 < numbers.size() ? Value(numbers[i + 1]).maybeInt() : std::nullopt});
    }
    return items;
}

MaterialCheck checkMaterialCombinAble(std::span<const MaterialNeed> materials) {
    const auto held = [](const MaterialNeed& need) { return inBag(need.itemId) >= need.count; };
    // The first test is needed because all_of is true for an empty list.
    return {!materials.empty() && std::ranges::all_of(materials, held), int(materials.size())};
}

MaterialCheck checkMaterialCombinAble2(int itemId, int count) { return checkRecipe(itemId, count, 0); }

bool missionIsOpen(int index) {
    // An index without a mission is refused before the player's progress is looked at.
    if (!MissionEntryConf::getDataByIndex(index)) return false;
    return MissionData::getStarById(index) > 0 || MissionData::state().maxNormalIndex == index ||
           MissionData::isReached(index);
}

bool checkMaterialLevelOpen(int itemId) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
    // One open mission is enough; an item without a row or chapters drops nowhere.
    return row && std::ranges::any_of(row->chapter, missionIsOpen);
}

}  // namespace vuro::Func
