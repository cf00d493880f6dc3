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
void nowAndEverySecond(Node& node, const std::function<bool()>& tick);

// Till the server's clock jumps, for what is drawn anew each second: after whole seconds it would now and then leave
// out one.
double untilNextSecond();

}  // namespace vuro
