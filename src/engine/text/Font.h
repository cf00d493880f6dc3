#pragma once

#include <string_view>

#include "engine/render/Texture.h"

// The one typeface: a CJK face, then further faces for the characters that it lacks, colour emoji among them.
// Sizes and measures are design units. Measures are whole and add up: a text is as wide as its pieces together.
namespace vuro::Font {

float advance(char32_t character, float size);
float width(std::string_view line, float size);
float lineHeight(float size);
float baseline(float size);  // above the line's bottom

// In pixels of the screen.
struct GlyphStyle {
    float size = 0;
    float outline = 0;  // the shape grows by this much
    float blur = 0;
};

struct Glyph {
    TexturePtr texture;  // white unless `colored`; null for a blank
    Vec2 offset;         // of its lower left from the pen on the baseline, in pixels
    bool colored = false;
};

Glyph glyph(char32_t character, const GlyphStyle& style);
void removeUnusedGlyphs();

// The same as pixels, drawn anew.
struct GlyphImage {
    Image image;
    Vec2 offset;
    bool colored = false;
};

GlyphImage rasterize(char32_t character, const GlyphStyle& style);

}  // namespace vuro::Font
