#include "features/login/windows/Landscape.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "engine/widget/ImageView.h"

namespace vuro {

namespace {

constexpr size_t kMists = 4, kPetals = 22;
constexpr float kBreath = 0.02f;  // of the painting's size

float fraction(double number) { return static_cast<float>(number - std::floor(number)); }
float wave(double angle) { return static_cast<float>(std::sin(angle)); }

// From 0 to 1, well spread over the indexes and always the same.
float scatter(size_t index, double stride) { return fraction(static_cast<double>(index + 1) * stride); }

}  // namespace

Landscape::Landscape(Size window) : Node(window), painting_(add(make<ImageView>("godui/login/login.jpg"))) {
    painting_->setPosition(window.center());
    while (mists_.size() < kMists) mists_.push_back(add(make<ImageView>("newui/login/mist.png")));
    while (petals_.size() < kPetals) petals_.push_back(add(make<ImageView>("newui/login/petal.png")));
    setUpdating(true);
    update(0);
}

void Landscape::update(double /*delta*/) {
    const double time = Clock::monotonic();
    const float cover = std::max(width() / painting_->width(), height() / painting_->height());
    painting_->setScale(cover * (1 + kBreath + kBreath * wave(time / 6)));

    for (size_t i = 0; Node * mist : mists_) {
        const float nearness = scatter(i, 0.618), way = fraction(scatter(i, 0.27) + time * (0.006 + 0.008 * nearness));
        mist->setScale(cover * (1.1f + nearness));
        const float span = mist->boundingBox().width;
        mist->setPosition(way * (width() + span) - span / 2, height() * (0.45f - 0.33f * nearness));
        ++i;
    }
    for (size_t i = 0; Node * petal : petals_) {
        const float nearness = scatter(i, 0.618), fall = fraction(scatter(i, 0.414) + time * (0.035 + 0.04 * nearness));
        const double turn = time * (0.8 + nearness) + static_cast<double>(i);
        const float size = cover * (0.4f + 0.5f * nearness);
        petal->setPosition(width() * (1.25f * scatter(i, 0.755) - 0.25f * fall) + 22 * wave(turn / 2),
                           height() * (1.04f - 1.08f * fall));
        petal->setScale(size * (0.65f + 0.35f * wave(turn)), size);
        petal->setRotation(360 * fraction(turn / 9));
        petal->setOpacity(static_cast<int>(150 + 90 * nearness));
        ++i;
    }
}

}  // namespace vuro
