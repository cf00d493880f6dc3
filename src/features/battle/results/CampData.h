#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// The health that the player's fighters keep between the fights of a camp battle.
class CampData {
public:
    static CampData& getInstance();

    void setPetHpData(const Value& healthByOid);
    double getPetHpPercentByPetId(int64_t oid) const;
    bool isPetDead(int64_t oid) const { return healthOf(oid) == 0; }
    void clear() { hpData.reset(); }

    Signal<> changed;

private:
    std::optional<int64_t> healthOf(int64_t oid) const;

    std::optional<std::map<int64_t, int64_t>> hpData;  // -1: untouched
};

}  // namespace vuro
