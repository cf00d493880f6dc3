#pragma once

#include <string_view>

#include "engine/render/Image.h"

namespace vuro {

// What is shown for an image that has no file: a framed square with the file's name.
Image drawStandIn(std::string_view path);

}  // namespace vuro
