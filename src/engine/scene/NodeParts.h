#pragma once

#include "engine/scene/ActionStep.h"
#include "engine/scene/Node.h"

// What the files of this folder share about a node's insides.
namespace vuro {

struct Node::Running {
    ActionId id = 0;
    Tag tag = kNoTag;
    uint64_t startFrame = 0;
    std::unique_ptr<Action::Step> step;
    bool stopped = false;
};

struct Node::Listener {
    ListenerId id = 0;
    TouchListener calls;
    bool removed = false;
};

// Walks by index, so a call-out that changes the children is safe.
template <class Self, class Child>
void Node::inDrawingOrder(Self&& self, Child&& child) {
    sortChildren();
    size_t part = 0, next = 0;
    for (; part < inner_.size() && inner_[part]->order() < 0; ++part) child(*inner_[part], true);
    for (; next < children_.size() && children_[next]->order() < 0; ++next) child(*children_[next], false);
    self();
    while (part < inner_.size() || next < children_.size()) {
        const bool inner =
            next >= children_.size() || (part < inner_.size() && inner_[part]->order() <= children_[next]->order());
        child(inner ? *inner_[part++] : *children_[next++], inner);
    }
}

}  // namespace vuro
