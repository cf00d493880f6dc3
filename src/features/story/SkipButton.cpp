/*
 * Lays two touch panels over the layer of a cut-scene: one covers it entirely, the other is a skip
 * button in its upper right corner that calls back on a click. The button's order is one higher,
 * so that the covering panel doesn't lie over it.
 */
#include "features/story/SkipButton.h"

#include "engine/sprite/Sprite.h"
#include "engine/widget/Panel.h"

namespace vuro::stage {

namespace {

constexpr int kBlockOrder = 1000, kSkipOrder = 1001;
constexpr Size kSkipSize{300, 100};
constexpr float kLineY = 72;  // the middle of the upper bar
constexpr double kBlinkSeconds = 0.25;

Panel& addTouchPanel(Node& parent, Size size, int order) {
    Panel& panel = *parent.add(make<Panel>(), order);
    panel.setAnchor({0, 0});
    panel.setSize(size);
    panel.setTouchEnabled(true);
    return panel;
}

// Both marks toggle every 0.25 seconds but start opposite, so one shows while the other is hidden.
void addMark(Node& button, float x, bool shownFirst) {
    Sprite& mark = *button.add(make<Sprite>("godui/npctalk/text_tiaoguojuqing1.png"));
    mark.setPosition(x, kLineY);
    mark.setVisible(shownFirst);
    const Action toggle = act::callWithNode([](Node& node) { node.setVisible(!node.isVisible()); });
    mark.runAction(act::forever(act::sequence({act::delay(kBlinkSeconds), toggle})));
}

}  // namespace

void blockTouches(Node& stageLayer) { addTouchPanel(stageLayer, stageLayer.size(), kBlockOrder); }

void addSkipButton(Node& stageLayer, std::function<void()> onSkip) {
    Panel& button = addTouchPanel(stageLayer, kSkipSize, kSkipOrder);
    button.setName("btnSkipStory");
    // Counts on the panel's anchor at its lower left: on a layer 1280 wide the button starts at
    // 980.
    button.setPosition(stageLayer.width() - kSkipSize.width, stageLayer.height() - kSkipSize.height);
    button.onClick(std::move(onSkip));
    button.add(make<Sprite>("godui/npctalk/text_tiaoguojuqing.png"))->setPosition(150, kLineY);
    addMark(button, 232, true);
    addMark(button, 252, false);
}

}  // namespace vuro::stage
