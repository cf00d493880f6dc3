#pragma once

#include <vector>

#include "art/paint/Picture.h"

namespace vuro::art {

struct Atlas {
    Picture picture;
    std::vector<Box> boxes;  // in the order of the pieces
};

// Row by row. A greatest width of 0 aims at a square.
Atlas pack(const std::vector<Picture>& pieces, int greatestWidth = 0, int gap = 2);

}  // namespace vuro::art
