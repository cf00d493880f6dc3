#pragma once

#include "world/object/BaseObject.h"

// Figures with names that stroll about for ever, to see and to measure a busy map. They need a loaded map and nothing
// else of the test mode.
namespace vuro::localtest {

// It stays in the view that has the cell in its middle. The number chooses its look and name.
BaseObject* placeWalker(int number, Cell around);

// They arrive a few in each frame, as a server's would. A map switch or the next call ends the arrivals.
void placeCrowd(int count, Cell around);

}  // namespace vuro::localtest
