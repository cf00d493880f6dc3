/*
 * Follows the ids and names kept in the recipe, equipment and market tables into the tables they
 * refer to, mostly the item table. A reference fails when its target is missing or, where the name
 * is stored twice, when the two names differ. The helpers at the top carry most of the checks and
 * let the loops go on after a failure, so one run lists many mismatches.
 */
#include <gtest/gtest.h>

#include "base/Value.h"
#include "config/combat/AbilityConf.h"
#include "config/items/ItemsConf.h"
#include "config/items/equipment/BadgeConf.h"
#include "config/items/equipment/CloakConf.h"
#include "config/items/equipment/EquipRecipeConf.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "config/items/equipment/QiHunConf.h"
#include "config/items/equipment/ShiZhuangConf.h"
#include "config/items/equipment/WeaponchangeConf.h"
#include "config/items/market/ItemShiChangTypesConf.h"
#include "config/items/market/SHItemConf.h"
#include "config/items/market/TreasureInfoConf.h"
#include "config/items/recipes/DrugFormulaConf.h"
#include "config/items/recipes/ItemsMakeRecipeConf.h"
#include "config/items/recipes/PetEquipRecipeConf.h"
#include "config/items/stones/StarStoneComposeConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

// Id 0 passes as an empty slot or "none". Taking a list lets a caller check several columns of one
// row in a single call.
void expectItems(std::initializer_list<int> ids) {
    for (int id : ids) EXPECT_TRUE(id == 0 || ItemsConf::getItemsDataByItemId(id)) << "item " << id;
}

// A missing item is compared as "no item", so it shows up as a name mismatch instead of a null
// access. Renaming an item means renaming it in the table that repeats the name too.
void expectNamed(int id, std::string_view name) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(id);
    EXPECT_EQ(item ? item->name : "no item", name) << id;
}

// Unused slots hold id 0 and pass; the counts are not checked.
void expectStuff(const auto& recipe) {
    expectItems({recipe.stuffId_1.itemId, recipe.stuffId_2.itemId, recipe.stuffId_3.itemId, recipe.stuffId_4.itemId});
}

TEST(ItemReferences, RecipesNameItemsThatExist) {
    for (const EquipRecipeRow& recipe : EquipRecipeConf::getTbData()) {
        expectStuff(recipe);
        for (int family : recipe.maxStoneLvId) EXPECT_TRUE(StarStoneComposeConf::getDataById(family));
        const EquipKind kind = EquipKind::of(recipe.id);
        // Tier 0 and tiers from kTiers upwards are exempt from the name check, but their materials
        // and stone families have been checked above.
        if (kind.tier > 0 && kind.tier < EquipLines::kTiers) expectNamed(recipe.id, recipe.name);
    }
    for (const PetEquipRecipeRow& recipe : PetEquipRecipeConf::getTbData()) {
        expectNamed(recipe.id, recipe.name);
        expectStuff(recipe);
    }
    for (const ItemsMakeRecipeRow& recipe : ItemsMakeRecipeConf::getTbData()) {
        expectNamed(recipe.id, recipe.name);
        expectStuff(recipe);
    }
    for (const DrugFormulaRow& formula : DrugFormulaConf::getTbData()) {
        expectItems({formula.id, formula.spStuff.itemId});
        for (const MaterialNeed& need : formula.stuff) expectItems({need.itemId});
    }
    for (const StarStoneComposeRow* family : StarStoneComposeConf::getTypeData()) {
        // A family is read through one of its members at level 150. A stone with nextId 0 passes,
        // as nothing follows it.
        for (const StarStoneComposeRow* stone : StarStoneComposeConf::getListData(family->id, 150))
            expectItems({stone->nextId, stone->stuffId});
    }
}

TEST(ItemReferences, EquipmentTablesNameWhatExists) {
    // The rows of one id are represented by the first; the names and materials of the others are
    // not looked at.
    for (const auto& [id, rows] : EquipShengXingConf::getData()) {
        expectNamed(id, rows[0].name);
        expectItems({rows[0].stuffId, rows[0].xlid.entry(1)});
    }
    for (const BadgeRow& badge : BadgeConf::data()) {
        expectItems({badge.needCount.itemId});
        EXPECT_TRUE(Files::exists(valueToString("itemsIcon/", badge.icon, ".png")));
    }
    for (const EquipMaterialRow& material : EquipMaterialsConf::data()) {
        // The table repeats the mission's name beside its index, and both have to agree.
        for (const auto& [id, name] : material.level) EXPECT_EQ(MissionEntryConf::getDataByIndex(id)->name, name);
    }
    for (const CloakStageAttrRow& row : CloakSpecialAttrConf::data())
        EXPECT_EQ(AbilityKeysConf::getTbDataByIndex(row.attkey)->name, row.name);
    for (const CloakStageAttrRow& row : CloakFightAttrConf::data())
        EXPECT_TRUE(AbilityFightKeys::getDataById(row.attkey));
    // Levels are tried from 1 until null comes back, so they must be consecutive to be covered.
    // The two loops with counters below work the same way.
    for (int level = 1; const QiHunLevelRow* row = QiHunCfgConf::getInfo(level); ++level)
        expectItems({row->BaseItem, row->RatingItem, row->ProtectItem});
    for (const QiHunXingWeiRow& position : QiHunXingWeiConf::getDataTb()) expectItems({position.xingWeiShiId});
    for (int id = 1; const ShiZhuangRow* fashion = ShiZhuangConf::getInfo(id); ++id) {
        for (int item : fashion->unlockid) expectItems({item});
    }
    // The counter is also the expected value: the weapons in row 3 must be items of job 3.
    for (int job = 1; const WeaponChangeRow* row = weaponChangeConf::getInfo(job); ++job) {
        for (int weapon : row->iteminfo) EXPECT_EQ(ItemsConf::getItemsDataByItemId(weapon)->job, job);
    }
}

TEST(ItemReferences, MarketsListItemsThatExist) {
    for (const TreasureRow& row : TreasureInfoConf::getData()) expectItems({row.id});
    // Both trees are taken by address so that one loop can serve them. Their icon columns hold
    // item ids, and 0 passes as no icon.
    for (const MarketTree* tree : {&ItemShiChangTypesConf(), &ItemShiChangGSTypesConf()}) {
        for (const MarketTypeRow& row : tree->confData()) expectItems({row.secondIcon, row.thirdIcon});
    }
    for (const auto& [id, row] : SHItemConf::getTbData()) {
        expectItems({id});
        // The subtype must belong to the row's own type; being known under another type is not
        // enough.
        EXPECT_TRUE(SHItemTypesConf::getDataByItemType(row.type)->subTypes.contains(row.subType));
    }
}

}  // namespace
}  // namespace vuro
