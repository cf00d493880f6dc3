#include "ui/kit/TouchHelpers.h"

#include "base/Log.h"
#include "engine/Director.h"
#include "engine/widget/Widget.h"

namespace vuro {

Node::ListenerId AddAllTouchEvent(Node& node, std::function<bool(Touch&)> began, std::function<void(Touch&)> moved,
                                  std::function<void(Touch&)> ended, bool swallow) {
    if (auto* widget = dynamic_cast<Widget*>(&node)) widget->setTouchEnabled(false);
    return node.addTouchListener(
        {.began = std::move(began), .moved = std::move(moved), .ended = std::move(ended), .swallow = swallow});
}

Node::ListenerId AddClickEvent(Node& node, std::function<void(Touch&)> ended, bool swallow) {
    return AddAllTouchEvent(node, nullptr, nullptr, std::move(ended), swallow);
}

bool checkNodeVisible(const Node* node) {
    return node && node->isVisible() && (!node->parent() || checkNodeVisible(node->parent()));
}

Ref<Node> CreateModleLayer() {
    cclog("CreateModleLayer begin");
    auto layer = make<Node>(Director::windowSize());
    layer->addTouchListener({.priority = -128});
    return layer;
}

}  // namespace vuro
