#include "ui/tips/BaseUI.h"

#include "engine/layout/Layout.h"

namespace vuro {

BaseUI::BaseUI(std::string scriptName) {
    setScriptName(std::move(scriptName));
    setAnchor({0, 0});
}

bool BaseUI::init() {
    const auto layout = loadLayout(name());
    if (!layout) return false;
    uilayout_ = add(layout);
    return true;
}

Node* BaseUI::follow(std::string_view path) const {
    constexpr std::string_view kSeparator = "__";
    Node* node = uilayout_;
    for (size_t end; node && (end = path.find(kSeparator)) != path.npos; path.remove_prefix(end + kSeparator.size())) {
        node = node->child(path.substr(0, end));
    }
    return node && !path.empty() ? node->child(path) : nullptr;
}

void BaseUI::throwMissing(std::string_view path) const {
    throw LayoutError(valueToString("the layout ", name(), " lacks the widget ", path));
}

void BaseUI::setChildVisible(std::string_view path, bool visible) const {
    if (Widget* widget = getChild(path)) widget->setVisible(visible);
}

void BaseUI::setChildEnabled(std::string_view path, bool enabled) const {
    if (Widget* widget = getChild(path)) widget->setEnabled(enabled);
}

void BaseUI::setChildTouchEnabled(std::string_view path, bool enabled) const {
    if (Widget* widget = getChild(path)) widget->setTouchEnabled(enabled);
}

void BaseUI::setChildText(std::string_view path, const Value& text) const {
    if (Widget* widget = getChild(path)) widget->setText(text.toText());
}

void BaseUI::registerListener() const {
    for (const auto& [path, operation] : handler) {
        if (Widget* widget = getChild(path)) widget->onClick(operation);
    }
}

void BaseUI::clearListener() const {
    for (const auto& entry : handler) setChildTouchEnabled(entry.first, false);
}

void BaseUI::initBgTouch(Node& node) { node.addTouchListener({}); }

}  // namespace vuro
