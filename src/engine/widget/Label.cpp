/*
 * Wraps a text node and passes settings on to it. Changes of text, font size, box or line gap end
 * in followText, which takes over the node's size and shrinks the label if it exceeds the maximum
 * width.
 */
#include "engine/widget/Label.h"

#include <algorithm>

#include "engine/text/TextNode.h"

namespace vuro {

Label::Label(std::string_view text, float fontSize, Color color)
    : node_(addInner(make<TextNode>(text, fontSize, color))) {
    setAnchor({0.5, 0.5});
    node_->setAnchor({});
    followText();
}

Label::Label(const Label& other)
    : Widget(other), node_(addInner(other.node_->cloneAs<TextNode>())), maxWidth_(other.maxWidth_) {}

Ref<Node> Label::cloneSelf() const { return make<Label>(*this); }

void Label::setText(std::string_view text) {
    node_->setText(text);
    followText();
}

std::string Label::text() const { return node_->text(); }

float Label::fontSize() const { return node_->fontSize(); }

void Label::setFontSize(float size) {
    node_->setFontSize(size);
    followText();
}

Color Label::color() const { return node_->color(); }

void Label::setColor(Color color) { node_->setColor(color); }

void Label::setBold(bool bold) { node_->setBold(bold); }

void Label::setShadow(Color color, Vec2 offset, float blur) {
    // A fully transparent colour becomes no shadow at all.
    node_->setShadow(color.a > 0 ? std::optional(TextShadow{color, offset, blur}) : std::nullopt);
}

void Label::setOutline(Color color, float width) {
    node_->setOutline(color.a > 0 ? std::optional(TextOutline{color, width}) : std::nullopt);
}

void Label::setSize(Size box) {
    node_->setBox(box);
    followText();
}

void Label::setAlign(TextAlign across, VerticalAlign down) { node_->setAlignment(across, down); }

void Label::setLineGap(float gap) {
    node_->setLineSpacing(gap);
    followText();
}

void Label::setMaxWidth(float width) {
    maxWidth_ = width;
    followText();
}

Size Label::textSize() const { return node_->textSize(); }

void Label::followText() {
    // The label's own setSize would set the node's box and call followText again without end.
    Widget::setSize(node_->size());
    // With a maximum of 100, a text of 250 is scaled to 0.4 and one of 80 stays at 1. With no
    // maximum the scale isn't touched, which leaves it to an owner such as Button.
    if (maxWidth_ > 0) setScale(std::min(1.f, maxWidth_ / std::max(width(), 1.f)));
}

}  // namespace vuro
