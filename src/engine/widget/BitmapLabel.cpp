/*
 * Wraps a BitmapTextNode as a widget, passing text and font on to it and taking over its size
 * after each change.
 */
#include "engine/widget/BitmapLabel.h"

#include "engine/text/BitmapTextNode.h"

namespace vuro {

BitmapLabel::BitmapLabel(std::string_view text, std::string_view fontFile)
    : node_(addInner(make<BitmapTextNode>(text, fontFile))) {
    setAnchor({0.5, 0.5});
    node_->setAnchor({});
    // Called on the base class, because this class's own setSize() does nothing.
    Widget::setSize(node_->size());
}

BitmapLabel::BitmapLabel(const BitmapLabel& other)
    : Widget(other), node_(addInner(other.node_->cloneAs<BitmapTextNode>())) {}

Ref<Node> BitmapLabel::cloneSelf() const { return make<BitmapLabel>(*this); }

void BitmapLabel::setText(std::string_view text) {
    node_->setText(text);
    Widget::setSize(node_->size());
}

std::string BitmapLabel::text() const { return node_->text(); }

bool BitmapLabel::setFontFile(std::string_view path) {
    const bool loaded = node_->setFontFile(path);
    Widget::setSize(node_->size());
    return loaded;
}

}  // namespace vuro
