/*
 * Builds the table of animated emoticons at compile time from two ranges of index numbers and
 * serves it by index or by position. The small ones share one frame count, while the large ones
 * take theirs from a list. Because the ranges leave a gap, index and position differ: position 19
 * is index 90.
 */
#include "config/rewards/FaceConf.h"

#include <array>

#include "config/Table.h"

namespace vuro::FaceConf {
namespace {

constexpr double kFrameSeconds = 0.2;
constexpr int kFirstSmall = 10, kLastSmall = 27, kSmallFrames = 5;

constexpr int kFirstLarge = 90;
// An entry's place gives its index, so new ones go at the end; inserting one would shift all that
// follow.
constexpr int kLargeFrames[] = {
    18, 4,  11, 8,  14, 9,  4,  10, 4,  10,  // 90
    8,  2,  10, 13, 11, 2,  2,  4,  8,  7,   // 100
    11, 6,  4,  13, 8,  15, 4,  5,  16, 10,  // 110
    7,  10, 4,  7,  11, 14, 8,  4,  3,  8,   // 120
    13, 9,  10, 13, 16, 11, 13, 10, 10, 4,   // 130
    6,  9,  10, 12, 19, 11, 14, 13, 9,  8,   // 140
    12, 6,  11, 19, 12, 10, 8,  14, 10, 10,  // 150
    8,  2,  9,  16, 14, 3,  9,  6,  8,  4,   // 160
    13, 7,  10, 2,  13, 8,                   // 170
};

constexpr auto kRows = [] {
    std::array<Row, kLastSmall - kFirstSmall + 1 + std::size(kLargeFrames)> rows{};
    auto row = rows.begin();
    for (int index = kFirstSmall; index <= kLastSmall; ++index) *row++ = {index, kSmallFrames, kFrameSeconds};
    for (int index = kFirstLarge; const int frames : kLargeFrames) *row++ = {index++, frames, kFrameSeconds};
    return rows;
}();
static_assert(Table::isSorted(kRows, &Row::index));

}  // namespace

std::span<const Row> dataTb() { return kRows; }

const Row* getDataByIndex(int index) { return Table::find(kRows, index, &Row::index); }

const Row* getDataByIdx(int position) {
    return position >= 1 && position <= getDataTbLen() ? &kRows[static_cast<size_t>(position - 1)] : nullptr;
}

// This is 175, while getDataTbLen() gives 104 rows, so it's no bound for getDataByIdx().
int getDataLen() { return kRows.back().index; }

int getDataTbLen() { return static_cast<int>(kRows.size()); }

}  // namespace vuro::FaceConf
