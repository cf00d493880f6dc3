/*
 * Keeps the table of skeletal animations and picks a row by id and facing, falling back through a
 * fixed order of directions when the asked one has no row.
 */
#include "config/world/effects/SpineAnimateConf.h"

#include <ranges>

#include "config/Table.h"

namespace vuro {
namespace {

// clang-format off
constexpr SpineRow kAnimations[] = {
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

}  // namespace

std::span<const SpineRow> SpineAnimateConf::data() { return kAnimations; }

const SpineRow* SpineAnimateConf::getInfo(int64_t id, int faceDir) {
    const auto rows = Table::findAll(kAnimations, id);
    // The asked direction comes first, so the rest matters only when it has no row: id 1200004
    // with faceDir 0 misses on 0 and 7, then matches its row for 3.
    for (const int direction : {faceDir, 7, 3, 4, 0, 1, 2, 5, 6}) {
        // Backwards, so that of several rows with the same id and direction the last wins.
        for (const SpineRow& row : std::views::reverse(rows)) {
            if (row.faceDir == direction) return &row;
        }
    }
    return nullptr;
}

}  // namespace vuro
