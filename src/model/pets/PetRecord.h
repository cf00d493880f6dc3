#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "base/Value.h"

namespace vuro {

// A pet, star general or baby companion that a player owns, as far as lists and cells show it.
struct PetRecord {
    int64_t oid = 0;
    int id = 0;  // key of PetsConf
    std::optional<int> level;
    std::optional<int> tr;  // precious
    int bind = 0;
    int evo = 0;  // 1: has advanced

    // Nothing for anything but a table.
    static std::optional<PetRecord> from(const Value& record);
    static std::optional<PetRecord> ofOid(int64_t oid);  // from the store of owned fighters
};

namespace Func {

// By table: higher quality, then lower unlock level, then lower id. Else by the owned pets' records: higher level,
// then higher unlock level. Pets without a row or record keep their places.
void sortPetList(std::span<PetRecord> pets, bool byTable = false);

}  // namespace Func

}  // namespace vuro
