#pragma once

#include "base/Value.h"

// A recorded fight: its messages go to the battle handlers, a round at a time.
namespace vuro {

void videoPlay(const Value& replay);
void runVideo();  // up to the next round result
void dropReplay();

}  // namespace vuro
