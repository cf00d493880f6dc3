#pragma once

#include "world/looks/ChatBubble.h"

namespace vuro {

class BaseObject;

// The point over a speaker's head, as a child of the speaker. On the map its bubble stands in the object layer, above
// all objects, and goes where the anchor goes.
class BubbleAnchor final : public Node {
public:
    BubbleAnchor(BaseObject& speaker, const Ref<ChatBubble>& bubble);

    ChatBubble* bubble() const { return bubble_; }

private:
    void onRemoved() override;

    Weak<ChatBubble> bubble_;
    Weak<Node> carrier_;
};

}  // namespace vuro
