#pragma once

#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

// A number in pictures, `imageStem` + digit + ".png" ("dot" for the point), in place of all that the panel held. They
// stand in its middle, shrink where they wouldn't fit, and are named `nameStem` + place, from 1.
void showDigits(Node& panel, std::string_view number, std::string_view imageStem, std::string_view nameStem);

}  // namespace vuro
