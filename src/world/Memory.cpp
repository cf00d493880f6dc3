/*
 * Decides when caches are emptied, by the free memory and a level that says how much may be kept.
 * The first check sets the level from the memory at hand, and each shortage lowers it by one until
 * it is 0. Routine clearing respects the level and the caller's mask, while a shortage clears
 * everything regardless of both.
 */
#include "world/Memory.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/anim/SkeletonData.h"
#include "engine/map/DRMapManager.h"
#include "engine/model/ModelCache.h"
#include "engine/render/TextureCache.h"
#include "engine/sprite/KMResourceManager.h"
#include "ui/effects/ResData.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr double kRoomyMB = 2000, kLowMB = 100;
constexpr double kBattleFramesSeconds = 600;

struct Cache {
    CacheBit bit;
    // From this level on, routine clearing spares the cache.
    int keptFromLevel;
    void (*clear)();
};

// Each lets go of what those after it hold.
constexpr Cache kCaches[] = {
    {kSkeletonCache, 3, [] { KMAnimationSpineCache::getInstance().releaseAllCache(); }},
    {kClipCache, 2, ModelCache::removeUnusedClips},
    {kModelCache, 1, ModelCache::removeUnusedModels},
    {kResourceCache, 4, KMResourceManager::removeUnusedFrames},
    {kTextureCache, 4, TextureCache::removeUnused},
};

int level() { return memoryState().g_MemoryControlType.value_or(0); }

void clearAll() {
    ResReleaseCache(true);
    for (const Cache& cache : kCaches) cache.clear();
}

void clearAllAloud() {
    cclog("clearMem:>>>>>>>>>>>>>>>>>>>>>>");
    tell("清理内存");
    clearAll();
}

void onLowMemory(bool dialog) {
    // While the level can still fall, it does so and the clearing happens at once. Only at level 0
    // may the player be asked.
    if (level() > 0) {
        memoryState().g_MemoryControlType = level() - 1;
        dialog = false;
    }
    if (!dialog) return clearAll();
    TipsLayer::Instance().showRichWarning(
        {.text = "当前可用内存不足，可能会影响您的游戏体验，请您尝试关闭在运行的应用或者清理内存。",
         .sureText = kHideButton,
         .onCancel = clearAllAloud,
         .cancelText = "清理",
         .timeout = 10});
}

}  // namespace

MemoryState& memoryState() {
    static MemoryState state;
    return state;
}

void checkMemorySizeInfo(double baseline) {
    MemoryState& state = memoryState();
    state.g_baseLeftMemory = baseline > 0 ? baseline : state.freeMemory();
    // Thousands of bytes become MB: 3,000,000 gives 3000 and level 1, while 1,500,000 gives level
    // 0.
    state.g_MemoryControlType = *state.g_baseLeftMemory / 1000 >= kRoomyMB ? 1 : 0;
    DRMapManager::getInstance().m_iReleaseTileLen = level() > 0 ? 99 : 0;
}

void CheckMemAndClear(std::optional<double> minMB, bool dialog, bool check, bool clear, std::optional<int> mask) {
    const double freeMB = check ? memoryState().freeMemory() / 1000 : 0;  // 0: unknown
    // A reading of 0 counts as unknown and isn't taken for a shortage.
    if (freeMB > 0 && freeMB < minMB.value_or(kLowMB)) return onLowMemory(dialog);
    if (!clear) return;
    if (const auto last = resLastReleaseTime(); last && Clock::monotonic() - *last > kBattleFramesSeconds)
        ResReleaseCache(true);
    for (const Cache& cache : kCaches) {
        // At level 1 and without a mask, the model cache is kept because 1 < 1 fails, the textures
        // are masked out, and the other three are cleared.
        if ((mask.value_or(~kTextureCache) & cache.bit) && level() < cache.keptFromLevel) cache.clear();
    }
}

void cacheRemoveUnusedTextures(std::optional<int> mask) {
    if (level() < 4 && (mask.value_or(kTexturesAlone) & kTexturesAlone)) TextureCache::removeUnused();
}

}  // namespace vuro
