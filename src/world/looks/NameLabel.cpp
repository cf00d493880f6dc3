#include "world/looks/NameLabel.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/world/DRObjectManager.h"

namespace vuro {

namespace {

// Between the bodies and the map's front decorations, wherever either stands.
constexpr int kBandOrder = (KMZ_OBJECT_DEFZORDER + KMZ_OBJECTFRONT_ZORDER) / 2;

constexpr float kLineHeight = 22, kMostLowered = 3.5f * kLineHeight, kFall = 3;  // the last a frame

int bandOrder = kBandOrder;

// Draws the labels that the objects before it have put off in this frame. Where a few people stand closer than their
// names are wide, it writes one below the other; who walks or stands in a crowd keeps his name at his feet.
class NameBand final : public Node {
public:
    void putOff(NameLabel& label, const Transform& parentToWindow, Color tint) {
        waiting_.push_back({&label, parentToWindow, tint});
    }

    void visit(Renderer& renderer, const Transform&, Color) override {
        std::vector<Rect> taken;
        for (auto& [label, parentToWindow, tint] : waiting_) {
            if (!label) continue;
            const Rect text = label->boundingBox();
            Rect line = parentToWindow.apply({text.x, text.center().y - kLineHeight / 2, text.width, kLineHeight});
            const float wished = line.y;
            if (label->isAtRest) {
                const auto isInTheWay = [&line](const Rect& other) { return line.intersects(other); };
                for (auto other = taken.begin(); (other = std::ranges::find_if(taken, isInTheWay)) != taken.end();)
                    line.y = other->y - line.height - 1;
                if (wished - line.y > kMostLowered) line.y = wished;
                taken.push_back(line);
            }
            label->lowered += std::clamp(wished - line.y - label->lowered, -kFall, kFall);
            parentToWindow.ty -= label->lowered;
            label->Label::visit(renderer, parentToWindow, tint);
        }
        waiting_.clear();
    }

private:
    struct Waiting {
        Weak<NameLabel> label;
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
    isAtRest = std::exchange(drawnAt_, object->position()) == object->position();
    band->putOff(*this, parentToWindow, tint);
}

void raiseNames(bool overNight) {
    bandOrder = overNight ? kNightOrder + 1 : kBandOrder;
    if (band) band->setOrder(bandOrder);
}

}  // namespace vuro
