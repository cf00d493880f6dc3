#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "config/Table.h"

namespace vuro {

// The picture on each open block of a maze.
struct MazeTileRow {
    int id = 0;                    // several rows may share one
    std::string_view imgname;      // under "migong/"
    int offsetx = 0, offsety = 0;  // its anchor, from its upper left corner
};

namespace MapMigongConf {

inline constexpr MazeTileRow kTiles[] = {{1, "mg1_1.png", 0, 0}, {2, "mg2_1.png", 0, 10}};
static_assert(std::ranges::is_sorted(kTiles, {}, &MazeTileRow::id));

constexpr const MazeTileRow* getInfo(int position) { return Table::numbered(kTiles, position); }  // from 1

inline std::vector<MazeTileRow> getInfoById(int64_t id) {
    const auto tiles = Table::findAll(kTiles, id);
    return {tiles.begin(), tiles.end()};
}

}  // namespace MapMigongConf

}  // namespace vuro
