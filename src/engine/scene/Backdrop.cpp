#include "engine/scene/Backdrop.h"

#include <utility>

#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace vuro {

namespace {

constexpr uint64_t kFramesToSettle = 15, kFramesShown = 8;
constexpr int kHidingOpacity = 128;

std::vector<Weak<Node>>& masks() {
    static auto* const list = new std::vector<Weak<Node>>;
    return *list;
}

const Node* topMask(const Node& scene) {
    std::erase_if(masks(), [](const Weak<Node>& mask) { return !mask; });
    const Node* top = nullptr;
    const auto placeOf = [](const Node& mask) { return std::pair(mask.parent()->order(), mask.depth()); };
    for (const Node* mask : masks()) {
        if (mask->opacity() >= kHidingOpacity && mask->isOnScreen() && mask->parent()->parent() == &scene &&
            (!top || placeOf(*top) < placeOf(*mask)))
            top = mask;
    }
    return top;
}

// The scene's layers in drawing order, but the mask's own one as its children.
template <class Visit>
void forEachPart(const Node& scene, const Node& mask, Visit visit) {
    for (Node* layer : scene.children()) {
        if (!layer->isVisible()) continue;
        if (layer != mask.parent()) {
            visit(*layer, Transform());
            continue;
        }
        for (Node* child : layer->children()) visit(*child, layer->toParent());
    }
}

void drawParts(Renderer& renderer, const Node& scene, const Node& mask, bool wantsBelow) {
    bool below = true;
    forEachPart(scene, mask, [&](Node& part, const Transform& toWindow) {
        if (below == wantsBelow) part.visit(renderer, toWindow, kWhite);
        below &= &part != &mask;
    });
}

}  // namespace

void Backdrop::addMask(Node& mask) { masks().push_back(&mask); }

bool Backdrop::isSettled(const Node& scene, const Node& mask) {
    std::vector<Place> places;
    const auto note = [&](const Node& node) {
        if (!node.isVisible()) return;
        const Rect box = node.toParent().apply(Rect({}, Size(1000, 1000)));
        places.push_back({node.geti64CreateId(), box, node.tint().withAlpha(static_cast<uint8_t>(node.opacity()))});
    };
    bool below = true;
    forEachPart(scene, mask, [&](const Node& part, const Transform&) {
        if (!below) return;
        note(part);
        for (const Node* child : part.children()) note(*child);
        below = &part != &mask;
    });
    if (places != places_) {
        places_ = std::move(places);
        settledSince_ = Stage::frame();
    }
    return Stage::frame() - settledSince_ >= kFramesToSettle;
}

void Backdrop::draw(Renderer& renderer, Node& scene) {
    const Node* const mask = topMask(scene);
    if (!mask || !isSettled(scene, *mask)) {
        picture_.drop();
        return scene.visit(renderer, {}, kWhite);
    }

    if (!isRecent() || !picture_.show(renderer)) {
        drawParts(renderer, scene, *mask, true);
        picture_.take(renderer);
        takenIn_ = Stage::frame();
    }
    renderer.startToCompare();
    drawParts(renderer, scene, *mask, false);
}

bool Backdrop::isRecent() const { return picture_.isTaken() && Stage::frame() - takenIn_ < kFramesShown; }

bool Backdrop::isStill(Renderer& renderer, const Node& scene) {
    const Node* const mask = topMask(scene);
    return mask && isRecent() && isSettled(scene, *mask) &&
           renderer.repeats([&] { drawParts(renderer, scene, *mask, false); });
}

}  // namespace vuro
