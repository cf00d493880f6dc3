#pragma once

namespace vuro {

class Features;

// From here on the engine's objects are BaseObjects, and 2D bodies are looked up in the animation table.
void registerWorldObjects(Features& features);

}  // namespace vuro
