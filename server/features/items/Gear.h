#pragma once

#include "base/Signal.h"
#include "server/Attributes.h"
#include "server/features/items/Belongings.h"

// What roles, pets and the baby companion wear. A `petoid` is a pet's oid, or kBabyPetOid.
namespace vuro::server {

Attributes bonusesOf(const std::vector<ItemRecord>& pieces);
int preciousMark(const ItemRecord& item);  // on what is hard to get again: the client asks before it is given away

std::string_view objectionToWearing(const Role& role, const ItemRow& row);  // empty: none
void wear(Player& player, int64_t oid, int pos);
void takeOff(Player& player, const ItemRecord& piece);

Value wornByPet(const Role& role, int64_t petoid);  // the `equip` of its record
Attributes petBonuses(const Role& role, int64_t petoid);
bool returnPetEquipment(Player& player, int64_t petoid);  // before the pet leaves; refuses when there is no room

// Services of NPCs. The pieces are any for about the role's level.
void forgePetEquipment(Player& player);
void forgeDivineEquipment(Player& player);
void joinDivineShards(Player& player);

// The service through which the features that own such wearers join in.
struct PetWearers {
    // The level up to which it may wear things; nothing for one that the role doesn't have.
    std::vector<std::function<std::optional<int>(const Role&, int64_t petoid)>> levelOf;
    Signal<Player&, int64_t> changed;  // its record has to be sent again
};

}  // namespace vuro::server
