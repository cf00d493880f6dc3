#pragma once

#include <cstdint>
#include <span>

namespace vuro {

// A stretch of wall on which furniture may hang.
struct WallPiece {
    int body = 0;
    int x = 0, y = 0;  // map pixels
};

struct HouseWallRow {
    int mapid = 0;
    std::span<const WallPiece> info;
};

namespace HouseWallConf {
std::span<const HouseWallRow> data();
const HouseWallRow* getInfo(int64_t mapId);
}  // namespace HouseWallConf

}  // namespace vuro
