#pragma once

#include <string_view>

#include "base/Value.h"

namespace vuro {

// An XML property list: dictionaries and arrays become tables, true and false booleans, all else text. Nothing when
// it is damaged.
Value parsePlist(std::string_view xml);

}  // namespace vuro
