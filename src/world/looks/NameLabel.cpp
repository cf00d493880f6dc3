#include "world/looks/NameLabel.h"

#include "engine/world/DRObjectManager.h"

namespace vuro {

namespace {

// Between the bodies and the map's front decorations, wherever either stands.
constexpr int kBandOrder = (KMZ_OBJECT_DEFZORDER + KMZ_OBJECTFRONT_ZORDER) / 2;

int bandOrder = kBandOrder;

// Draws the labels that the objects before it have put off in this frame.
class NameBand final : public Node {
public:
    void putOff(Label& label, const Transform& parentToWindow, Color tint) {
        waiting_.push_back({&label, parentToWindow, tint});
    }

    void visit(Renderer& renderer, const Transform&, Color) override {
        for (const auto& [label, parentToWindow, tint] : waiting_) {
            if (label) label->Label::visit(renderer, parentToWindow, tint);
        }
        waiting_.clear();
    }

private:
    struct Waiting {
        Weak<Label> label;
        Transform parentToWindow;
        Color tint;
    };

    std::vector<Waiting> waiting_;
};

Weak<NameBand> band;

}  // namespace

NameLabel::NameLabel(const Node& object, std::string_view text, float fontSize) : Label(text, fontSize) {
    DRObjectManager& layer = DRObjectManager::getInstance();
    if (!band && object.parent() == &layer) band = layer.add(make<NameBand>(), bandOrder);
}

void NameLabel::visit(Renderer& renderer, const Transform& parentToWindow, Color tint) {
    const Node* object = parent();
    const bool beforeBand = band && object && object->parent() == band->parent() && object->order() < bandOrder;
    if (!beforeBand) return Label::visit(renderer, parentToWindow, tint);
    band->putOff(*this, parentToWindow, tint);
}

void raiseNames(bool overNight) {
    bandOrder = overNight ? kNightOrder + 1 : kBandOrder;
    if (band) band->setOrder(bandOrder);
}

}  // namespace vuro
