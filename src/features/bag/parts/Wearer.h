#pragma once

#include <string>

#include "model/items/BackpackData.h"

namespace vuro {

// A pet or the baby companion, as the bag's pet panel shows it.
struct Wearer {
    int64_t oid = 0;  // the baby has the player's own
    int id = 0;       // of PetsConf; for the baby the body of its head
    bool baby = false, isFight = false, bind = false;
    std::string name;
    int level = 0;  // up to which it may wear things
    int body = 0, cl = 0, tr = 0;
    int64_t degree = 0;
    ItemList equip;
    std::vector<double> attributes;  // in the order of AbilityKeysConf

    static std::optional<Wearer> of(int64_t oid);
    static std::vector<Wearer> all();  // the fighting pet, the baby, the other pets
};

}  // namespace vuro
