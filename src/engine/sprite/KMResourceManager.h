#pragma once

#include <optional>
#include <string>

#include "engine/sprite/Sprite.h"

namespace vuro::KMResourceManager {

Ref<Sprite> getUiSprite(std::string_view path);            // null when there is no such frame or image
bool isClickSprite(const Node& sprite, Vec2 windowPoint);  // by its box
std::optional<std::string> readTxtFile(std::string_view path);

// Drops the frames, textures and glyphs that nothing shows.
void removeUnusedResource();
void removeUnusedFrames();  // and glyphs, but neither models nor textures
// Raised first, so that other caches can let go of their textures.
Signal<>& removingUnused();

}  // namespace vuro::KMResourceManager
