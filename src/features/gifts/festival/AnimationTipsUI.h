#pragma once

#include "engine/Director.h"
#include "ui/effects/KMEffect.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Plays an effect once over the windows, above the notices in the middle of the screen, and takes no touch.
class AnimationTipsUI final : public Page<AnimationTipsUI> {
public:
    AnimationTipsUI() : Page("AnimationTipsUI") {
        setLayout("");
        setOverlay();
    }

    void showAnimationTipsUI(int effectId) {
        const Size window = Director::windowSize();
        if (Show()) bg()->add(KMEffect::createEx(effectId, 1))->setPosition({window.width / 2, window.height * 3 / 4});
    }

    void showSample() override { showAnimationTipsUI(200158); }

private:
    static constexpr double kSeconds = 2.5;

    void AfterCreate() override {
        RemoveMask();
        Close(kSeconds);
    }
};

}  // namespace vuro
