#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "base/Geometry.h"
#include "config/SmallList.h"

namespace vuro {

// A skeletal animation that takes the place of the frame animation of its id. Times are seconds at speed 1.
struct SpineRow {
    int id = 0, faceDir = 0;
    std::string_view atlasPath, jsonPath;
    double duration = 0;
    SmallList<double, 4> attackTime;
    Vec2 offset;  // multiplied by the scale
    std::string_view actionName = "animation";
    float rotation = 0, scale = 1;
    double speed = 1;
};

namespace SpineAnimateConf {
std::span<const SpineRow> data();
// Without a row for the direction: the first of 7, 3, 4, 0, 1, 2, 5, 6 that has one.
const SpineRow* getInfo(int64_t id, int faceDir = 7);
}  // namespace SpineAnimateConf

}  // namespace vuro
