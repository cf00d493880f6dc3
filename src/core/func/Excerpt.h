#pragma once

#include "base/Value.h"

namespace vuro {

// The start of a value, for the log: writing out all of a huge message would hold up the client.
Value excerpt(const Value& value);

}  // namespace vuro
