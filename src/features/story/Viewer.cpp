#include "features/story/Viewer.h"

#include <algorithm>
#include <deque>

#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/widget/Label.h"
#include "engine/widget/Panel.h"
#include "ui/list/TableViewWrap.h"
#include "ui/scene/GameScene.h"
#include "world/map/MapClass.h"
#include "world/registry/ObjectMng.h"
#include "world/walk/OwnWalk.h"

namespace vuro::stage {

namespace {

constexpr Color kVeil{0, 0, 0, 150}, kInvitation{255, 240, 200};
constexpr float kTextSize = 30, kTextY = 178;  // between the chat and what tells of a gain in power
constexpr double kFadeSeconds = 0.8;
constexpr int kFaintest = 130;

struct Waiting {
    int64_t role;
    std::function<void()> story;
};

std::deque<Waiting> waiting;
Weak<Node> shown;

auto nextStory() { return std::ranges::find(waiting, ObjectMng::m_selfOid, &Waiting::role); }

void startNext() {
    dismissViewer();
    const std::function<void()> story = nextStory()->story;
    waiting.erase(nextStory());
    story();
}

}  // namespace

void awaitViewer(std::function<void()> story, bool goesFirst) {
    waiting.insert(goesFirst ? waiting.begin() : waiting.end(), {ObjectMng::m_selfOid, std::move(story)});
    callViewer();
}

void callViewer() {
    // An instance has its own time, a member goes where his leader goes, and a story might lead elsewhere.
    if (fightState().inFight || !checkIsNormalMap() || ObjectMng::meIsMember()) return dismissViewer();
    if (shown || nextStory() == waiting.end()) return;
    const Size window = Director::windowSize();
    Panel* const veil = sceneLayer(Layer::HomeLayer).add(make<Panel>(), 1, "storyVeil");
    shown = veil;
    veil->setAnchor({});
    veil->setSize(window);
    veil->setTouchEnabled(true);
    veil->onClick(startNext);
    veil->add(make<ColorLayer>(kVeil, window));
    Label* const text = veil->add(CreateShawdowStr("点击屏幕，继续剧情", kTextSize, kInvitation));
    text->setPosition(window.width / 2, kTextY);
    text->runAction(act::forever(act::sequence({act::fadeTo(kFadeSeconds, kFaintest), act::fadeIn(kFadeSeconds)})));
}

bool awaitsViewer() { return shown; }

void dismissViewer() {
    if (shown) shown->remove();
}

}  // namespace vuro::stage
