/*
 * Lays text out in a box and draws it as shadow, outline and fill. Each setter that affects the
 * layout runs layOut() at once, which wraps the text, sets the node's size and refills the
 * GlyphRun. Colours and effects need no layout, as draw() hands them over every time.
 */
#include "engine/text/TextNode.h"

namespace vuro {

namespace {

constexpr float kBoldness = 0.025f;  // by which strokes grow, for each unit of the font size

}  // namespace

TextNode::TextNode(std::string_view text, float fontSize, Color color)
    : text_(text), fontSize_(fontSize), color_(color) {
    setAnchor({0.5, 0.5});
    layOut();
}

void TextNode::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    layOut();
}

void TextNode::setFontSize(float size) {
    fontSize_ = size;
    layOut();
}

void TextNode::setBox(Size box) {
    box_ = box;
    layOut();
}

void TextNode::setAlignment(TextAlign across, VerticalAlign down) {
    across_ = across;
    down_ = down;
    layOut();
}

void TextNode::setLineSpacing(float extra) {
    lineSpacing_ = extra;
    layOut();
}

void TextNode::layOut() {
    auto lines = wrapText(text_.empty() ? std::string_view(" ") : text_, fontSize_, box_.width);
    const float lineHeight = Font::lineHeight(fontSize_), pitch = lineHeight + lineSpacing_;
    // There is no extra spacing after the last line: three lines of 24 with 6 extra take 3 * 30 -
    // 6 = 84. It is counted anew at each call, since lines may be dropped below.
    const auto heightOfLines = [&] { return float(lines.size()) * pitch - lineSpacing_; };
    // Measured before any line is dropped, so it tells the size of the whole text.
    textSize_ = {std::ranges::max(lines, {}, &TextLine::width).width, heightOfLines()};
    const Size whole(box_.width > 0 ? box_.width : textSize_.width, box_.height > 0 ? box_.height : textSize_.height);
    setSize(whole);

    // A line stays while its characters fit; the air around them may stick out.
    while (lines.size() > 1 && heightOfLines() - (lineHeight - fontSize_) > whole.height) lines.pop_back();
    glyphs_.clear();
    // y points upwards, so the first line has the highest value: a line of 24 at the top of a box
    // of 100 starts at 76.
    float y = whole.height - alignedOffset(down_, whole.height - heightOfLines()) - lineHeight;
    for (const TextLine& line : lines) {
        glyphs_.addLine(line.text, fontSize_, {alignedOffset(across_, whole.width - line.width), y});
        y -= pitch;
    }
}

Ref<Node> TextNode::cloneSelf() const { return make<TextNode>(*this); }

void TextNode::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    // Strokes, blur and shadow reach beyond the node's size, so the test for visibility uses a
    // larger rectangle.
    const float overhang = fontSize_ + (shadow_ ? shadow_->offset.length() : 0);
    if (!toWindow.apply(Rect({}, size()).grown(overhang)).intersects(renderer.visibleRect())) return;

    using enum GlyphRun::Layer;
    // The effects take over the text colour's alpha and fade along with it.
    const Color effectTint = tinted(tint, kWhite.withAlpha(color_.a));
    glyphs_.setEffects(outline_ ? outline_->width : 0, shadow_ ? shadow_->blur : 0, bold_ ? fontSize_ * kBoldness : 0);
    // The order matters: the outline is a filled shape, and the fill has to cover its middle.
    if (shadow_) {
        // The shift comes before the node's transform, so the shadow turns and scales with the
        // node.
        const Transform shifted = toWindow * Transform{.tx = shadow_->offset.x, .ty = shadow_->offset.y};
        glyphs_.draw(renderer, shifted, tinted(shadow_->color, effectTint), Shadow);
    }
    if (outline_) glyphs_.draw(renderer, toWindow, tinted(outline_->color, effectTint), Outline);
    glyphs_.draw(renderer, toWindow, tinted(color_, tint));
}

}  // namespace vuro
