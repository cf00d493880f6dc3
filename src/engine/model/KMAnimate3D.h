#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string_view>

#include "base/Value.h"
#include "engine/scene/Action.h"

namespace vuro {

struct Clip;

// A clip read from an animation file. Holding it keeps the file in the cache.
class DRAnimation3D {
public:
    using Ptr = std::shared_ptr<const DRAnimation3D>;

    // Null, and a line in the log, for a file that can't be read.
    static Ptr create(std::string_view file);
    // Files are made at 30 frames a second; this one is shown at `rate`.
    static Ptr createWithFrameRate(std::string_view file, float rate);

    DRAnimation3D(std::shared_ptr<const Clip> clip, double duration) : clip_(std::move(clip)), duration_(duration) {}

    double getDuration() const { return duration_; }
    const std::shared_ptr<const Clip>& clip() const { return clip_; }

private:
    std::shared_ptr<const Clip> clip_;
    double duration_;
};

// One pass of a clip on a KMSprite3D. Set it up, then use it as any other action:
//
//   sprite->play(act::forever(act::sequence({animate.action(), act::call(onLoop)})));
//
// Without a clip, or on another kind of node, it ends at once.
class KMAnimate3D {
public:
    static KMAnimate3D create(DRAnimation3D::Ptr clip);
    // Key frame k is passed k / `rate` seconds after the start.
    static KMAnimate3D createWithFrames(DRAnimation3D::Ptr clip, double rate);
    // Holds the pose at `seconds`.
    static KMAnimate3D createWithTime(DRAnimation3D::Ptr clip, double seconds);

    void setSpeed(double speed);
    void setQuality(int quality) { quality_ = quality; }  // 2 turns the bones more evenly than 1
    // Passing the frame raises `keyFrameDisplayed` of the sprite that plays it.
    void setKeyFrameUserInfo(int frame, Value info = {}) { keyFrames_[frame] = std::move(info); }

    double playedLength() const;
    Action action() const;

private:
    class Run;

    DRAnimation3D::Ptr clip_;
    double rate_ = 30, speed_ = 1;
    int quality_ = 1;
    std::optional<double> heldAt_;
    std::map<int, Value> keyFrames_;
};

}  // namespace vuro
