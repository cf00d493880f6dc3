#pragma once

#include "base/Value.h"

namespace vuro {

// The server opens a screen by its `uikey`, mostly as the answer to an NPC's service.
void s2cShowUiFn(const Value& request);

}  // namespace vuro
