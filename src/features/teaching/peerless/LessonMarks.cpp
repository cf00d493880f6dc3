#include "features/teaching/peerless/LessonMarks.h"

#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/guide/GuideMarks.h"
#include "features/guide/TipBubble.h"
#include "ui/kit/Pointers.h"

namespace vuro::ShowNodouble {

namespace {

constexpr Node::Tag boxtag = 9004, kPulseTag = 96685, kDimTag = 65572;
constexpr int kNoSide = -1;
constexpr Vec2 kTipFromLeftEdge{-425, -60}, kTipFromTopEdge{-182, 64};
constexpr float kChatStripHeight = 160;

void ProcGuide(Node& layer, const Rect& box) {
    RemoveClickMe(layer, boxtag);
    Node& pulse = Guide::GetEffect(layer, box.size(), kNoSide);
    pulse.removeChild("finger");
    pulse.setPosition(box.center());
    pulse.setTag(kPulseTag);
}

Node* showAlone(Node& layer, std::string_view tip) {
    const Size window = Director::windowSize();
    layer.add(make<ColorLayer>(Color{0, 0, 0, 192}, window), 0, kDimTag);
    return ShowGuideTips(&layer, tip, window.center() - Vec2(200, 40));
}

}  // namespace

Node* showMark(const Mark& mark) {
    Node* layer = combatUI().Layer;
    if (!layer) return nullptr;
    clearMarks();
    if (!mark.target) return showAlone(*layer, mark.tip);

    const Rect box = layer->toWindow().inverse().apply(mark.target->worldBox()).grown(mark.margin);
    ClickMe(*layer, box.origin(), box.size(), boxtag, [layer, box, pulse = mark.pulse] {
        if (pulse) ProcGuide(*layer, box);
    });
    // At the bottom of the screen the chat strip would cover a tip beside the target.
    Node* tip = box.y < kChatStripHeight
                    ? ShowGuideTips(layer, mark.tip, Vec2(box.center().x, box.top()) + kTipFromTopEdge, 0, Arrow::Down)
                    : ShowGuideTips(layer, mark.tip, Vec2(box.x, box.center().y) + kTipFromLeftEdge, 0, Arrow::Right);
    if (mark.finger)
        layer->add(Guide::GetFingerEffect(), 10001, fingertag)
            ->setPosition(box.center() + Vec2(box.width, -box.height) / 6);
    return tip;
}

void clearMarks() {
    Node* layer = combatUI().Layer;
    if (!layer) return;
    CloseGuideTips(layer);
    CloseGuideMove(layer);
    RemoveClickMe(*layer, boxtag);
    for (const Node::Tag tag : {kPulseTag, kDimTag}) layer->removeChild(tag);
}

Node* overlayPart(std::string_view path) {
    return combatUI().nodoublelayer ? combatUI().nodoublelayer->find(path) : nullptr;
}

}  // namespace vuro::ShowNodouble
