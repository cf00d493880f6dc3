#pragma once

#include "art/Palette.h"
#include "art/paint/Picture.h"
#include "base/Value.h"

namespace vuro::art {

// Paints a list of layers as res/art/README.md describes them, the first one lowest.
Picture paint(const Value& layers, int width, int height, const Palette& palette);

// The same for {"size": [w, h], "layers": […]}.
Picture paint(const Value& recipe, const Palette& palette);

}  // namespace vuro::art
