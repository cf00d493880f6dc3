#pragma once

#include <string>
#include <string_view>

#include "engine/widget/Widget.h"

// Ways into a layout's tree that need no test for a missing root or widget.
namespace vuro {

// A name, a path "a__b", or a tag.
class WidgetKey {
public:
    WidgetKey(const char* name) : name_(name) {}
    WidgetKey(std::string_view name) : name_(name) {}
    WidgetKey(const std::string& name) : name_(name) {}
    WidgetKey(std::integral auto tag) : tag_(tag) {}

    Node* findBelow(const Node* root) const;
    std::string text() const;

private:
    std::string_view name_;
    std::optional<Node::Tag> tag_;
};

Widget* seekWidgetByName(const Node* root, std::string_view name);
Node* seekChildByTag(const Node* root, Node::Tag tag);

std::string GetWidgetText(const Node* root, WidgetKey key);  // a missing widget is logged
void SetTextWidgetText(Widget* widget, const Value& text);
void SetWidgetText(const Node* root, WidgetKey key, const Value& text);

void SetChildNodeVisible(const Node* root, WidgetKey key, bool visible, bool quiet = false);
bool IsChildNodeVisible(const Node* root, WidgetKey key);

// A file that doesn't exist is logged, and the old picture stays.
void SetImg(const Node* root, WidgetKey key, std::string_view path);

// Gives the widget a pressed look while it is touched, in place of its own touch handling.
void AddBtnTouchStatus(Widget* widget);

}  // namespace vuro
