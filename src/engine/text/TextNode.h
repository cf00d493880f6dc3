#pragma once

#include "engine/scene/Node.h"
#include "engine/text/GlyphRun.h"
#include "engine/text/TextLayout.h"

namespace vuro {

struct TextOutline {
    Color color = kBlack;
    float width = 1;
};

struct TextShadow {
    Color color = kBlack;
    Vec2 offset{2, -2};
    float blur = 0;
};

// Text in the one typeface, anchored at its centre. Its size follows at once from the text and the box; an empty
// text measures as one space.
class TextNode : public Node {
public:
    explicit TextNode(std::string_view text = {}, float fontSize = 20, Color color = kWhite);

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    float fontSize() const { return fontSize_; }
    void setFontSize(float size);
    Color color() const { return color_; }
    void setColor(Color color) { color_ = color; }
    void setBold(bool bold) { bold_ = bold; }
    const std::optional<TextOutline>& outline() const { return outline_; }
    void setOutline(std::optional<TextOutline> outline) { outline_ = outline; }
    const std::optional<TextShadow>& shadow() const { return shadow_; }
    void setShadow(std::optional<TextShadow> shadow) { shadow_ = shadow; }

    // Lines wrap at the box's width; a side of 0 follows the text. Lines beyond its height are left out, but never
    // the first.
    void setBox(Size box);
    void setAlignment(TextAlign across, VerticalAlign down = VerticalAlign::Top);
    void setLineSpacing(float extra);

    Size textSize() const { return textSize_; }  // of all lines, whatever the box

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    void layOut();

    std::string text_;
    float fontSize_, lineSpacing_ = 0;
    Color color_;
    bool bold_ = false;
    std::optional<TextOutline> outline_;
    std::optional<TextShadow> shadow_;
    Size box_, textSize_;
    TextAlign across_ = TextAlign::Left;
    VerticalAlign down_ = VerticalAlign::Top;
    GlyphRun glyphs_;
};

}  // namespace vuro
