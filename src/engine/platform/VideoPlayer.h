#pragma once

#include "engine/scene/Node.h"

namespace vuro {

// The platform's own player, which draws over the node's box.
class VideoPlayer : public Node {
public:
    enum class Event { Playing = 0, Paused = 1, Stopped = 2, Completed = 3, Failed = 4 };

    // Set by a platform that has a player; Linux has none. It may answer null.
    static inline std::function<Ref<VideoPlayer>()> factory;
    static bool isAvailable() { return factory != nullptr; }
    static Ref<VideoPlayer> create() { return factory ? factory() : nullptr; }

    virtual void setFullScreen(bool on) = 0;
    virtual void play(const std::string& file) = 0;  // its place on disk
    virtual void stop() = 0;
    virtual bool isPlaying() const = 0;

    Signal<Event> events;
};

}  // namespace vuro
