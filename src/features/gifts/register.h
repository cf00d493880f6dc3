#pragma once

namespace vuro {

class Features;

// The reward hub's gift pages, and the gift windows that stand beside the hub.
void registerGifts(Features& features);

}  // namespace vuro
