#include "model/pets/PetRecord.h"

#include <algorithm>
#include <array>

#include "config/combat/PetsConf.h"
#include "core/Registry.h"

namespace vuro {
namespace {

using Rank = std::array<int64_t, 3>;  // the lower comes first

std::optional<Rank> rankByTable(const PetRecord& pet) {
    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    if (!row) return std::nullopt;
    return Rank{-row->quality, row->unlockLevel, row->id};
}

std::optional<Rank> rankOfOwned(const PetRecord& pet) {
    const auto owned = PetRecord::ofOid(pet.oid);
    if (!owned) return std::nullopt;
    const PetRow* row = PetsConf::getPetsDataByPetId(owned->id);
    return Rank{-int64_t(owned->level.value_or(0)), row ? -row->unlockLevel : 0};
}

}  // namespace

std::optional<PetRecord> PetRecord::from(const Value& record) {
    if (!record.isTable()) return std::nullopt;
    return PetRecord{.oid = record["oid"].toInt64(),
                     .id = record["id"].toInt(),
                     .level = record["level"].maybeInt(),
                     .tr = record["tr"].maybeInt(),
                     .bind = record["bind"].toInt(),
                     .evo = record["evo"].toInt()};
}

std::optional<PetRecord> PetRecord::ofOid(int64_t oid) {
    return from(Registry::instance().call("ObjInfoData", "getInfoByOid", {oid}));
}

void Func::sortPetList(std::span<PetRecord> pets, bool byTable) {
    std::vector<PetRecord*> places;
    std::vector<std::pair<Rank, PetRecord>> ranked;
    for (PetRecord& pet : pets) {
        const auto rank = byTable ? rankByTable(pet) : rankOfOwned(pet);
        if (!rank) continue;
        places.push_back(&pet);
        ranked.emplace_back(*rank, pet);
    }
    std::ranges::stable_sort(ranked, {}, [](const auto& entry) { return entry.first; });
    for (size_t i = 0; i < places.size(); ++i) *places[i] = ranked[i].second;
}

}  // namespace vuro
