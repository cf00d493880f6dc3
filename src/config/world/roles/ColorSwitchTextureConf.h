#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "config/world/RowText.h"

namespace vuro {

// The textures that a dyed part wears, and the names of the meshes that take them.
struct ColorTextureRow {
    int bodyId = 0;
    int colorKey = 0;  // 0: undyed
    RowText bodyTexPath, faceTexPath;
    std::span<const std::string_view> bodyKey, faceKey;
};

namespace ColorSwitchTextureConf {
std::span<const ColorTextureRow> data();
const ColorTextureRow* getColorTexturePath(int64_t partModel, int colorKey);
}  // namespace ColorSwitchTextureConf

}  // namespace vuro
