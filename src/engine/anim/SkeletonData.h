#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/sprite/SpriteFrame.h"

// A skeleton is two JSON files. The atlas names the parts of a picture beside it:
//
//     {"image": "wheel.png", "regions": {"blade": [2, 2, 120, 120]}}
//
// The other one lists bones, parents first and in drawing order, and their animations:
//
//     {"bones": [{"name": "root", "x": 640}, {"name": "wheel", "parent": "root", "image": "blade", "additive": true}],
//      "animations": {"spin": {"duration": 1.5, "bones": {"wheel": {"rotation": [[0, 0], [1.5, 720]]}},
//                              "events": [[0.5, "hit"]]}}}
//
// A bone has `x`, `y` (up), `rotation` (clockwise), `scaleX`, `scaleY`, `scale` and `alpha`, all passed on to its
// children; its image is centred on it. Keys are [seconds, value] with straight lines between, and replace the bone's
// own value.
namespace vuro {

struct SkeletonData {
    enum Channel { kX, kY, kRotation, kScaleX, kScaleY, kScale, kAlpha, kChannelCount };
    using Pose = std::array<float, kChannelCount>;

    struct Bone {
        std::string name;
        std::optional<size_t> parent;
        Pose rest{0, 0, 0, 1, 1, 1, 1};
        SpriteFrame image;
        Blend blend = Blend::Normal;
    };
    struct Timeline {
        struct Key {
            double time;
            float value;
        };
        size_t bone;
        Channel channel;
        std::vector<Key> keys;  // in the order of time; never empty

        float at(double time) const;
    };
    struct Animation {
        std::string name;
        double duration;
        std::vector<Timeline> timelines;
        std::multimap<double, std::string> events;
    };

    std::vector<Bone> bones;
    std::vector<Animation> animations;

    // Null when a file is missing or damaged. A missing picture is also looked for with the extension ".a16".
    static std::shared_ptr<const SkeletonData> load(std::string_view jsonPath, std::string_view atlasPath);

    std::optional<size_t> findBone(std::string_view name) const;
    const Animation* findAnimation(std::string_view name) const;
};

class KMAnimationSpineCache {
public:
    static KMAnimationSpineCache& getInstance();

    std::shared_ptr<const SkeletonData> get(std::string_view jsonPath, std::string_view atlasPath);
    void releaseAllCache() { skeletons_.clear(); }  // living nodes keep theirs

private:
    std::map<std::pair<std::string, std::string>, std::shared_ptr<const SkeletonData>> skeletons_;
};

}  // namespace vuro
