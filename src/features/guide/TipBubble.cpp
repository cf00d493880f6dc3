/*
 * Draws two kinds of marks on a layer: a speech bubble with an optional arrow, and a finger that
 * sweeps over a widget. Each is found again by its tag, so showing a new one first removes the
 * old, and closing needs only the layer. The movements run as endless actions on the nodes
 * themselves.
 */
#include "features/guide/TipBubble.h"

#include "engine/layout/Layout.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/RichText2.h"
#include "ui/text/RichMarkup.h"

namespace vuro::ShowNodouble {

namespace {

constexpr int kMarkOrder = 10000;
constexpr float kSweepBeyond = 30;

// `place` is a share of the bubble, and `outside` how far the arrow stands from there, in its own sizes.
struct ArrowPose {
    Vec2 place, outside, bob;
    float rotation;
};

// Indexed by the value of Arrow, so both must keep the same order.
constexpr ArrowPose kArrows[] = {
    {{0.5, 0}, {0, -0.5}, {0, -10}, 90}, {{0, 0.5}, {-0.5, 0}, {-10, 0}, 180},  {{0.5, 1}, {0, 0.5}, {0, 10}, 270},
    {{1, 0.5}, {0.5, 0}, {-10, 0}, 360}, {{0, 0}, {-0.5, -0.5}, {0, -10}, 450}, {{0, 1}, {0.5, 0.5}, {0, 10}, 270},
    {{1, 1}, {0.5, 0.5}, {0, 10}, 270},  {{1, 0}, {0.5, -0.5}, {0, -10}, 90},
};

// With a bubble of 400 by 200 and an arrow 40 high, Arrow::Down stands at (200, -20) and bobs to
// (200, -30).
void pointArrow(Node& arrow, Size bubble, const ArrowPose& pose) {
    const Vec2 at(bubble.width * pose.place.x + arrow.width() * pose.outside.x,
                  bubble.height * pose.place.y + arrow.height() * pose.outside.y);
    arrow.setRotation(pose.rotation);
    arrow.setPosition(at);
    arrow.runAction(act::forever(act::sequence({act::moveTo(0.7, at + pose.bob), act::moveTo(0.5, at)})));
}

void leaveTrail(Node& finger) {
    // The speck is added to the finger's parent, so it stays behind while the finger moves on.
    Sprite& speck = *finger.parent()->add(make<Sprite>("newui/pk/particle_move.png"), -1);
    speck.setPosition(finger.position());
    speck.runAction(act::sequence({act::fadeOut(1.3), act::removeSelf()}));
}

}  // namespace

Ref<Node> CreateGuideTips(std::string_view text, int side, std::optional<Arrow> arrow) {
    const Ref<Widget> bubble = loadLayout("WSGuideTips");
    if (!bubble) return nullptr;
    bubble->setTag(guidetipstag);
    Node &shape = *bubble->child("shape"), &desc = *bubble->child("desc"), &move = *bubble->child("move");
    desc.add(make<RichText2>(ToNewRichStr(text), 26, Size(desc.width(), 0)))->setPosition(desc.size().center());
    shape.setFlippedX(side != 0);
    shape.setX(side == 0 ? 65 : 300);
    desc.setX(side == 0 ? 122 : 22);
    move.setVisible(arrow.has_value());
    if (arrow) pointArrow(move, bubble->size(), kArrows[static_cast<size_t>(*arrow)]);
    return bubble;
}

Node* ShowGuideTips(Node* layer, std::string_view text, Vec2 position, int side, std::optional<Arrow> arrow) {
    const Ref<Node> bubble = layer ? CreateGuideTips(text, side, arrow) : nullptr;
    if (!bubble) return nullptr;
    // Comes after the new bubble is built: if that fails, the old one stays.
    CloseGuideTips(layer);
    bubble->setPosition(position);
    return layer->add(bubble, kMarkOrder);
}

void CloseGuideTips(Node* layer) {
    if (!layer) return;
    layer->removeChild(guidetipstag);
    layer->removeChild(fingertag);
}

void ShowGuideMove(Node* layer, const Node& widget) {
    if (!layer) return;
    CloseGuideMove(layer);
    Node& container = *layer->add(make(), kMarkOrder, movetag);
    // The container sits on the widget's centre, so the finger's path is symmetric around 0.
    container.setPosition(layer->toLocal(widget.worldBox().center()));
    const Vec2 end(widget.width() / 2 + kSweepBeyond, 0);
    Sprite& finger = *container.add(make<Sprite>("newui/public/finger1.png"));
    finger.setAnchor({0, 1});
    finger.setPosition(-end);
    const Action sweep = act::tween(1.5, [end](Node& moved) -> act::Apply {
        return [&moved, end](float share) {
            // For a widget 200 wide, end is 130: share 0 gives -130, 0.5 gives 0 and 1 gives 130.
            moved.setPosition(end * (2 * share - 1));
            leaveTrail(moved);
        };
    });
    finger.runAction(act::forever(act::sequence({sweep, act::delay(1), act::place(-end)})));
}

void CloseGuideMove(Node* layer) {
    if (layer) layer->removeChild(movetag);
}

}  // namespace vuro::ShowNodouble
