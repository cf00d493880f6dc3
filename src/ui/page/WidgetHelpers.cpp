#include "ui/page/WidgetHelpers.h"

#include "base/Log.h"
#include "engine/io/Files.h"
#include "engine/widget/ImageView.h"

namespace vuro {

Node* WidgetKey::findBelow(const Node* root) const {
    if (!root) return nullptr;
    return tag_ ? root->find(*tag_) : root->find(name_);
}

std::string WidgetKey::text() const { return valueToString(name_, tag_); }

Widget* seekWidgetByName(const Node* root, std::string_view name) { return root ? root->find<Widget>(name) : nullptr; }

Node* seekChildByTag(const Node* root, Node::Tag tag) { return WidgetKey(tag).findBelow(root); }

std::string GetWidgetText(const Node* root, WidgetKey key) {
    if (const auto* widget = dynamic_cast<Widget*>(key.findBelow(root))) return std::string(widget->text());
    if (root) cclogex("child( ", key.text(), " ) not find!");
    return "";
}

void SetTextWidgetText(Widget* widget, const Value& text) {
    if (widget) widget->setText(text.toText());
}

void SetWidgetText(const Node* root, WidgetKey key, const Value& text) {
    SetTextWidgetText(dynamic_cast<Widget*>(key.findBelow(root)), text);
}

void SetChildNodeVisible(const Node* root, WidgetKey key, bool visible, bool quiet) {
    if (Node* node = key.findBelow(root)) return node->setVisible(visible);
    if (root && !quiet) cclogex("child node( ", key.text(), " ) not find!");
}

bool IsChildNodeVisible(const Node* root, WidgetKey key) {
    const Node* node = key.findBelow(root);
    return node && node->isVisible();
}

void SetImg(const Node* root, WidgetKey key, std::string_view path) {
    auto* image = dynamic_cast<ImageView*>(key.findBelow(root));
    if (!image) return;
    if (!Files::exists(path)) return cclogex("!!!!!img ( ", path, " ) not exist!");
    image->load(path);
}

void AddBtnTouchStatus(Widget* widget) {
    if (!widget) return;
    widget->setTouchEnabled(false);
    const auto press = [widget](Touch& touch) {
        if (!widget->contains(touch.location)) return false;
        widget->setHighlighted(true);
        return true;
    };
    const auto release = [widget](Touch&) { widget->setHighlighted(false); };
    widget->addTouchListener({.began = press, .ended = release, .cancelled = release, .swallow = false});
}

}  // namespace vuro
