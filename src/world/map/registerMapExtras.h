#pragma once

namespace vuro {

class Features;

// All around the map switch: statues, look, music, background, lights.
void registerMapExtras(Features& features);

}  // namespace vuro
