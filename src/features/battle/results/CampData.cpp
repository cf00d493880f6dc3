/*
 * Keeps the health sent for a camp battle and turns it into a percentage of each fighter's
 * maximum.
 */
#include "features/battle/results/CampData.h"

#include <algorithm>

#include "model/pets/ObjInfoData.h"
#include "model/pets/StarGeneralData.h"

namespace vuro {

namespace {

constexpr int64_t kUntouched = -1;

// Takes the general's own attribute if there is one, else the record's MHP, else 100.
double maximumHealth(int64_t oid) {
    const StarGeneralData& generals = StarGeneralData::getInstance();
    if (const auto health = generals.getSSAttr(generals.getIndexByOid(oid), 2, 1); !health.empty()) return health[0];
    const PetRecord* record = ObjInfoData::getInstance().getInfoByOid(oid);
    return record && record->numbers.contains("MHP") ? record->number("MHP") : 100;
}

}  // namespace

CampData& CampData::getInstance() {
    static CampData instance;
    return instance;
}

void CampData::setPetHpData(const Value& healthByOid) {
    // Replaces the whole map: an oid missing from the new message counts as untouched again.
    hpData.emplace();
    for (const auto& [oid, health] : healthByOid.entries()) (*hpData)[oid.toInt64()] = health.toInt64();
    changed();
}

// Without any data 0, untouched 100; health 50 of 200 gives 25. The floor of 1 prevents division
// by zero.
double CampData::getPetHpPercentByPetId(int64_t oid) const {
    if (!hpData) return 0;
    const int64_t health = healthOf(oid).value_or(kUntouched);
    if (health == kUntouched) return 100;
    return std::clamp(100 * static_cast<double>(health) / std::max(maximumHealth(oid), 1.0), 0.0, 100.0);
}

std::optional<int64_t> CampData::healthOf(int64_t oid) const {
    return hpData && hpData->contains(oid) ? std::optional(hpData->at(oid)) : std::nullopt;
}

}  // namespace vuro
