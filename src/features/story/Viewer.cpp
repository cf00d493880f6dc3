#include "features/story/Viewer.h"

#include <utility>

#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/widget/Label.h"
#include "engine/widget/Panel.h"
#include "ui/list/TableViewWrap.h"
#include "ui/scene/GameScene.h"

namespace vuro::stage {

namespace {

constexpr Color kVeil{0, 0, 0, 150}, kInvitation{255, 240, 200};
constexpr float kTextSize = 30, kTextHeight = 0.3f;  // a share of the window's
constexpr double kFadeSeconds = 0.8;
constexpr int kFaintest = 130;

Weak<Node> shown;
std::function<void()> awaited;

}  // namespace

void awaitViewer(std::function<void()> then) {
    if (shown) return;
    const Size window = Director::windowSize();
    Panel* const veil = sceneLayer(Layer::HomeLayer).add(make<Panel>(), 1, "storyVeil");
    shown = veil;
    awaited = std::move(then);
    veil->setAnchor({});
    veil->setSize(window);
    veil->setTouchEnabled(true);
    veil->onClick([] { forgetViewer()(); });
    veil->add(make<ColorLayer>(kVeil, window));
    Label* const text = veil->add(CreateShawdowStr("点击屏幕，继续剧情", kTextSize, kInvitation));
    text->setPosition(window.width / 2, window.height * kTextHeight);
    text->runAction(act::forever(act::sequence({act::fadeTo(kFadeSeconds, kFaintest), act::fadeIn(kFadeSeconds)})));
}

bool awaitsViewer() { return shown; }

std::function<void()> forgetViewer() {
    if (!shown) return nullptr;
    shown->remove();
    return std::exchange(awaited, nullptr);
}

}  // namespace vuro::stage
