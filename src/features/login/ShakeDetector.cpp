#include "features/login/ShakeDetector.h"

#include <array>
#include <cmath>
#include <optional>
#include <utility>

#include "base/Clock.h"
#include "engine/scene/Node.h"

namespace vuro {

namespace {

using Sample = AccelerometerSample;

constexpr Node::Tag kDetectorTag = 987650103;
constexpr double kSwing = 0.4;
constexpr std::array kComponents = {&Sample::x, &Sample::y, &Sample::z, &Sample::m};

bool isMoving(const Sample& sample) { return sample.m < 0.2 || sample.m > 1.8; }

class ShakeDetector final : public Node {
public:
    ShakeDetector(ShakeCallback callback, double idleSeconds)
        : callback_(std::move(callback)), idleSeconds_(idleSeconds) {}

    void take(const Sample& sample) {
        if (!std::exchange(started_, true)) return takeFirst(sample);
        widenRanges(sample);
        const bool shaken = followSwing(sample);
        if (isMoving(sample)) {
            const bool wasMoving = std::exchange(moving_, true);
            if (!wasMoving || shaken) tell(wasMoving ? ShakeKind::Shake : ShakeKind::MovementStarted, sample);
            idle_.reset();
            return;
        }
        if (shaken) tell(ShakeKind::Shake, sample);
        if (!parent()) return;  // closed by the callback
        if (!idle_) {
            idle_ = idleMax_ = idleMin_ = sample;
        } else if (idle_->t + idleSeconds_ < sample.t) {
            callback_(ShakeKind::StillForAWhile, idleMax_, idleMin_, sample);
            startOver(sample);
        }
    }

private:
    using Extremes = std::array<Sample, kComponents.size()>;  // for each component, the sample that holds its extreme

    void takeFirst(const Sample& sample) {
        startOver(sample);
        moving_ = isMoving(sample);
        if (!moving_) idle_ = sample;
        tell(moving_ ? ShakeKind::MovementStarted : ShakeKind::HeldStill, sample);
    }

    void startOver(const Sample& sample) {
        max_.fill(sample);
        min_.fill(sample);
        idleMax_ = idleMin_ = sample;
        idle_.reset();
        moving_ = false;
        rising_ = true;
    }

    void widenRanges(const Sample& sample) {
        for (size_t i = 0; const auto component : kComponents) {
            if (max_[i].*component < sample.*component) max_[i] = sample;
            if (min_[i].*component > sample.*component) min_[i] = sample;
            ++i;
        }
        if (idleMax_.m < sample.m) idleMax_ = sample;
        if (idleMin_.m > sample.m) idleMin_ = sample;
    }

    // True when a hard swing has just turned back.
    bool followSwing(const Sample& sample) {
        const Extremes& peak = rising_ ? max_ : min_;
        bool turned = false;
        for (size_t i = 0; const auto component : kComponents) {
            turned |= std::abs(peak[i++].*component - sample.*component) > kSwing;
        }
        if (!turned) return false;
        (rising_ ? min_ : max_).fill(sample);
        return std::exchange(rising_, !rising_) && isMoving(max_.back());
    }

    void tell(ShakeKind kind, const Sample& sample) const { callback_(kind, max_.back(), min_.back(), sample); }

    const ShakeCallback callback_;
    const double idleSeconds_;
    Extremes max_, min_;
    Sample idleMax_, idleMin_;
    std::optional<Sample> idle_;  // the start of the still stretch
    bool started_ = false, rising_ = true, moving_ = false;
};

}  // namespace

Signal<double, double, double, double>& accelerometer() {
    static Signal<double, double, double, double> signal;
    return signal;
}

void openAccelerometer(Node& host, ShakeCallback callback, double idleSeconds) {
    closeAccelerometer(host);
    if (!callback) return;
    auto* detector =
        host.add(make<ShakeDetector>(std::move(callback), idleSeconds < 0.1 ? 3 : idleSeconds), 0, kDetectorTag);
    detector->setVisible(false);
    detector->hold(accelerometer().subscribe([detector](double x, double y, double z, double timestamp) {
        if (detector->isInScene()) detector->take({x, y, z, std::hypot(x, y, z), Clock::wall(), timestamp});
    }));
}

void closeAccelerometer(Node& host) { host.removeChild(kDetectorTag); }

}  // namespace vuro
