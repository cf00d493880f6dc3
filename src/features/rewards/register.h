#pragma once

namespace vuro {

class Features;

// The reward hub, and its pages for signing in, gifts, recharging, cards and offers.
void registerRewards(Features& features);

}  // namespace vuro
