#include "engine/anim/KMAnimation.h"

#include <map>
#include <set>

#include "base/Log.h"
#include "engine/Background.h"
#include "engine/anim/SheetFile.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/KMResourceManager.h"

namespace vuro {
namespace {

constexpr int kMostUnitsOfAFrame = 1000;

struct Package {
    struct Frame {
        SpriteFrame picture;
        int units;
        bool attack;
    };
    double delay;
    std::vector<Frame> frames;
};
using PackagePtr = std::shared_ptr<const Package>;

struct Cache {
    std::map<std::string, PackagePtr> packages;
    std::set<std::string> kept;
    Subscription onRemovingUnused = KMResourceManager::removingUnused().subscribe([this] {
        std::erase_if(packages, [this](const auto& entry) {
            return entry.second.use_count() == 1 && !kept.contains(entry.first);
        });
    });
};

Cache& cache() {
    static auto& instance = *new Cache;
    return instance;
}

PackagePtr decode(const Value& description, const TexturePtr& texture) {
    Package package{description["delay"].toNumber()};
    const Size size(description["size"][1].toInt(), description["size"][2].toInt());
    if (!texture || !(package.delay > 0) || size.width <= 0 || size.height <= 0) return nullptr;
    for (const Value& entry : description["frames"].items()) {
        const auto rect = SheetFile::region(entry["rect"], texture->size());
        const int units = entry["units"].toInt(1);
        if (!rect || units < 1 || units > kMostUnitsOfAFrame) return nullptr;
        SpriteFrame picture(texture, *rect);
        picture.size = size;
        picture.margin =
            size.center() - rect->size().center() + Vec2(entry["offset"][1].toNumber(), entry["offset"][2].toNumber());
        package.frames.push_back({std::move(picture), units, entry["attack"].isTruthy()});
    }
    return package.frames.empty() ? nullptr : std::make_shared<Package>(std::move(package));
}

PackagePtr loaded(const std::string& key) {
    const auto found = cache().packages.find(key);
    return found == cache().packages.end() ? nullptr : found->second;
}

PackagePtr enter(const std::string& key, const Value& description, const TexturePtr& texture) {
    if (PackagePtr earlier = loaded(key)) return earlier;
    PackagePtr package = decode(description, texture);
    if (package) {
        cache().packages[key] = package;
    } else if (Files::exists(key)) {
        cclog("Damaged animation: " + key);
    }
    return package;
}

PackagePtr load(std::string_view path) {
    const std::string key = Files::normalized(path);
    if (PackagePtr package = loaded(key)) return package;
    const Value description = SheetFile::read(key);
    const std::string image = SheetFile::imagePath(key, description);
    return enter(key, description, image.empty() ? nullptr : TextureCache::load(image));
}

std::optional<KMAnimation> animationOf(const PackagePtr& package) {
    if (!package) return std::nullopt;
    std::vector<FrameSet> sets;
    for (const auto& [picture, units, attack] : package->frames) {
        if (sets.empty() || sets.back().attack) sets.push_back({.delayPerUnit = package->delay});
        sets.back().frames.insert(sets.back().frames.end(), units, picture);
        sets.back().attack = attack;
    }
    return KMAnimation{std::move(sets)};
}

}  // namespace

std::optional<std::vector<FrameSet>> KMAnimation::createArrayWithPG2(std::string_view path) {
    auto animation = animationOf(load(path));
    return animation ? std::optional(std::move(animation->frameSets)) : std::nullopt;
}

double KMAnimation::duration() const {
    double seconds = 0;
    for (const FrameSet& set : frameSets) seconds += set.duration();
    return seconds;
}

Action KMAnimation::createAnimateAction(double timeScale) const {
    std::vector<Action> steps;
    for (const FrameSet& set : frameSets) steps.push_back(act::animate(set.frames, set.delayPerUnit * timeScale));
    return act::sequence(std::move(steps));
}

std::optional<KMAnimation> KMResourceManager::createPG2Animation(std::string_view path) {
    return animationOf(load(path));
}

void KMResourceManager::loadPG2Animation(std::string_view path, std::function<void(std::optional<KMAnimation>)> done) {
    const std::string key = Files::normalized(path);
    if (const PackagePtr package = loaded(key)) return Background::post([=] { done(animationOf(package)); });
    Background::load([key] { return SheetFile::read(key); },
                     [key, done](const Value& description) {
                         const auto finish = [=](const TexturePtr& texture) {
                             done(animationOf(enter(key, description, texture)));
                         };
                         const std::string image = SheetFile::imagePath(key, description);
                         image.empty() ? finish(nullptr) : TextureCache::loadInBackground(image, finish);
                     });
}

std::optional<std::vector<ApgFrame>> KMResourceManager::getApgFrames(std::string_view path) {
    const PackagePtr package = load(path);
    if (!package) return std::nullopt;
    std::vector<ApgFrame> frames;
    for (const auto& [picture, units, attack] : package->frames) {
        frames.push_back({picture, units * package->delay, attack});
    }
    return frames;
}

AnimationCache::Hold AnimationCache::hold(std::string_view path) { return load(path); }
void AnimationCache::keep(std::string_view path) { cache().kept.insert(Files::normalized(path)); }
void AnimationCache::forgetKept() { cache().kept.clear(); }
bool AnimationCache::isLoaded(std::string_view path) { return loaded(Files::normalized(path)) != nullptr; }

}  // namespace vuro
