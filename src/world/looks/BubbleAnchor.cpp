#include "world/looks/BubbleAnchor.h"

#include <utility>

#include "engine/world/DRObjectManager.h"
#include "world/object/BaseObject.h"

namespace vuro {

namespace {

class BubbleCarrier final : public Node {
public:
    BubbleCarrier(BaseObject& speaker, Node& anchor) : speaker_(&speaker), anchor_(&anchor) {}

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override {
        if (!speaker_ || !anchor_ || !anchor_->isOnScreen() || !speaker_->isDrawnInThisScene()) return;
        setPosition(speaker_->toParent().apply(anchor_->position()));
        Node::visit(renderer, parentToWindow, tint);
    }

private:
    Weak<BaseObject> speaker_;
    Weak<Node> anchor_;
};

}  // namespace

BubbleAnchor::BubbleAnchor(BaseObject& speaker, const Ref<ChatBubble>& bubble) : bubble_(bubble) {
    DRObjectManager& layer = DRObjectManager::getInstance();
    if (speaker.parent() == &layer) carrier_ = layer.add(make<BubbleCarrier>(speaker, *this), KMZ_SPECIALUI_ZORDER);
    (carrier_ ? carrier_.get() : this)->add(bubble)->setPosition(bubble->offsetFromHead());
}

void BubbleAnchor::onRemoved() {
    if (Node* carrier = std::exchange(carrier_, {})) carrier->remove();
}

}  // namespace vuro
