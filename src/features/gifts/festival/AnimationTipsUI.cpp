#include "features/gifts/festival/AnimationTipsUI.h"

#include "engine/Director.h"
#include "ui/effects/KMEffect.h"

namespace vuro {

namespace {

constexpr double kSeconds = 2.5;

}  // namespace

void AnimationTipsUI::showAnimationTipsUI(int effectId) {
    const Size window = Director::windowSize();
    if (Show()) bg()->add(KMEffect::createEx(effectId, 1))->setPosition({window.width / 2, window.height * 3 / 4});
}

void AnimationTipsUI::AfterCreate() {
    RemoveMask();
    Close(kSeconds);
}

}  // namespace vuro
