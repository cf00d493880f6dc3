#pragma once

#include <cstdint>
#include <ranges>
#include <span>
#include <string_view>

#include "base/Geometry.h"
#include "config/SmallList.h"
#include "config/Table.h"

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

// clang-format off
inline constexpr SpineRow kAnimations[] = {
    {1200001, 7, "res/roleShapeSpine/1001010/hei_shifa.atlas", "res/roleShapeSpine/1001010/hei_shifa.json",
     2, {0.9}, {-640, -360}},
    {1200002, 7, "res/roleShapeSpine/1001011/hei_shouji.atlas", "res/roleShapeSpine/1001011/hei_shouji.json",
     1.5, {0.95}, {-640, -360}},
    {1200003, 7, "res/roleShapeSpine/1001013/feilun_3.atlas", "res/roleShapeSpine/1001013/feilun_3.json",
     1.5, {0.5}, {-760, -480}},
    {1200004, 3, "res/roleShapeSpine/1001012/feilun_7.atlas", "res/roleShapeSpine/1001012/feilun_7.json",
     1.5, {0.5}, {-760, -480}},
};
// clang-format on
static_assert(std::ranges::is_sorted(kAnimations, {}, &SpineRow::id));

constexpr std::span<const SpineRow> data() { return kAnimations; }

// Without a row for the direction: the first of 7, 3, 4, 0, 1, 2, 5, 6 that has one.
inline const SpineRow* getInfo(int64_t id, int faceDir = 7) {
    const auto rows = Table::findAll(kAnimations, id);
    for (const int direction : {faceDir, 7, 3, 4, 0, 1, 2, 5, 6}) {
        for (const SpineRow& row : std::views::reverse(rows)) {
            if (row.faceDir == direction) return &row;
        }
    }
    return nullptr;
}

}  // namespace SpineAnimateConf

}  // namespace vuro
