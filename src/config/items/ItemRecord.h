#pragma once

#include <cstdint>
#include <optional>

#include "base/Value.h"

namespace vuro {

// One stack or piece that a player holds.
struct ItemRecord {
    int64_t oid = 0;
    int id = 0;
    int count = 0;
    int type = 0;
    int pos = 0;   // the place that holds it
    int grid = 0;  // cell in that place, from 1
    int quality = 0;
    int bind = 0;
    int tr = 0;                        // precious
    int64_t ft = 0;                    // server second from which it may be offered on the market
    int esra = 0;                      // rising-star level
    std::optional<int> elb, ela;       // spirit infusion: level and skill
    std::optional<int64_t> petoid;     // the pet that wears it; 1 for the baby companion
    std::optional<double> d2, degree;  // score of equipment; of a cloak

    // Takes the wire keys "1" to "10" as well as the fields' names. Nothing for anything but a table.
    static std::optional<ItemRecord> from(const Value& record);
    Value toValue() const;  // under the fields' names

    bool operator==(const ItemRecord&) const = default;
};

}  // namespace vuro
