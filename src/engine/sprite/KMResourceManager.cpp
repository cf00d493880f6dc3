/*
 * Loads frames and text files, and empties the caches of what is no longer used.
 */
#include "engine/sprite/KMResourceManager.h"

#include "engine/io/Files.h"
#include "engine/model/ModelCache.h"
#include "engine/render/TextureCache.h"
#include "engine/text/Font.h"

namespace vuro::KMResourceManager {

Ref<Sprite> getUiSprite(std::string_view path) {
    auto frame = SpriteFrameCache::load(path);
    return frame ? make<Sprite>(std::move(*frame)) : nullptr;
}

bool isClickSprite(const Node& sprite, Vec2 windowPoint) { return sprite.contains(windowPoint); }

std::optional<std::string> readTxtFile(std::string_view path) { return Files::read(path); }

void removeUnusedResource() {
    // Textures go last, once the signal's receivers, the frames and the models have had their turn
    // to let go.
    removeUnusedFrames();
    ModelCache::removeUnused();
    TextureCache::removeUnused();
}

void removeUnusedFrames() {
    removingUnused()();
    SpriteFrameCache::removeUnused();
    Font::removeUnusedGlyphs();
}

Signal<>& removingUnused() {
    // Made on the first call, so callers share one signal whatever the order of start-up.
    static Signal<> signal;
    return signal;
}

}  // namespace vuro::KMResourceManager
