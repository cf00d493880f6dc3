#pragma once

#include "base/Signal.h"
#include "engine/Director.h"

namespace vuro {

// Opens the window and shows the splash. Half a second of frames later the main entry follows by itself.
void startClient(Director::Options view);

// The main entry has run to its end: the features stand.
Signal<>& mainEntered();

}  // namespace vuro
