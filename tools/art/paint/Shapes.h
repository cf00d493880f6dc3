#pragma once

#include <cairo.h>

#include "art/paint/Glyphs.h"
#include "base/Value.h"

namespace vuro::art {

// Sets the path to the layer's shape. A layer that names none covers the picture, less its "inset".
void traceShape(cairo_t* pen, const Value& layer, double pictureWidth, double pictureHeight);

Lettering letteringOf(const Value& layer);

}  // namespace vuro::art
