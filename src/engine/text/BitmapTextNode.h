#pragma once

#include "engine/scene/Node.h"
#include "engine/text/GlyphRun.h"
#include "engine/text/TextLayout.h"

namespace vuro {

struct BitmapFont;

// Text in the pictures of a .fnt file (its text form), anchored at its centre. Characters that the font lacks, and
// all while there is no font, come from the typeface.
class BitmapTextNode : public Node {
public:
    explicit BitmapTextNode(std::string_view text = {}, std::string_view fontFile = {});

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    bool setFontFile(std::string_view path);  // false, and no change, when it is missing or damaged
    void setAlignment(TextAlign across);      // of the lines among each other

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    struct Quad {
        const Texture* page;  // held by the font
        Rect source, target;
    };

    void layOut();
    float layOutLine(std::string_view line, std::optional<Vec2> lowerLeft);

    std::string text_;
    std::shared_ptr<const BitmapFont> font_;
    TextAlign across_ = TextAlign::Left;
    std::vector<Quad> quads_;
    GlyphRun substitutes_;
};

}  // namespace vuro
