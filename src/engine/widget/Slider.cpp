#include "engine/widget/Slider.h"

#include "engine/widget/ImageView.h"

namespace vuro {

namespace {
constexpr float kTrackHeight = 16;
}

Slider::Slider() : knob_(addInner(make<ImageView>())) { setTouchEnabled(true); }

Slider::Slider(const Slider& other)
    : ProgressBar(other), knob_(addInner(other.knob_->cloneAs<ImageView>())), changeHandler_(other.changeHandler_) {}

Ref<Node> Slider::cloneSelf() const { return make<Slider>(*this); }

void Slider::setKnobImage(std::string_view path) {
    knob_->loadOrStandIn(path);
    arrange();
}

// The knob stays inside the box at both ends.
Rect Slider::track() const {
    const float thickness = std::min(kTrackHeight, height());
    return {knob_->width() / 2, (height() - thickness) / 2, std::max(1.f, width() - knob_->width()), thickness};
}

void Slider::arrange() {
    ProgressBar::arrange();
    knob_->setPosition(track().x + track().width * percent() / 100, height() / 2);
}

void Slider::handleTouch(TouchPhase phase, Touch& touch) {
    if (phase == TouchPhase::Cancelled) return;
    const float before = percent();
    setPercent((toLocal(touch.location).x - track().x) / track().width * 100);
    if (const auto handler = changeHandler_; handler && percent() != before) handler(percent());
}

}  // namespace vuro
