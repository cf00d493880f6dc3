#include "ui/tips/BaseTip.h"

#include "base/Log.h"
#include "core/constants/Screen.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/Tap.h"
#include "engine/sprite/ColorLayer.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr Size kDesign(g_BASE_WIDTH, g_BASE_HEIGHT);
constexpr Color kDimColor{6, 14, 35, 128};
constexpr int kBelowLayout = -1;

}  // namespace

bool BaseTip::init() {
    if (!BaseUI::init()) return false;
    iniBg();
    registerListener();
    initView();
    return true;
}

void BaseTip::iniBg() {
    Node& bg = *add(make(), kBelowLayout);
    const auto closeAtTap = [this](const Touch& touch) {
        if (!isSecondOfDoubleTap(Tap::now(touch.location, true))) close();
    };
    switch (outside_) {
        case Outside::Closes:
            bg.addTouchListener({.began = [closeAtTap](Touch& touch) {
                cclog("点击   touchBegan");
                closeAtTap(touch);
                return false;
            }});
            break;
        case Outside::ClosesOnRelease: bg.addTouchListener({.ended = closeAtTap}); break;
        case Outside::Blocked:
            initBgTouch(bg);
            dimBackground();
            break;
    }
}

void BaseTip::dimBackground() { coverWindow(*add(make<ColorLayer>(kDimColor, Size()), kBelowLayout, "dim")); }

void BaseTip::coverWindow(Node& node) const {
    node.setSize(Director::windowSize() * (1 / startup().g_Scale));
    node.setAnchor({0.5, 0.5});
    node.setPosition(node.parent() == this ? kDesign.center() : node.parent()->size().center());
}

void BaseTip::initPos(std::optional<Vec2> point) {
    const Size area = standsAtTouch() ? Director::windowSize() : kDesign, size = uilayout()->size();
    const Vec2 at = point.value_or(area.center() - size.center());
    const float x = at.x < area.width / 2 ? at.x + 5 : at.x - size.width - 5;
    const float y = at.y + size.height > area.height ? area.height - size.height - 10 : at.y;
    uilayout()->setPosition(x, y);
    cclogex("tx=", x, "   ty=", y);
}

void BaseTip::close() { tips::close(); }

void BaseTip::closeAfter(double seconds) {
    after(seconds, [] { tips::close(); });
}

}  // namespace vuro
