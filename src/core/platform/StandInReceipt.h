#pragma once

#include <string_view>

namespace vuro {

// The receipt of the desktop's stand-in for a store is this and the pay server's order id.
inline constexpr std::string_view kStandInReceiptPrefix = "stand-in:";

}  // namespace vuro
