#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Geometry.h"
#include "engine/render/Image.h"

// What photos need beyond Image::decode. Any thread may call.
namespace vuro::Jpeg {

std::string encode(const Image& image, int quality);  // 1 to 100; alpha is dropped. Empty when it fails
std::optional<Size> sizeOf(std::string_view bytes);   // from the header alone

// A camera stores its pixels as the sensor lay and notes in the file how to turn them.
Image upright(const Image& decoded, std::string_view bytes);

}  // namespace vuro::Jpeg
