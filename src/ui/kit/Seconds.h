#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Node.h"

namespace vuro {

// Once a second, in place of the node's other actions, until `tick` answers false. It is told the seconds that have
// really passed: they jump after the client was suspended, and don't when the date is changed.
void everySecond(Node& node, std::function<bool(int64_t passed)> tick);
void nowAndEverySecond(Node& node, const std::function<bool()>& tick);

}  // namespace vuro
