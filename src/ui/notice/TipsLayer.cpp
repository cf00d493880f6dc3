#include "ui/notice/TipsLayer.h"

#include "base/Log.h"
#include "core/constants/Chat.h"
#include "core/state/FightState.h"
#include "engine/scene/Away.h"
#include "ui/notice/Announcements.h"
#include "ui/notice/MessageChannel.h"
#include "ui/notice/Tell.h"
#include "ui/notice/WaitEnterGame.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr int kBroadcastOrder = 10000;  // on the home layer

}  // namespace

TipsLayer& TipsLayer::Instance() {
    static const auto* const layer = new Ref<TipsLayer>(make<TipsLayer>());
    if (!(*layer)->parent()) sceneLayer(Layer::TipsLayer).add(*layer);
    return **layer;
}

TipsLayer::TipsLayer()
    : tipsUILayer_(make()),
      tipsEffectLayer_(make()),
      tipsFrontLayer_(make()),
      tipsLayer_(make<MessageChannel>(MessageChannel::Kind::Middle)),
      tipsLayer_1_(make<MessageChannel>(MessageChannel::Kind::Left)),
      tipsMoveLayer_(make<BottomBar>()),
      tipsMoveRightLayer_(make<Banners>()),
      tipsMoveLeftGolbalLayer_(make<Marquee>(Marquee::Kind::Top)),
      tipsMoveLeftEffectGolbalLayer_(make<Marquee>(Marquee::Kind::Decorated)) {
    add(tipsUILayer_, 0, "tipsUILayer");
    add(tipsEffectLayer_, 0, "tipsEffectLayer");
    add(tipsLayer_, 0, "tipsLayer");
    add(tipsMoveLayer_, 0, "tipsMoveLayer");
    add(tipsMoveRightLayer_, 0, "tipsMoveRightLayer");
    add(tipsMoveLeftGolbalLayer_, 0, "tipsMoveLeftGolbalLayer");
    add(tipsFrontLayer_, 0, "tipsFrontLayer");
    add(tipsLayer_1_, 0, "tipsLayer_1");
    setUpdating(true);
}

TipsLayer::Events& TipsLayer::events() {
    static auto* const all = new Events;
    return *all;
}

void TipsLayer::echo(std::string_view channel, std::string_view text) {
    events().chatEcho({std::string(channel), wintype_win, std::string(text)});
}

Node& TipsLayer::getFrontLayer() {
    if (!tipsFrontLayer_->parent()) add(tipsFrontLayer_);
    return *tipsFrontLayer_;
}

void tell(std::string_view text) { TipsLayer::Instance().showNoticeMsg(text); }

bool needsNoFight(std::string_view refusal) {
    if (fightState().inFight) tell(refusal);
    return !fightState().inFight;
}

void TipsLayer::pauseNotice() { tipsLayer_->pause(); }

void TipsLayer::showNoticeMsg() { tipsLayer_->start({}); }

bool TipsLayer::takeBackNotice(std::string_view text) { return tipsLayer_->takeBack(text); }

void TipsLayer::takeDownNotices() { tipsLayer_->removeChildren(); }

void TipsLayer::resumeNotice() {
    if (showEffect_ == Effect::None && !showOpenBtnFlag) showNoticeMsg();
}

std::pair<Ref<Node>, float> TipsLayer::createTipsSprite(std::string_view text, std::optional<float> width) {
    const auto message = MessageChannel::build(MessageChannel::Kind::Middle, text, width);
    return {message.node, message.room.height};
}

void TipsLayer::showMoveingNoticeMsg(std::string_view text, std::optional<int> type) {
    tipsMoveLayer_->show(text, type == 0);
}

void TipsLayer::showMoveingRightNoticeMsg(std::string_view imagePath) { tipsMoveRightLayer_->show(imagePath); }

void TipsLayer::showMoveingLeftGlobalNoticeMsg(std::string_view text) { tipsMoveLeftGolbalLayer_->show(text); }

void TipsLayer::clearMoveingLeftGlobalNoticeMsg() {
    tipsMoveLeftGolbalLayer_->clear();
    cclog("==清除公告==");
}

void TipsLayer::initMoveingLeftEffectGlobalNoticeMsg() {
    tipsMoveLeftEffectGolbalLayer_->clear();
    if (!tipsMoveLeftEffectGolbalLayer_->parent()) {
        sceneLayer(Layer::HomeLayer)
            .add(tipsMoveLeftEffectGolbalLayer_, kBroadcastOrder, "tipsMoveLeftEffectGolbalLayer");
    }
    cclog("==初始化光效公告==");
}

void TipsLayer::showMoveingLeftEffectGlobalNoticeMsg(std::string_view text) {
    if (!tipsMoveLeftEffectGolbalLayer_->parent()) initMoveingLeftEffectGlobalNoticeMsg();
    tipsMoveLeftEffectGolbalLayer_->show(text);
}

void TipsLayer::clearMoveingLeftEffectGlobalNoticeMsg() {
    tipsMoveLeftEffectGolbalLayer_->clear();
    cclog("==清除光效公告==");
}

void TipsLayer::setEffectGlobalPosition(bool inFight) { tipsMoveLeftEffectGolbalLayer_->setInFight(inFight); }

WaitEnterGame* TipsLayer::showWaitEnterGame() {
    removeWaitEnterGame();
    WaitEnterGame* panel = tipsUILayer_->add(WaitEnterGame::create());
    waitEnterGame_ = panel;
    return panel;
}

void TipsLayer::removeWaitEnterGame() {
    if (waitEnterGame_) waitEnterGame_->remove();
    waitEnterGame_ = nullptr;
}

void TipsLayer::ResetEffectFlag() {
    showEffect_ = Effect::None;
    reading_ = Reading::Nothing;
    tipsEffectLayer_->stopAllActions();
    for (Node* node : {tipsEffectLayer_.get(), static_cast<Node*>(tipsLayer_1_.get())}) {
        setAway(*node, false);
        node->removeChildren();
    }
    tipsLayer_->forgetWaiting();
    tipsLayer_1_->forgetWaiting();
    tipsMoveLayer_->forgetWaiting();
    tipsMoveRightLayer_->forgetWaiting();
    tipsMoveLeftGolbalLayer_->forgetWaiting();
}

void TipsLayer::Destroy() {
    tipsLayer_->remove();
    tipsLayer_1_->remove();
    tipsUILayer_->remove();
}

}  // namespace vuro
