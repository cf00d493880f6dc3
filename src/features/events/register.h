#pragma once

namespace vuro {

class Features;

// The timed events: pages of the reward hub, and the records behind them.
void registerEvents(Features& features);

}  // namespace vuro
