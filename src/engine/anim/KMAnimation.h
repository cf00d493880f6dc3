#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/sprite/Sprite.h"

// Frame animations. A .pg2 or .apg file is JSON beside a picture that holds the frames:
//
//     {"image": "6.png", "size": [200, 300], "delay": 0.07,
//      "frames": [{"rect": [2, 2, 90, 40], "offset": [0, 12], "units": 2, "attack": true}, …]}
//
// `rect` counts from the picture's upper left. `offset` leads from the sprite's position to the middle of the frame,
// y up; a frame may reach beyond the sprite's `size`. It shows for `units` (usually 1) times `delay` seconds.
namespace vuro {

// The frames up to an attack mark, or up to the end.
struct FrameSet {
    std::vector<SpriteFrame> frames;  // one for each unit of time
    double delayPerUnit = 0;
    bool attack = false;  // a hit lands when it ends

    int totalUnits() const { return int(frames.size()); }
    double duration() const { return delayPerUnit * totalUnits(); }
    Action action() const { return act::animate(frames, delayPerUnit); }
};

// Every caller gets a copy of its own, and may change the delays.
struct KMAnimation {
    std::vector<FrameSet> frameSets;  // never empty, nor is any of them

    // Nothing for a missing or damaged file, here and below.
    static std::optional<std::vector<FrameSet>> createArrayWithPG2(std::string_view path);

    double duration() const;
    const SpriteFrame& firstFrame() const { return frameSets.front().frames.front(); }
    // Plays once on a Sprite; the last frame stays. A time scale of 2 takes twice as long.
    Action createAnimateAction(double timeScale = 1) const;
};

struct ApgFrame {
    SpriteFrame picture;
    double seconds = 0;
    bool attack = false;
};

namespace KMResourceManager {

std::optional<KMAnimation> createPG2Animation(std::string_view path);
// `done` always comes in a later step.
void loadPG2Animation(std::string_view path, std::function<void(std::optional<KMAnimation>)> done);
std::optional<std::vector<ApgFrame>> getApgFrames(std::string_view path);

}  // namespace KMResourceManager

// A file that was read stays loaded until KMResourceManager::removeUnusedResource, and beyond it in these two ways.
namespace AnimationCache {

using Hold = std::shared_ptr<const void>;
Hold hold(std::string_view path);  // loads now; null when that fails

void keep(std::string_view path);  // whenever it is loaded
void forgetKept();

bool isLoaded(std::string_view path);

}  // namespace AnimationCache

}  // namespace vuro
