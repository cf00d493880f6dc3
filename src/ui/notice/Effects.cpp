#include "core/constants/DrawOrder.h"
#include "core/constants/Objects.h"
#include "engine/Director.h"
#include "ui/effects/KMEffect.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/PageSounds.h"

namespace vuro {

namespace {

constexpr int kTaskFinishEffect = 10019, kLevelUpEffect = 10025, kEventEffect = 111495, kRedEnvelopeEffect = 111478,
              kLevelUpSprite = 111280;
constexpr double kTaskFinishSeconds = 1.5, kLevelUpSeconds = 2.5;
constexpr double kFanfareDelay = 0.1;  // a cut-scene that follows begins by then
constexpr float kOverHeads = 105;      // the player stands in the middle of the screen, and beside him whom he meets

Vec2 middle() { return Director::windowSize().center(); }

}  // namespace

void TipsLayer::playEffect(int id, Vec2 position) {
    tipsEffectLayer_->removeChild(id);  // several may have waited for the end of a series of fights
    tipsEffectLayer_->add(KMEffect::createEx(id, 1), KMZ_SHADOW_DEFZORDER + 3, id)->setPosition(position);
}

void TipsLayer::afterEffect(double seconds, Callback next) {
    tipsEffectLayer_->stopAllActions();
    tipsEffectLayer_->after(seconds, std::move(next));
}

void TipsLayer::endEffects() {
    showEffect_ = Effect::None;
    resumeNotice();
    updateFlights();
}

// One at a time: each would lie on the other.
void TipsLayer::showTaskFinish() {
    newsComes();
    if (showEffect_ == Effect::LevelUp || showEffect_ == Effect::TaskFinishWaits) {
        showEffect_ = Effect::TaskFinishWaits;
        return;
    }
    if (showEffect_ != Effect::LevelUpWaits) showEffect_ = Effect::TaskFinish;
    playEffect(kTaskFinishEffect, {middle().x, Director::windowSize().height * 3 / 4});
    afterEffect(kTaskFinishSeconds, [this] {
        if (showEffect_ != Effect::LevelUpWaits) return endEffects();
        showEffect_ = Effect::LevelUp;
        showMyLevelUp();
    });
}

void TipsLayer::showMyLevelUp() {
    newsComes();
    if (showEffect_ == Effect::TaskFinish || showEffect_ == Effect::LevelUpWaits) {
        showEffect_ = Effect::LevelUpWaits;
        return;
    }
    events().bodyEffectWanted(g_Effect_LEVEL_UP);
    playEffect(kLevelUpEffect, {middle().x, middle().y + kOverHeads});
    if (showEffect_ != Effect::TaskFinishWaits) showEffect_ = Effect::LevelUp;
    afterEffect(kLevelUpSeconds, [this] {
        if (std::exchange(showEffect_, Effect::None) != Effect::TaskFinishWaits) return endEffects();
        showTaskFinish();
    });
}

void TipsLayer::playFanfare() {
    layerForChanges().add(make())->runAction(
        act::sequence({act::delay(kFanfareDelay), act::call(PlayLevelUpSound), act::removeSelf()}));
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
    tipsEffectLayer_->add(node)->runAction(
        act::sequence({act::moveTo(flight.moveSeconds, flight.to).eased(ease::sineOut),
                       act::scaleTo(flight.scaleSeconds, flight.endScale), act::removeSelf()}));
}

}  // namespace vuro
