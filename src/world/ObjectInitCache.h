#pragma once

#include <span>

#include "config/world/effects/InitLoadCacheConf.h"

namespace vuro::ObjectInitCache {

// Loads the rows in the background, one at a time. Textures and clips are kept under the cache layer for good; models
// only until the caches are next cleared.
void loadCache(std::span<const PreloadRow> rows = InitLoadCacheConf::data());

}  // namespace vuro::ObjectInitCache
