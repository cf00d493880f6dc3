/*
 * Builds a skeleton from its two JSON files and hands it out as shared, constant data. load gets
 * the picture first, then the bones, then the animations, since bones take their images from the
 * picture and animations look up bones; a single bad entry fails the whole skeleton. The cache
 * keeps results by their pair of paths.
 */
#include "engine/anim/SkeletonData.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/anim/SheetFile.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

// Indexed by Channel, so the order must be that of the enum.
constexpr std::string_view kChannelNames[] = {"x", "y", "rotation", "scaleX", "scaleY", "scale", "alpha"};
// KMAnimationSpine::advance takes remainders by the duration, which must therefore stay above
// zero.
constexpr double kShortestAnimation = 0.001;

TexturePtr loadPage(const std::string& path) {
    if (path.empty()) return nullptr;
    const TexturePtr page = TextureCache::load(path);
    return page ? page : TextureCache::load(path.substr(0, path.rfind('.')) + ".a16");
}

bool addBone(SkeletonData& data, const Value& entry, const Value& regions, const TexturePtr& page) {
    SkeletonData::Bone bone{entry["name"].toText()};
    // Only bones already added are found, so a parent has a lower index than its child, which
    // placeBones relies on.
    if (entry.has("parent") && !(bone.parent = data.findBone(entry["parent"].toText()))) return false;
    for (size_t channel = 0; channel < bone.rest.size(); ++channel) {
        // A channel that isn't given keeps its default: 1 for scales and alpha, 0 for the others.
        bone.rest[channel] = float(entry[kChannelNames[channel]].toNumber(bone.rest[channel]));
    }
    if (entry.has("image")) {
        const auto rect = SheetFile::region(regions.get(entry["image"]), page->size());
        if (!rect) return false;
        bone.image = {page, *rect};
    }
    if (entry["additive"].isTruthy()) bone.blend = Blend::Additive;
    data.bones.push_back(std::move(bone));
    return true;
}

bool addAnimation(SkeletonData& data, const std::string& name, const Value& entry) {
    SkeletonData::Animation animation{name, entry["duration"].toNumber()};
    // Put this way round, the test also refuses NaN.
    if (!(animation.duration >= kShortestAnimation)) return false;
    for (const auto& [boneName, channels] : entry["bones"].fields()) {
        const auto bone = data.findBone(boneName.toText());
        if (!bone) return false;
        for (int channel = 0; channel < SkeletonData::kChannelCount; ++channel) {
            SkeletonData::Timeline timeline{*bone, SkeletonData::Channel(channel)};
            for (const Value& key : channels[kChannelNames[channel]].items()) {
                timeline.keys.push_back({key[1].toNumber(), float(key[2].toNumber())});
            }
            // Timeline::at does a binary search, which needs sorted keys. Equal times pass and
            // make a jump.
            if (!std::ranges::is_sorted(timeline.keys, {}, &SkeletonData::Timeline::Key::time)) return false;
            // Without a timeline the channel keeps the bone's own value, and at() can count on
            // having a key.
            if (!timeline.keys.empty()) animation.timelines.push_back(std::move(timeline));
        }
    }
    for (const Value& event : entry["events"].items()) {
        // An event set at 2 seconds in an animation of 1.5 comes at its end.
        animation.events.emplace(std::clamp(event[1].toNumber(), 0., animation.duration), event[2].toText());
    }
    data.animations.push_back(std::move(animation));
    return true;
}

}  // namespace

// `next` is the first key later than `time`, so the divisor is above zero even where keys share a
// time. Outside the keys the nearest value holds. With [0, 0] and [1.5, 720], 0.5 seconds give 720
// * 0.5 / 1.5 = 240.
float SkeletonData::Timeline::at(double time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return next->value;
    const Key& last = next[-1];
    if (next == keys.end()) return last.value;
    return std::lerp(last.value, next->value, float((time - last.time) / (next->time - last.time)));
}

std::shared_ptr<const SkeletonData> SkeletonData::load(std::string_view jsonPath, std::string_view atlasPath) {
    const Value skeleton = SheetFile::read(jsonPath), atlas = SheetFile::read(atlasPath);
    const TexturePtr page = loadPage(SheetFile::imagePath(atlasPath, atlas));
    auto data = std::make_shared<SkeletonData>();
    const auto readBone = [&](const Value& bone) { return addBone(*data, bone, atlas["regions"], page); };
    const auto readAnimation = [&](const Value::Entry& entry) {
        return addAnimation(*data, entry.key.toText(), entry.value);
    };
    // addBone reads the page's size, so the page is checked first.
    if (page && skeleton["bones"].length() > 0 && std::ranges::all_of(skeleton["bones"].items(), readBone) &&
        std::ranges::all_of(skeleton["animations"].fields(), readAnimation)) {
        return data;
    }
    cclogex("Can't load the skeleton ", jsonPath);
    return nullptr;
}

std::optional<size_t> SkeletonData::findBone(std::string_view name) const {
    const auto found = std::ranges::find(bones, name, &Bone::name);
    return found == bones.end() ? std::nullopt : std::optional(size_t(found - bones.begin()));
}

const SkeletonData::Animation* SkeletonData::findAnimation(std::string_view name) const {
    const auto found = std::ranges::find(animations, name, &Animation::name);
    return found == animations.end() ? nullptr : &*found;
}

KMAnimationSpineCache& KMAnimationSpineCache::getInstance() {
    static auto& instance = *new KMAnimationSpineCache;
    return instance;
}

std::shared_ptr<const SkeletonData> KMAnimationSpineCache::get(std::string_view jsonPath, std::string_view atlasPath) {
    // A failed load leaves a null entry, so the next call tries again.
    auto& skeleton = skeletons_[{Files::normalized(jsonPath), Files::normalized(atlasPath)}];
    if (!skeleton) skeleton = SkeletonData::load(jsonPath, atlasPath);
    return skeleton;
}

}  // namespace vuro
