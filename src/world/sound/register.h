#pragma once

namespace vuro {

class Features;

// Gives the sound manager its table of spoken lines.
void registerSound(Features& features);

}  // namespace vuro
