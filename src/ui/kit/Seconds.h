#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Node.h"

namespace vuro {

// Once a second, in place of the node's other actions, until `tick` answers false. It is told the seconds that have
// really passed: they jump after the client was suspended, and don't when the date is changed.
void everySecond(Node& node, std::function<bool(int64_t passed)> tick);
// Tells the seconds that are left, now and at each change, last of all 0.
void countDown(Node& node, int seconds, std::function<void(int left)> show);

// For what is worked out from the server's clock: they follow its jumps, since after whole seconds one would now and
// then be left out.
void nowAndEverySecond(Node& node, std::function<bool()> tick);
double untilNextSecond();

}  // namespace vuro
