/*
 * Keeps characters with their pen positions in design units and turns them into textured quads,
 * separately for each layer, when that layer is drawn. Quads are kept until the text, the effects
 * or the scale change. They share ownership of their textures, which protects these from
 * Font::removeUnusedGlyphs().
 */
#include "engine/text/GlyphRun.h"

#include "base/Utf8.h"

namespace vuro {

void GlyphRun::clear() {
    characters_.clear();
    layers_ = {};
}

void GlyphRun::addLine(std::string_view line, float size, Vec2 lowerLeft) {
    Vec2 pen = lowerLeft + Vec2(0, Font::baseline(size));
    for (size_t at = 0; at < line.size();) {
        const char32_t code = utf8::next(line, at);
        characters_.push_back({code, size, pen});
        pen.x += Font::advance(code, size);
    }
    layers_ = {};
}

void GlyphRun::setEffects(float outline, float shadowBlur, float boldness) {
    // Callers may set the effects before every drawing; only a real change costs new quads.
    if (outline != outline_ || shadowBlur != shadowBlur_ || boldness != boldness_) layers_ = {};
    outline_ = outline;
    shadowBlur_ = shadowBlur;
    boldness_ = boldness;
}

GlyphRun::Shapes GlyphRun::shapesOf(Layer layer, float pixelsPerUnit) const {
    Shapes shapes{pixelsPerUnit};
    Font::GlyphStyle style{.outline = (boldness_ + (layer == Layer::Fill ? 0 : outline_)) * pixelsPerUnit,
                           .blur = layer == Layer::Shadow ? shadowBlur_ * pixelsPerUnit : 0};
    for (const auto& [code, size, pen] : characters_) {
        style.size = size * pixelsPerUnit;
        const auto [texture, offset, colored] = Font::glyph(code, style);
        // Blanks have no texture, and emoji appear in the fill alone.
        if (!texture || (colored && layer != Layer::Fill)) continue;
        // Glyphs are measured in pixels and go back to design units here: at 2 pixels per unit, a
        // texture 48 wide covers 24.
        const Rect target(pen + offset / pixelsPerUnit, texture->size() * (1 / pixelsPerUnit));
        shapes.quads.push_back({texture, target, colored});
    }
    return shapes;
}

void GlyphRun::draw(Renderer& renderer, const Transform& toWindow, Color color, Layer layer) {
    if (!renderer.draws() || color.a == 0) return;
    Shapes& shapes = layers_[size_t(layer)];
    // A layer not yet built has a scale of 0, which differs from the renderer's and so gets it
    // built.
    if (shapes.pixelsPerUnit != renderer.pixelsPerUnit()) shapes = shapesOf(layer, renderer.pixelsPerUnit());
    for (const auto& [texture, target, colored] : shapes.quads) {
        renderer.drawTexture(*texture, texture->bounds(), target, toWindow,
                             colored ? kWhite.withAlpha(color.a) : color);
    }
}

}  // namespace vuro
