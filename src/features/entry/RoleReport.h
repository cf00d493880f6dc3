#pragma once

#include <vector>

#include "base/Value.h"

namespace vuro {

// The 22 values by which a channel's SDK knows the role. Two of them are the fields "1" and "2" of the server's record.
std::vector<Value> roleReport(const Value& record);

// The role is in the world: the SDK hears of it once a sign-in, and once of its creation.
void S47(const Value& record);

}  // namespace vuro
