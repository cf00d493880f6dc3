#pragma once

#include <span>

#include "server/Goods.h"

namespace vuro::server {

// A feature asks this of its own choice of prizes when it registers. Throws for one that could only be sold.
void mustBeOfUse(std::span<const ItemAmount> prizes);
inline void mustBeOfUse(const ItemAmount& prize) { mustBeOfUse({&prize, 1}); }

}  // namespace vuro::server
