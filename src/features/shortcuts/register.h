#pragma once

namespace vuro {

class Features;

// The home screen's strip of timed offers and events.
void registerShortcuts(Features& features);

}  // namespace vuro
