#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace vuro {

struct DoorRow {
    int id = 0;  // the map that it stands on
    int x = 0, y = 0;
    int teleportTo = 0;
    int px = 0, py = 0;  // where the player arrives
    int pDre = 2;        // and how he faces
};

namespace MapTeleportsConf {
std::span<const DoorRow> data();
std::vector<DoorRow> getTeleportsData(int64_t mapId);
}  // namespace MapTeleportsConf

}  // namespace vuro
