/*
 * Finds widgets in the running scene and turns touches, keys and text into input events, which go
 * to the Director in the order of the calls. The search walks the node tree from the top down and
 * accepts a widget by its middle, the point a script would tap.
 */
#include "app/Hands.h"

#include "base/Utf8.h"
#include "engine/Director.h"
#include "engine/widget/Widget.h"

namespace vuro::Hands {

namespace {

bool standsInView(const Node& node) {
    const Vec2 middle = node.worldBox().center();
    // The node's own clipping isn't asked, just that of the nodes above it. A list entry 40 high
    // counts with its upper 25 showing, but not with 15, as its middle is then cut off.
    for (const Node* above = node.parent(); above; above = above->parent()) {
        if (above->isClipping() && !above->worldBox().contains(middle)) return false;
    }
    return Rect({}, Director::windowSize()).contains(middle);
}

Node* findBelow(const Node& root, std::string_view path) {
    const size_t gap = path.find("__");
    const auto children = root.children();
    // Later children lie above earlier ones, so the walk goes backwards, and what is inside a
    // child is tried before the child itself.
    for (auto next = children.rbegin(); next != children.rend(); ++next) {
        Node& child = **next;
        // A hidden node hides all below it, so the whole branch is skipped.
        if (!child.isVisible()) continue;
        if (Node* found = findBelow(child, path)) return found;
        if (child.name() != path.substr(0, gap)) continue;
        if (gap == std::string_view::npos && standsInView(child)) return &child;
        // The rest of the path may match at any depth: "a__b" also finds a b with other nodes
        // between it and a.
        if (Node* found = gap == std::string_view::npos ? nullptr : findBelow(child, path.substr(gap + 2)))
            return found;
    }
    return nullptr;
}

}  // namespace

Node* findOnScreen(std::string_view nameOrPath) {
    return Director::runningScene() && !nameOrPath.empty() ? findBelow(*Director::runningScene(), nameOrPath) : nullptr;
}

void finger(InputEvent::Kind phase, Vec2 point) { Director::inject({.kind = phase, .point = point}); }

void tap(Vec2 point) {
    finger(InputEvent::Kind::TouchBegan, point);
    finger(InputEvent::Kind::TouchEnded, point);
}

void press(Key key) {
    Director::inject({.kind = InputEvent::Kind::KeyPressed, .key = key});
    Director::inject({.kind = InputEvent::Kind::KeyReleased, .key = key});
}

void type(std::string_view text) {
    if (const auto* box = dynamic_cast<Widget*>(Director::focus())) {
        // Backspace deletes to the left, so the cursor goes to the end first. One press is needed
        // for each character, not for each byte.
        press(Key::End);
        for (size_t left = utf8::length(box->text()); left > 0; --left) press(Key::Backspace);
    }
    Director::inject({.kind = InputEvent::Kind::Text, .text = std::string(text)});
}

}  // namespace vuro::Hands
