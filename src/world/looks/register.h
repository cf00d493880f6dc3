#pragma once

namespace vuro {

class Features;

// The script messages that change how world objects look, and the effects that some bodies always carry.
void registerLooks(Features& features);

}  // namespace vuro
