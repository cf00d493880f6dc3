#include "features/battle/panel/TBoutUI.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Text.h"
#include "engine/Director.h"
#include "engine/sprite/Sprite.h"
#include "features/battle/peerless/Nodouble.h"
#include "ui/kit/Builders.h"
#include "ui/scene/GameScene.h"
#include "ui/scene/KMGameUILayer.h"

namespace vuro {

namespace {

constexpr int kHighestRound = 99;

Weak<Node> bg;

Node& addDigit(int digit, float x) {
    Node& picture = *bg->add(make<Sprite>(GetImgPath(valueToString("ui/digits/red/", digit, ".png"))));
    picture.setPosition(x, Director::windowSize().height - 40);
    return picture;
}

Action flyTo(const Node& digit, float x, float easing) {
    return act::moveTo(1, {x, digit.position().y}).eased(ease::in(easing));
}

void flyIn(int digit, float from, float to, float easing = 1.2f) {
    Node& picture = addDigit(digit, from);
    picture.runAction(act::sequence({flyTo(picture, to, easing), act::scaleTo(1, 1.5f)}));
}

void addNumber(int round, float left) {
    const float width = Director::windowSize().width;
    if (round >= 10) {
        flyIn(round / 10, 0, left + 50);
        return flyIn(round % 10, width, left + 80);
    }
    flyIn(round, 0, left + 60, round == 1 ? 1 : 1.2f);
    if (round == 1) return;
    Node& previous = addDigit(round - 1, left + 60);
    previous.runAction(act::sequence({act::scaleTo(1, 1.3f), flyTo(previous, width + 20, 2)}));
}

}  // namespace

void TBoutUI::ShowUI(Node* parent, int round) {
    Close();
    const Ref<Node> holder = make();
    bg = holder;
    const float middle = Director::windowSize().width / 2, y = Director::windowSize().height - 40;
    AddSpriteUI(*holder, {{"src/Tolvan/imgs/ui/round1.png", middle - 80, y, {0, 0.5f}, 1},
                          {"src/Tolvan/imgs/ui/round2.png", middle + (round >= 10 ? 10 : 0), y, {0, 0.5f}, 2}});
    addNumber(std::clamp(round, 1, kHighestRound), middle - 80);
    AddButtons(*holder, {}, {}, [](Widget& button) { TBoutUIClick(static_cast<int>(button.tag())); });
    if (!parent && KMGameUILayer::Layer()) return KMGameUILayer::addChildToLayer(holder);
    (parent ? *parent : sceneLayer(Layer::MapMgrLayer)).add(holder);
}

void TBoutUI::Close() {
    if (bg) bg->remove();
}

void TBoutUIClick(int tag) {
    cclogf("TBoutUIClick %d", tag);
    TBoutUI::Close();
}

void TMPUIClick(int tag) {
    cclogf("===============TMPUIClick=======================tag=%d", tag);
    Nodouble::ShowUI({});
}

}  // namespace vuro
