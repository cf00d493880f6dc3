#pragma once

#include "config/items/ItemsConf.h"

// The item table stands in one file for each kind, each sorted by id; the icons in res/art/items likewise.
namespace vuro::itemKinds {

using ItemRows = std::span<const ItemRow>;

extern const ItemRows kEquipmentRows;    // what a role wears, outside the lines
extern const ItemRows kPetGoodsRows;     // what pets and star generals eat, learn and wear
extern const ItemRows kPetCardsRows;     // what brings a pet or a star general
extern const ItemRows kMaterialsRows;    // what other things are made or improved with
extern const ItemRows kLooksRows;        // mounts, wings and fashions, and what improves them
extern const ItemRows kConsumablesRows;  // potions, gifts and all else that is used up from the bag
extern const ItemRows kValuablesRows;    // currencies, tokens and what is only sold
extern const ItemRows kFestivalRows;     // goods of festivals and events
extern const ItemRows kChildrenRows;     // goods of the home and its child
extern const ItemRows kTaskGoodsRows;    // what tasks and guilds hand out and ask for

// These follow from rules.
extern const ItemRows kEquipmentLineRows;  // the tiers of a role's and a pet's equipment, rings and necklaces
extern const ItemRows kCraftingRows;       // materials of star equipment, forging scrolls, herbs, ores, hides
extern const ItemRows kSkillBookRows;      // one for each skill of pets
extern const ItemRows kPrizeRows;          // packs and trophies of contests
extern const ItemRows kStarStonesRows, kStarStoneKindRows;

}  // namespace vuro::itemKinds
