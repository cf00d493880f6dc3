/*
 * Plays a clip on a sprite as an action. action() copies the whole KMAnimate3D, so later calls of
 * the setters don't change an action already made. A Run over that copy adds up the elapsed time,
 * turns it into a place in the clip, shows that pose, and then reports the key frames it has
 * passed.
 */
#include "engine/model/KMAnimate3D.h"

#include <algorithm>

#include "engine/model/KMSprite3D.h"
#include "engine/model/Model.h"
#include "engine/model/ModelCache.h"
#include "engine/scene/ActionStep.h"

namespace vuro {
namespace {

constexpr float kFileFrameRate = 30;
constexpr double kSlowestSpeed = 0.001, kHoldSeconds = 0.00001;
constexpr double kRounding = 1e-6;  // sums of frame lengths fall a hair short

}  // namespace

DRAnimation3D::Ptr DRAnimation3D::create(std::string_view file) { return createWithFrameRate(file, kFileFrameRate); }

DRAnimation3D::Ptr DRAnimation3D::createWithFrameRate(std::string_view file, float rate) {
    const auto clip = ModelCache::clip(file);
    if (!clip) return nullptr;
    // A clip of 2 seconds shown at 15 frames lasts 4. A rate of 0 or less keeps the file's own
    // length.
    return std::make_shared<DRAnimation3D>(clip, double{clip->duration} * (rate > 0 ? kFileFrameRate / rate : 1));
}

class KMAnimate3D::Run final : public Action::Step {
public:
    explicit Run(std::shared_ptr<const KMAnimate3D> animate)
        : animate_(std::move(animate)), nextKey_(animate_->keyFrames_.begin()) {}

    std::optional<double> advance(const Step::Run& run, double delta) override {
        auto* sprite = dynamic_cast<KMSprite3D*>(&run.node);
        if (!sprite || !animate_->clip_) return delta;
        const double length = animate_->playedLength();
        elapsed_ += delta;
        const double played = std::min(elapsed_, length);

        const DRAnimation3D& clip = *animate_->clip_;
        const double seconds = animate_->heldAt_.value_or(played * animate_->speed_);
        // Goes by share because getDuration() may differ from the clip's own length: second 1 of 4
        // is a quarter, so a clip of 2 seconds shows its pose at 0.5.
        const double share = clip.getDuration() > 0 ? seconds / clip.getDuration() : 0;
        sprite->showPose(clip.clip(), static_cast<float>(share) * clip.clip()->duration, animate_->quality_ == 2);

        // One long step can pass several frames; they are raised in ascending order. `stopped` is
        // asked before each, as a handler may end the action.
        while (!run.stopped && nextKey_ != animate_->keyFrames_.end() &&
               (played + kRounding) * animate_->rate_ >= nextKey_->first) {
            const auto& [frame, info] = *nextKey_++;
            sprite->keyFrameDisplayed(frame, info);
        }
        // Gives back the time beyond the end: 1.25 elapsed of 1 leaves 0.25.
        return elapsed_ + kRounding >= length ? std::optional(elapsed_ - played) : std::nullopt;
    }

private:
    std::shared_ptr<const KMAnimate3D> animate_;
    // Points into the map of animate_, which this Run keeps alive.
    std::map<int, Value>::const_iterator nextKey_;
    double elapsed_ = 0;
};

KMAnimate3D KMAnimate3D::create(DRAnimation3D::Ptr clip) { return createWithFrames(std::move(clip), kFileFrameRate); }

KMAnimate3D KMAnimate3D::createWithFrames(DRAnimation3D::Ptr clip, double rate) {
    KMAnimate3D animate;
    animate.clip_ = std::move(clip);
    animate.rate_ = rate;
    return animate;
}

KMAnimate3D KMAnimate3D::createWithTime(DRAnimation3D::Ptr clip, double seconds) {
    KMAnimate3D animate = create(std::move(clip));
    animate.heldAt_ = seconds;
    return animate;
}

// The lower bound keeps the division in playedLength() away from zero.
void KMAnimate3D::setSpeed(double speed) { speed_ = std::max(kSlowestSpeed, speed); }

double KMAnimate3D::playedLength() const {
    if (!clip_) return 0;
    return heldAt_ ? kHoldSeconds : clip_->getDuration() / speed_;
}

Action KMAnimate3D::action() const {
    const auto begin = [animate = std::make_shared<const KMAnimate3D>(*this)](const Ease&) {
        return std::make_unique<Run>(animate);
    };
    return Action(std::make_shared<Action::Recipe>(playedLength(), begin));
}

}  // namespace vuro
