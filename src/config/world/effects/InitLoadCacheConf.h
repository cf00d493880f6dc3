#pragma once

#include <span>

#include "config/world/RowText.h"

namespace vuro {

enum class PreloadType { Texture = 1, Model = 2, Animation = 3 };

struct PreloadRow {
    RowText loadpath;
    PreloadType loadtype = PreloadType::Texture;
};

namespace InitLoadCacheConf {
// What is loaded at start, in this order, so that players appear without delay.
std::span<const PreloadRow> data();
}  // namespace InitLoadCacheConf

}  // namespace vuro
