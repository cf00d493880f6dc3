#pragma once

#include <deque>

#include "engine/anim/SkeletonData.h"
#include "engine/scene/Node.h"

namespace vuro {

// A skeleton that plays one animation after another. It has no size; its bones count from its position.
class KMAnimationSpine : public Node {
public:
    enum class EventType { Start = 0, Interrupt = 1, End = 2, Complete = 3, Dispose = 4, Named = 5 };
    struct Event {
        EventType type;
        std::string animation;
        std::string name;  // of a named event
    };

    // Null when the files can't be used. There is no binary form yet, so the second always answers null.
    static Ref<KMAnimationSpine> createWithJsonFile(std::string_view jsonPath, std::string_view atlasPath);
    static Ref<KMAnimationSpine> createWithBinaryFile(std::string_view path, std::string_view atlasPath);
    explicit KMAnimationSpine(std::shared_ptr<const SkeletonData> data);
    KMAnimationSpine(const KMAnimationSpine& other);  // in the same pose, playing nothing

    // The first replaces what plays and waits; the second waits for the end of the cycle of the one before it.
    // An unknown name is logged and changes nothing.
    bool setAnimation(std::string_view name, bool loop);
    bool addAnimation(std::string_view name, bool loop);

    // Of the skeleton alone; setTimeScale also changes the node's actions.
    double speed() const { return speed_; }
    void setSpeed(double speed) { speed_ = std::max(speed, 0.); }
    void pause() { setUpdating(false); }
    void resume() { setUpdating(true); }

    std::optional<Vec2> bonePosition(std::string_view name) const;

    // Raised among the actions of a frame, and only while the node is in the scene.
    Signal<const Event&> events;

protected:
    Ref<Node> cloneSelf() const override;
    void update(double delta) override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    struct Play {
        const SkeletonData::Animation* animation;
        bool loop;
    };
    struct Placed {
        Transform place;
        float alpha = 1;
    };

    const SkeletonData::Animation* animationNamed(std::string_view name) const;
    void begin(Play play);
    void advance(double seconds);
    void placeBones();
    void raise(EventType type, const std::string& name = {});

    std::shared_ptr<const SkeletonData> data_;
    std::optional<Play> playing_;
    std::deque<Play> waiting_;
    double time_ = 0, speed_ = 1;
    bool completed_ = false;  // a single play has reached its end and holds the last pose
    std::vector<Placed> placed_;
    std::vector<Event> raised_;
};

}  // namespace vuro
