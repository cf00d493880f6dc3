#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace vuro {

// The picture on each open block of a maze.
struct MazeTileRow {
    int id = 0;                    // several rows may share one
    std::string_view imgname;      // under "migong/"
    int offsetx = 0, offsety = 0;  // its anchor, from its upper left corner
};

namespace MapMigongConf {
const MazeTileRow* getInfo(int position);  // from 1
std::vector<MazeTileRow> getInfoById(int64_t id);
}  // namespace MapMigongConf

}  // namespace vuro
