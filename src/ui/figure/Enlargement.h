#pragma once

#include "config/world/BodyIds.h"
#include "config/world/roles/JobClassConf.h"

namespace vuro {

// The figure of a body with a class row comes enlarged by this much.
inline float screenEnlargementOf(int64_t body) {
    const JobClassRow* row = JobClassConf::getClass(roleNumber(body) > 0 ? roleNumber(body) : body);
    return row ? row->defUISize : 1;
}

}  // namespace vuro
