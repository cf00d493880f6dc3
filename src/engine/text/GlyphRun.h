#pragma once

#include <string_view>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/text/Font.h"

namespace vuro {

// Lines of text in one size, ready to be drawn. The glyphs are fetched at the first drawing and again when the
// window's scale has changed, so that text is sharp at any frame size.
class GlyphRun {
public:
    void clear();
    void addLine(std::string_view line, float size, Vec2 lowerLeft);

    // In design units. Emoji keep their own colours, and have neither outline nor shadow.
    enum class Layer { Shadow, Outline, Fill };
    void setEffects(float outline, float shadowBlur, float boldness);
    void draw(Renderer& renderer, const Transform& toWindow, Color color, Layer layer = Layer::Fill);

private:
    struct Character {
        char32_t code;
        float size;
        Vec2 pen;
    };
    struct Quad {
        TexturePtr texture;
        Rect target;
        bool colored;
    };
    struct Shapes {
        float pixelsPerUnit = 0;
        std::vector<Quad> quads;
    };

    Shapes shapesOf(Layer layer, float pixelsPerUnit) const;

    std::vector<Character> characters_;
    float outline_ = 0, shadowBlur_ = 0, boldness_ = 0;
    std::array<Shapes, 3> layers_;
};

}  // namespace vuro
