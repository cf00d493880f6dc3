#pragma once

#include <functional>
#include <optional>

#include "core/platform/Device.h"

// Keeps the caches in check. A device with much free memory keeps more of them.
namespace vuro {

enum CacheBit {
    kModelCache = 1,
    kClipCache = 2,
    kSkeletonCache = 4,
    kResourceCache = 8,
    kTexturesAlone = 16,  // counts in cacheRemoveUnusedTextures only
    kTextureCache = 32,   // and this in CheckMemAndClear only
};

struct MemoryState {
    std::optional<double> g_baseLeftMemory;  // free at the first check, in thousands of bytes
    std::optional<int> g_MemoryControlType;  // falls by one whenever memory runs low
    std::function<double()> freeMemory = getDeviceValidMemorySize;
};
MemoryState& memoryState();

void checkMemorySizeInfo(double baseline = 0);  // 0: measure now

// With `check`, less than minMB (100) of free memory clears everything, after a dialog if one is wanted. Otherwise,
// with `clear`, the caches of the mask are cleared: without a mask all but the textures.
void CheckMemAndClear(std::optional<double> minMB, bool dialog, bool check, bool clear = false,
                      std::optional<int> mask = {});
void cacheRemoveUnusedTextures(std::optional<int> mask = {});

}  // namespace vuro
