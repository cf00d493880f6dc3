#pragma once

#include <span>

#include "server/Attributes.h"
#include "server/Saved.h"
#include "server/features/Skills.h"

namespace vuro::server {

class Player;

struct Pet {
    int64_t oid = 0;
    int id = 0;  // of PetsConf
    int level = 1;
    int64_t exp = 0;
    std::array<int, 5> aptitudes{};  // in the order of the row's factor lists
    std::vector<int> gifts;          // passive skills that a wash has drawn in place of the row's
    SAVED_FIELDS(oid, id, level, exp, aptitudes, gifts)

    std::string_view name() const;
    int body() const;
    SkillLevels skills() const;  // active and passive
};

// Pointers and spans last until the role gains or loses a pet.
std::span<const Pet> petsOf(const Role& role);
const Pet* findPet(const Role& role, int64_t oid);
const Pet* fightingPetOf(const Role& role);
Attributes attributesOf(const Role& role, const Pet& pet);
Value petRecord(const Role& role, const Pet& pet);

int roomForPets(const Role& role);
inline bool hasRoomForPet(const Role& role) { return roomForPets(role) > 0; }

// These tell the client. A pet never gets above its owner's level.
const Pet* grantPet(Player& player, int petId, int level = 1);  // null, and a notice, without room or row
bool takePet(Player& player, int64_t oid);                      // false when it isn't his, or its gear has no room
void grantPetExp(Player& player, int64_t oid, int64_t exp);
void sendPet(const Player& player, const Pet& pet);

// An NPC's service: for silver, a pet of a kind that the role's level allows and that he lacks.
void adoptPet(Player& player);

}  // namespace vuro::server
