#pragma once

#include "engine/widget/ProgressBar.h"

namespace vuro {

// A thin bar from left to right whose knob follows the finger. The whole box takes touches.
class Slider : public ProgressBar {
public:
    Slider();
    Slider(const Slider& other);

    void setKnobImage(std::string_view path);
    // Only for the player's changes, not for `setPercent`.
    void onChange(std::function<void(float percent)> handler) { changeHandler_ = std::move(handler); }

    bool keepsDrag() const override { return isPressed(); }

protected:
    Ref<Node> cloneSelf() const override;
    Rect track() const override;
    void arrange() override;
    void handleTouch(TouchPhase phase, Touch& touch) override;

private:
    ImageView* knob_;
    std::function<void(float)> changeHandler_;
};

}  // namespace vuro
