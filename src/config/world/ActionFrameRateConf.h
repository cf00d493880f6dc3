/*
 * Gives the frame rate of wing animations by the path of their file, from rows put together at
 * compile time. getInfo compares whole paths one after another and returns null for a file that
 * isn't listed.
 */
#pragma once

#include <algorithm>
#include <string_view>

#include "config/world/RowText.h"

namespace vuro {

struct FrameRateRow {
    RowText framePath;
    int frameRate = 0;  // frames a second
};

namespace ActionFrameRateConf {

inline constexpr auto kRows = [] {
    // Two wings with 3 files and 3 × 2 riding files each make 18; the size has to follow the
    // loops.
    std::array<FrameRateRow, 18> rows;
    auto next = rows.begin();
    const auto add = [&](int wing, std::string_view file) { *next++ = {{"res/res3d/wing/", wing, "/", file}, 30}; };
    for (int wing : {1000730, 1000760}) {
        for (auto file : {"idle.c3b", "body.c3b", "run.c3b"}) add(wing, file);
        for (int fitted = wing + 1; fitted <= wing + 3; ++fitted) {
            for (auto file : {"ride_horse_idle.c3b", "ride_horse_run.c3b"}) add(fitted, file);
        }
    }
    return rows;
}();

inline const FrameRateRow* getInfo(std::string_view realPath) {
    const auto found = std::ranges::find_if(kRows, [&](const FrameRateRow& row) { return row.framePath == realPath; });
    return found == kRows.end() ? nullptr : &*found;
}

}  // namespace ActionFrameRateConf

}  // namespace vuro
