#include "world/looks/BubbleAnchor.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>
#include <vector>

#include "engine/Director.h"
#include "engine/world/DRObjectManager.h"
#include "world/object/BaseObject.h"

namespace vuro {

namespace {

constexpr float kUpperRows = 192;  // the home screen's buttons and the ticker below them
constexpr float kBesideTheHead = 75, kFaceBelowCrown = 60;
constexpr float kPointerRoom = 16;

// Where the home screen would hide its first lines a bubble slides down beside the speaker, and where the window would
// cut it off it stands on his left.
Vec2 wayToRoom(ChatBubble& bubble, Vec2 head, const Transform& toWindow) {
    const Size window = Director::windowSize();
    const Vec2 speaker = toWindow.apply(head);
    const float height = bubble.position().y + bubble.frameSize().height / 2;
    const float down = std::clamp(speaker.y + height * toWindow.a - window.height + kUpperRows, 0.f, height);
    const float aside = std::min(2 * down, kBesideTheHead);
    const float reach = aside + std::abs(bubble.position().x) + bubble.box().right();
    const bool isCut = speaker.x + reach * toWindow.a > window.width;
    bubble.standOnLeft(isCut);
    return {isCut ? -aside : aside, -down};
}

class BubbleCarrier final : public Node {
public:
    BubbleCarrier(BaseObject& speaker, BubbleAnchor& anchor) : speaker_(&speaker), anchor_(&anchor) {
        byAge().push_back(this);
    }
    ~BubbleCarrier() override { std::erase(byAge(), this); }

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override {
        if (!speaks()) return;
        // Each makes way for the newer ones, which need their places before it. The oldest is drawn first.
        if (*std::ranges::find_if(byAge(), &BubbleCarrier::speaks) == this) {
            for (BubbleCarrier* carrier : byAge() | std::views::reverse) {
                if (carrier->speaks()) carrier->place(parentToWindow);
            }
        }
        Node::visit(renderer, parentToWindow, tint);
    }

private:
    void place(const Transform& parentToWindow) {
        const Vec2 head = speaker_->toParent().apply(anchor_->position());
        ChatBubble& bubble = *anchor_->bubble();
        if (bubble.position() != bubble.offsetFromHead()) return setPosition(head);  // it has been given a place
        const Vec2 way = wayToRoom(bubble, head, parentToWindow);
        const bool isBeside = std::abs(way.x) == kBesideTheHead;
        bubble.pointAside(isBeside ? std::optional(-way.y - bubble.position().y - kFaceBelowCrown) : std::nullopt);
        setPosition(head + way);
        makeWayForNewer(parentToWindow.inverse().apply(Vec2(0, Director::windowSize().height - kUpperRows / 2)).y);
    }

    static std::vector<BubbleCarrier*>& byAge() {
        static std::vector<BubbleCarrier*> carriers;
        return carriers;
    }

    bool speaks() const { return speaker_ && anchor_ && anchor_->isOnScreen() && speaker_->isDrawnInThisScene(); }

    Rect words() const {
        const Rect box = anchor_->bubble()->box();
        return {position() + anchor_->bubble()->position() + box.origin(), box.size()};
    }

    // People in a group stand closer than their words are wide. Newer ones push the others up, or down at the top.
    void makeWayForNewer(float highest) {
        const float start = position().y;
        const auto self = std::ranges::find(byAge(), this);
        const auto isCovered = [this](const BubbleCarrier* newer) {
            return newer->speaks() && words().intersects(newer->words());
        };
        for (const bool isUpwards : {true, false}) {
            setY(start);
            for (auto newer = self; (newer = std::find_if(self + 1, byAge().end(), isCovered)) != byAge().end();) {
                const Rect taken = (*newer)->words();
                setY(position().y +
                     (isUpwards ? taken.top() + kPointerRoom - words().y : taken.y - kPointerRoom - words().top()));
            }
            if (words().top() < highest) break;
        }
    }

    Weak<BaseObject> speaker_;
    Weak<BubbleAnchor> anchor_;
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
