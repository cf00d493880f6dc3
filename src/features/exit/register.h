#pragma once

namespace vuro {

class Features;

// The exit window, and the two ways to it: the Back key and the platform's exit event.
void registerExit(Features& features);

}  // namespace vuro
