/*
 * Stacks the visible children of the scrolled content along one axis and reports their total
 * length as the inner size. Appending, clearing and a new gap each lay everything out again
 * through refresh.
 */
#include "engine/widget/ListView.h"

namespace vuro {

Ref<Node> ListView::cloneSelf() const { return make<ListView>(*this); }

void ListView::clear() {
    content().removeChildren();
    refresh();
}

void ListView::setGap(float gap) {
    gap_ = gap;
    refresh();
}

void ListView::refresh() {
    std::vector<Node*> shown = entries();
    std::erase_if(shown, [](const Node* entry) { return !entry->isVisible(); });
    // Starts one gap short, as gaps lie only between entries: three of 20 with a gap of 5 make 70.
    // From the top down their lower edges are then at 50, 25 and 0.
    float length = shown.empty() ? 0 : -gap_;
    for (const Node* entry : shown) length += along(entry->boundingBox().size()) + gap_;

    float used = 0;
    for (Node* entry : shown) {
        const Rect box = entry->boundingBox();
        const Vec2 corner = isVertical() ? Vec2(0, length - used - box.height) : Vec2(used, height() - box.height);
        entry->setPosition(entry->position() + corner - box.origin());
        used += along(box.size()) + gap_;
    }
    setInnerSize(isVertical() ? Size(width(), length) : Size(length, height()));
}

void ListView::scrollTo(const Node& entry) {
    const float centred = along(size()) / 2 - along(entry.boundingBox().center());
    setContentOffset(alongAxis(std::clamp(centred, along(minOffset()), along(maxOffset()))));
}

void ListView::tapped(Vec2 ownPoint) {
    const auto handler = selectHandler_;
    const auto all = entries();
    const auto hit = std::ranges::find_if(all, [&](const Node* entry) {
        return entry->isVisible() && entry->boundingBox().contains(ownPoint - getContentOffset());
    });
    // The index counts hidden entries too, matching entries().
    if (handler && hit != all.end()) handler(static_cast<size_t>(hit - all.begin()), **hit);
}

}  // namespace vuro
