#pragma once

#include <cmath>
#include <cstdint>

namespace vuro {

// How many seconds a span has, the last of which may be a part. What an uptime's rounding adds doesn't count.
inline int64_t begunSeconds(double span) { return static_cast<int64_t>(std::ceil(span - 0.001)); }

}  // namespace vuro
