#include "features/guide/FlyingFinger.h"

#include "engine/sprite/Sprite.h"
#include "features/guide/Highlight.h"
#include "features/home/Home.h"
#include "ui/scene/GameScene.h"

namespace vuro::Guide {

namespace {

constexpr Node::Tag kFlyingFingerTag = 999612;

Ref<Sprite> makeFinger() {
    auto finger = make<Sprite>("newui/base/finger.png");
    finger->setScale(0.6f);
    finger->setAnchor({0, 1});
    return finger;
}

void land() {
    removeFlyingFinger();
    Node* mark = GetOldGuideByIdStep();
    if (!mark) return;
    mark->setVisible(true);
    mark->add(makeFinger(), 1000)
        ->runAction(act::forever(act::sequence({act::moveTo(0.4, {-10, 10}), act::moveTo(0.4, {})})));
}

}  // namespace

void flyFingerFromTask(int taskId) {
    Node* mark = GetOldGuideByIdStep();
    const Node* entry = Home::screen() ? Home::screen()->find(Node::Tag{taskId}) : nullptr;
    if (!mark || !entry) return;
    mark->setVisible(false);
    Sprite& finger = *sceneLayer(Layer::WinLayer2).add(makeFinger(), 0, kFlyingFingerTag);
    finger.setPosition(entry->worldBox().center());
    finger.runAction(act::sequence({act::moveTo(0.5, mark->parent()->worldBox().center()), act::call(land)}));
}

void removeFlyingFinger() { sceneLayer(Layer::WinLayer2).removeChild(kFlyingFingerTag); }

}  // namespace vuro::Guide
