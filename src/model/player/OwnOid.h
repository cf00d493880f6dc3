#pragma once

#include <cstdint>

namespace vuro {

// The own player's object id, from the enter-map record on; 0 before.
inline int64_t ownOid = 0;

}  // namespace vuro
