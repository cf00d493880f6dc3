#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Plays an effect once over the windows, above the notices in the middle of the screen, and takes no touch.
class AnimationTipsUI final : public Page<AnimationTipsUI> {
public:
    AnimationTipsUI() : Page("AnimationTipsUI") {
        setLayout("");
        setOverlay();
    }

    void showAnimationTipsUI(int effectId);
    void showSample() override { showAnimationTipsUI(200158); }

private:
    void AfterCreate() override;
};

}  // namespace vuro
