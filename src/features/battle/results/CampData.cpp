#include "features/battle/results/CampData.h"

#include <algorithm>

#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int64_t kUntouched = -1;

double maximumHealth(int64_t oid) {
    const Value record = UIManager::callUIFunction("ObjInfoData", "getObjInfo", oid);
    return record["attr"][2].maybeNumber().value_or(record["MHP"].toNumber(100));
}

}  // namespace

CampData& CampData::getInstance() {
    static CampData instance;
    return instance;
}

void CampData::setPetHpData(const Value& healthByOid) {
    hpData.emplace();
    for (const auto& [oid, health] : healthByOid.entries()) (*hpData)[oid.toInt64()] = health.toInt64();
}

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
