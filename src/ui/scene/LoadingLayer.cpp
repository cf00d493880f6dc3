/*
 * Shows the progress of a load over a backdrop, and keeps a separate waiting picture for the scene
 * as a whole. The loading screen is made hidden, and its parts are built by the first show(),
 * which also decides whether it may appear at once. During a fight it stays hidden until
 * setProgress() is called again, with fight_ remembering that it waits. close() and hide() both
 * take it away, but only close() reports to the journal.
 */
#include "ui/scene/LoadingLayer.h"

#include <algorithm>

#include "base/Log.h"
#include "core/constants/Screen.h"
#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/widget/RichText2.h"
#include "network/http/JournalHttp.h"
#include "ui/kit/ColorTheme.h"
#include "ui/kit/ProgressBars.h"
#include "ui/scene/GameScene.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr float kBarWidth = 320, kAdviceWidth = 450;
constexpr int kWaitPictureOrder = 1000000, kBackdropOrder = -2, kBackingOrder = -1;
constexpr Size kBarFrame(480, 140);
constexpr float kBarFrameBelow = 52, kAdviceMargin = 12;
constexpr char kAdvice[] =
    "<color=0x763500FF>抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。\n"
    "适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。</color>";

// Centred, and enlarged until it covers the window.
Ref<Sprite> makeBackdrop() {
    const Size window = Director::windowSize();
    Ref<Sprite> picture = make<Sprite>("res/godui/login/login.jpg");
    picture->setPosition(window.center());
    // The larger ratio wins, so no edge stays bare: a picture of 1000 by 500 in a window of 1500
    // by 600 grows by 1.5, not 1.2. It is never shrunk.
    picture->setScale(std::max({1.f, window.width / picture->width(), window.height / picture->height()}));
    return picture;
}

// The words' colours are made for paper.
Ref<Widget> makeBacking(std::string_view style, const Rect& box) {
    Ref<Widget> backing = makeStyled<Widget>(style);
    backing->setAnchor({0, 0});
    backing->setSize({box.width, box.height});
    backing->setPosition(box.x, box.y);
    return backing;
}

}  // namespace

LoadingLayer& LoadingLayer::Instance() {
    static Weak<LoadingLayer> instance;
    // Held weakly, so when the layer has been destroyed the next call makes and adds a new one.
    if (!instance) instance = sceneLayer(Layer::LoadingLayer).add(make<LoadingLayer>());
    return *instance.get();
}

LoadingLayer::LoadingLayer() : Node(Director::windowSize()) { setVisible(false); }

void LoadingLayer::build() {
    add(makeBackdrop(), kBackdropOrder)->addTouchListener({});

    const float scale = std::min({1.f, width() / g_BASE_WIDTH, height() / g_BASE_HEIGHT});
    bar_ =
        add(make<ProgressBarPlus>("newui/base/progressBarBg.png", "newui/base/progressBar.png", 12, 30, 31, kBarWidth));
    bar_->setScale(scale);
    // The bar is placed by its left edge, so the scaled width has to go into the centring.
    bar_->setPosition((width() - kBarWidth * scale) / 2, height() / 2);

    Node* const advice = add(CreateRichItem(kAdviceWidth, 0, kAdvice, {10}));
    advice->setAnchor({0, 0});
    advice->setPosition((width() - kAdviceWidth) / 2, 20);

    // The frame is 140 high, so it reaches from 52 below the middle of the screen to 88 above it,
    // around the bar.
    const Vec2 frameCorner((width() - kBarFrame.width) / 2, height() / 2 - kBarFrameBelow);
    add(makeBacking("frame", {frameCorner, kBarFrame}), kBackingOrder);
    // Measured from the advice's box, so the advice has to be set in place before.
    add(makeBacking("row", advice->boundingBox().grown(kAdviceMargin)), kBackingOrder);
}

void LoadingLayer::show() {
    if (!bar_) build();
    // Cleared first, so that the 0 reported below isn't taken for the progress that brings the
    // screen up over a fight.
    fight_ = false;
    setProgress(0, "showloading");
    fight_ = fightState().inFight;
    setVisible(!fight_);
    if (!JournalHttp::isEnterGameCompleteLog) {
        JournalHttp::beginEnterGameLoad();
        cclog("==开始地图加载==");
    }
    ChangeNewColorTmp(this);
}

void LoadingLayer::setProgress(double fraction, std::string_view label) {
    // Progress told before the first show() is dropped, as there is no bar yet.
    if (!bar_) return;
    // Written so that NaN fails the comparison and becomes 0, as negative values do; above 1 it
    // stays at 1.
    fraction = fraction > 0 ? std::min(fraction, 1.0) : 0;
    const int percent = static_cast<int>(fraction * 100 + 1e-9);  // 0.29 is a hair below 29 hundredths
    bar_->setProgress(fraction);
    bar_->setProgressText(
        valueToString("加载资源 ", percent, "%, ", label.empty() ? "" : valueToString("[", label, "] "), "请稍候..."));
    if (fight_ && fightState().inFight) {
        fight_ = false;
        setVisible(true);
    }
}

void LoadingLayer::hide() {
    fight_ = false;
    setVisible(false);
}

void LoadingLayer::close() {
    hide();
    if (JournalHttp::isEnterGameCompleteLog) return;
    JournalHttp::finishEnterGameLoad(JournalHttp::LoadPoster::LoadingLayer);
    cclog("==结束地图加载==");
}

void MapWaitPicture::show() {
    GameScene& scene = GameScene::Instance();
    // Made once and kept under its tag; later calls only show it again.
    if (Node* const made = scene.child(kTag)) return made->setVisible(true);
    Node* const picture = scene.add(makeBackdrop(), kWaitPictureOrder, kTag);
    Label* const label = picture->add(make<Label>("正在加载中，请稍候……", 32, Color{192, 128, 64}));
    label->setShadow({32, 32, 32});
    label->setOutline({32, 32, 32}, 2);  // or it is lost in the mist
    label->setAnchor({0.5f, 0.5f});
    // The label is a child of the enlarged picture, so its place is reckoned in the picture's size
    // and not the window's.
    label->setPosition(picture->size().center());
    picture->addTouchListener({});  // what it covers isn't ready
    ChangeNewColorTmp(picture);
}

void MapWaitPicture::hide() {
    if (Node* const picture = GameScene::Instance().child(kTag)) picture->setVisible(false);
}

}  // namespace vuro
