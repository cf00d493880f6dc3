/*
 * Holds the node that takes panels without a parent, and a list of touch callbacks that are told
 * in the order in which they were added.
 */
#include "ui/scene/KMGameUILayer.h"

#include <algorithm>

#include "ui/tips/tips.h"

namespace vuro::KMGameUILayer {

namespace {

struct Entry {
    TouchCallback callback;
    Value tag;
};

// Weak, so whoever calls Init() has to keep the node; once it is gone, addChildToLayer() does
// nothing.
Weak<Node> layer;
std::vector<Entry> fnList;

}  // namespace

Node* Layer() { return layer; }

void setLayer(Node* newLayer) { layer = newLayer; }

Ref<Node> Init() {
    auto fresh = make<Node>();
    layer = fresh;
    return fresh;
}

void addChildToLayer(const Ref<Node>& node, int order, float depth) {
    if (!node || !layer) return;
    node->setDepth(depth);
    layer->add(node, order);
}

void AddCB(TouchCallback callback, Value tag) { fnList.push_back({callback, std::move(tag)}); }

void DelCB(TouchCallback callback) {
    // Removes only the first match; a callback added twice stays once.
    if (const auto found = std::ranges::find(fnList, callback, &Entry::callback); found != fnList.end())
        fnList.erase(found);
}

TouchPhase onTouchUILayer(TouchPhase phase, Vec2 point) {
    // Goes through a copy, so a callback may add or delete entries while it runs.
    for (const auto& [callback, tag] : std::vector(fnList)) callback(tag, phase, point);
    if (phase == TouchPhase::Ended) tips::close();
    return phase;
}

}  // namespace vuro::KMGameUILayer
