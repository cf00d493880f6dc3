#pragma once

#include <cairo.h>

#include <string_view>

#include "art/paint/Picture.h"

namespace vuro::art {

struct Lettering {
    double size = 24;
    double bold = 0;     // pixels added to each stroke
    double slant = 0;    // 0.2 is italic
    double spacing = 0;  // pixels between characters
    double fit = 0;      // a longer line is narrowed to this width
};

double lineWidth(std::string_view line, const Lettering& lettering);
// Adds the outlines to the path, each line centred on x = 0 and all of them on y = 0.
void traceText(cairo_t* pen, std::string_view text, const Lettering& lettering);

// The text's first character, 136 × 128 pixels.
Picture emojiPicture(std::string_view text);

}  // namespace vuro::art
