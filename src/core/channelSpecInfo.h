#pragma once

namespace vuro {

// Tells the file look-up under which names a channel build ships its resources: by "res/config/reskey.csv" (kind,
// name prefix, extension), and by fixed values for four iOS sub-channels. Once, at start.
void loadChannelSpecInfo();

}  // namespace vuro
