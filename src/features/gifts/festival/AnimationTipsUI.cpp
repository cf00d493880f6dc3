#include "features/gifts/festival/AnimationTipsUI.h"

#include "engine/Director.h"
#include "ui/effects/KMEffect.h"

namespace vuro {

namespace {

constexpr double kSeconds = 2.5;

}  // namespace

void AnimationTipsUI::showAnimationTipsUI(int effectId) {
    if (Show()) bg()->add(KMEffect::createEx(effectId, 1))->setPosition(Director::windowSize().center());
}

void AnimationTipsUI::AfterCreate() {
    RemoveMask();
    Close(kSeconds);
}

}  // namespace vuro
