/*
 * Plays the animations of a shared skeleton, with one current play, a queue behind it and a list
 * of events not yet handed out. While something plays, an update moves the time on in advance,
 * works out the bones in placeBones and only then passes on the events, so listeners find the
 * bones already moved. Drawing and bonePosition just read the places worked out last.
 */
#include "engine/anim/KMAnimationSpine.h"

#include <utility>

#include "base/Log.h"

namespace vuro {
namespace {

// Sums of frame lengths fall a hair short of the time that they make up.
constexpr double kRounding = 1e-6;

// With y up, the minus in the second entry makes the turn clockwise: 90 degrees at scale 1 give
// {0, -1, 1, 0}, which sends a point on the right to below.
Transform transformOf(const SkeletonData::Pose& pose) {
    using enum SkeletonData::Channel;
    const float sine = std::sin(toRadians(pose[kRotation])), cosine = std::cos(toRadians(pose[kRotation]));
    const float across = pose[kScale] * pose[kScaleX], up = pose[kScale] * pose[kScaleY];
    return {cosine * across, -sine * across, sine * up, cosine * up, pose[kX], pose[kY]};
}

}  // namespace

Ref<KMAnimationSpine> KMAnimationSpine::createWithJsonFile(std::string_view jsonPath, std::string_view atlasPath) {
    auto data = KMAnimationSpineCache::getInstance().get(jsonPath, atlasPath);
    return data ? make<KMAnimationSpine>(std::move(data)) : nullptr;
}

Ref<KMAnimationSpine> KMAnimationSpine::createWithBinaryFile(std::string_view path, std::string_view) {
    cclogex("Binary skeletons can't be read: ", path);
    return nullptr;
}

KMAnimationSpine::KMAnimationSpine(std::shared_ptr<const SkeletonData> data) : data_(std::move(data)) {
    placeBones();
    resume();
}

// The play, queue, speed and listeners aren't copied. placeBones isn't called, as without a play
// it would put the bones back at rest.
KMAnimationSpine::KMAnimationSpine(const KMAnimationSpine& other)
    : Node(other), data_(other.data_), placed_(other.placed_) {
    resume();
}

Ref<Node> KMAnimationSpine::cloneSelf() const { return make<KMAnimationSpine>(*this); }

const SkeletonData::Animation* KMAnimationSpine::animationNamed(std::string_view name) const {
    const auto* animation = data_->findAnimation(name);
    if (!animation) cclogex("The skeleton has no animation ", name);
    return animation;
}

bool KMAnimationSpine::setAnimation(std::string_view name, bool loop) {
    const auto* animation = animationNamed(name);
    if (!animation) return false;
    // Only an unfinished animation gets this, ahead of the End and Dispose from begin.
    if (playing_ && !completed_) raise(EventType::Interrupt);
    waiting_.clear();
    begin({animation, loop});
    placeBones();
    return true;
}

bool KMAnimationSpine::addAnimation(std::string_view name, bool loop) {
    if (!playing_ || completed_) return setAnimation(name, loop);
    const auto* animation = animationNamed(name);
    if (animation) waiting_.push_back({animation, loop});
    return animation != nullptr;
}

std::optional<Vec2> KMAnimationSpine::bonePosition(std::string_view name) const {
    const auto bone = data_->findBone(name);
    return bone ? std::optional(placed_[*bone].place.apply(Vec2())) : std::nullopt;
}

void KMAnimationSpine::raise(EventType type, const std::string& name) {
    raised_.push_back({type, playing_->animation->name, name});
}

void KMAnimationSpine::begin(Play play) {
    if (playing_) {
        // raise takes the animation's name from playing_, so these two must come before the new
        // play is stored.
        raise(EventType::End);
        raise(EventType::Dispose);
    }
    playing_ = play;
    time_ = 0;
    completed_ = false;
    raise(EventType::Start);
}

// Uses up the time in pieces that stop at the end of a cycle. With a duration of 1.5, a time of
// 1.4 and 0.3 to go, 0.1 completes the cycle and 0.2 goes to the next play or round.
void KMAnimationSpine::advance(double seconds) {
    while (seconds > 0 && !completed_) {
        const SkeletonData::Animation& animation = *playing_->animation;
        const bool reachesEnd = time_ + seconds + kRounding >= animation.duration;
        const double until = reachesEnd ? animation.duration : time_ + seconds;
        for (const auto& [time, name] : animation.events) {
            // A piece includes its start but not its stop, so an event on the border of two
            // updates comes once. The end of a cycle is included, as no later piece would reach
            // it.
            if (time >= time_ && (time < until || reachesEnd)) raise(EventType::Named, name);
        }
        seconds -= until - std::exchange(time_, until);
        if (!reachesEnd) return;

        raise(EventType::Complete);
        if (!waiting_.empty()) {
            begin(waiting_.front());
            waiting_.pop_front();
        } else if (playing_->loop) {
            time_ = 0;
            seconds = std::fmod(seconds, animation.duration);  // cycles missed in a long frame aren't made up for
        } else {
            completed_ = true;
        }
    }
}

void KMAnimationSpine::update(double delta) {
    if (playing_ && !completed_) {
        advance(delta * speed_);
        placeBones();
    }
    // Swapping in an empty list lets a listener call setAnimation: what that raises waits for the
    // next update. If a listener takes the node out of the scene, the rest is dropped.
    for (const Event& event : std::exchange(raised_, {})) {
        if (isInScene()) events(event);
    }
}

void KMAnimationSpine::placeBones() {
    std::vector<SkeletonData::Pose> poses;
    for (const auto& bone : data_->bones) poses.push_back(bone.rest);
    if (playing_) {
        for (const auto& timeline : playing_->animation->timelines) {
            poses[timeline.bone][timeline.channel] = timeline.at(time_);
        }
    }
    placed_.clear();
    // A parent precedes its children, so its place is in the list by now.
    for (size_t bone = 0; bone < poses.size(); ++bone) {
        const auto parent = data_->bones[bone].parent;
        const Placed outer = parent ? placed_[*parent] : Placed();
        placed_.push_back({outer.place * transformOf(poses[bone]),
                           outer.alpha * std::clamp(poses[bone][SkeletonData::kAlpha], 0.f, 1.f)});
    }
}

void KMAnimationSpine::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    for (size_t bone = 0; bone < placed_.size(); ++bone) {
        const SpriteFrame& image = data_->bones[bone].image;
        const auto alpha = uint8_t(placed_[bone].alpha * tint.a);
        if (alpha == 0) continue;
        // Applied first, this moves the middle of the image onto the bone, so it turns and scales
        // about it.
        const Transform centred{.tx = -image.size.width / 2, .ty = -image.size.height / 2};
        image.draw(renderer, image.size, toWindow * placed_[bone].place * centred, tint.withAlpha(alpha),
                   data_->bones[bone].blend);
    }
}

}  // namespace vuro
