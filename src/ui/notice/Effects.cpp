#include "core/constants/DrawOrder.h"
#include "core/constants/NodeTags.h"
#include "core/constants/Objects.h"
#include "engine/Director.h"
#include "engine/scene/Away.h"
#include "ui/effects/KMEffect.h"
#include "ui/notice/MessageChannel.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"

namespace vuro {

namespace {

constexpr int kTaskFinishEffect = 10019, kLevelUpEffect = 10025, kEventEffect = 111495, kRedEnvelopeEffect = 111478,
              kLevelUpSprite = 111280;
constexpr double kTaskFinishSeconds = 1.5, kLevelUpSeconds = 2.5;
constexpr float kOverHeads = 105;  // the player stands in the middle of the screen, and beside him whom he meets

Vec2 middle() { return Director::windowSize().center(); }

}  // namespace

void TipsLayer::playEffect(int id, Vec2 position) {
    tipsEffectLayer_->add(KMEffect::createEx(id, 1), KMZ_SHADOW_DEFZORDER + 3)->setPosition(position);
}

void TipsLayer::afterEffect(double seconds, Callback next) {
    tipsEffectLayer_->stopAllActions();
    tipsEffectLayer_->after(seconds, std::move(next));
}

void TipsLayer::endEffects() {
    showEffect_ = Effect::None;
    resumeNotice();
    for (Node* node : children()) {
        if (node->tag() == OPENOVERLAY_TAG) setAway(*node, false);
    }
}

void TipsLayer::holdEffects(bool held) {
    effectsHeld_ = held;
    waitForSpeakers();
}

void TipsLayer::waitForSpeakers() {
    const bool speaking = isSomebodySpeaking();
    setAway(*tipsEffectLayer_, speaking || effectsHeld_);
    setAway(*tipsLayer_1_, speaking);
}

void TipsLayer::showTaskFinish() {
    pauseNotice();
    if (showEffect_ != Effect::LevelUpWaits) showEffect_ = Effect::TaskFinish;
    playEffect(kTaskFinishEffect, {middle().x, Director::windowSize().height * 3 / 4});
    afterEffect(kTaskFinishSeconds, [this] {
        if (showEffect_ != Effect::LevelUpWaits) return endEffects();
        showEffect_ = Effect::LevelUp;
        showMyLevelUp();
    });
}

void TipsLayer::showMyLevelUp() {
    pauseNotice();
    if (showEffect_ == Effect::TaskFinish) {
        showEffect_ = Effect::LevelUpWaits;
        return;
    }
    events().bodyEffectWanted(g_Effect_LEVEL_UP);
    playEffect(kLevelUpEffect, {middle().x, middle().y + kOverHeads});
    showEffect_ = Effect::LevelUp;
    afterEffect(kLevelUpSeconds, [this] { endEffects(); });
}

void TipsLayer::showHuoDongYiEffect(std::optional<int> effectId) {
    playEffect(effectId.value_or(kEventEffect), middle());
}

void TipsLayer::showHongBaoEffect() { playEffect(kRedEnvelopeEffect, middle()); }

void TipsLayer::showLvlUp() { tipsEffectLayer_->add(KMEffect::create(kLevelUpSprite))->setPosition(middle()); }

void TipsLayer::showImageFlyAction(const Ref<Node>& node, const Flight& flight) {
    if (!node) return;
    node->setScale(flight.scale);
    node->setPosition(flight.from.value_or(middle()));
    add(node)->runAction(act::sequence({act::moveTo(flight.moveSeconds, flight.to).eased(ease::sineOut),
                                        act::scaleTo(flight.scaleSeconds, flight.endScale), act::removeSelf()}));
}

}  // namespace vuro
