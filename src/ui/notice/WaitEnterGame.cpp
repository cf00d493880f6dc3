#include "ui/notice/WaitEnterGame.h"

namespace vuro {

Ref<WaitEnterGame> WaitEnterGame::create() {
    auto panel = make<WaitEnterGame>();
    if (panel->init()) panel->initData();
    return panel;
}

void WaitEnterGame::initData() {
    initBgTouch(*this);
    get("box__mark").runAction(act::forever(act::rotateBy(1, 360)));
}

void WaitEnterGame::resetEffectPos() {
    if (!parent()) return;
    const Vec2 origin = parent()->toLocal({0, 0}), unit = parent()->toLocal({1, 1}) - origin;
    setAnchor({0, 0});
    setPosition(origin);
    setScale(unit.x, unit.y);
}

void WaitEnterGame::onEnterScene() {
    BaseUI::onEnterScene();
    resetEffectPos();
}

}  // namespace vuro
