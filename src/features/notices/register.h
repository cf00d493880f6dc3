#pragma once

namespace vuro {

class Features;

// What the server tells and asks the player.
void registerNotices(Features& features);

}  // namespace vuro
