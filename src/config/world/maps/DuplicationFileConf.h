/*
 * Sends the path of an animation clip that is stored under another name to the file that holds it.
 * The table is built at compile time, and the lookup goes through it for an exact match.
 */
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "config/world/RowText.h"

namespace vuro::DuplicationFileConf {

struct DuplicateRow {
    RowText filePath, realPath;
};

constexpr RowText clip(int body, std::string_view action) { return {"res/res3d/body/", body, "/", action, ".c3b"}; }

inline constexpr auto kRows = [] {
    // Three single rows and two twins with seven actions each make 3 + 2 * 7 = 17; a further row
    // needs a larger size, or the build stops.
    std::array<DuplicateRow, 17> rows;
    auto next = rows.begin();
    *next++ = {clip(1000103, "run"), clip(1000103, "idle")};
    *next++ = {clip(1000404, "idle"), clip(1000404, "ride_horse_idle")};
    *next++ = {clip(1000404, "run"), clip(1000404, "ride_horse_run")};
    // Each twin borrows from the body numbered one lower: "run" of 1000223 is read from 1000222.
    for (int twin : {1000223, 1000225}) {
        for (auto action : {"attack", "combatidle", "idle", "magic", "run", "rush", "underattack"}) {
            *next++ = {clip(twin, action), clip(twin - 1, action)};
        }
    }
    return rows;
}();

// The file that really holds what the path names; most hold themselves.
inline std::string getRealPath(std::string_view filePath) {
    // One step only: the path found isn't looked up again.
    const auto found = std::ranges::find_if(kRows, [&](const DuplicateRow& row) { return row.filePath == filePath; });
    return std::string(found == kRows.end() ? filePath : found->realPath.view());
}

}  // namespace vuro::DuplicationFileConf
