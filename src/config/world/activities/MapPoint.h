#pragma once

namespace vuro {

// Pixels on the map picture of an activity's window.
struct MapPoint {
    int x = 0, y = 0;
    bool operator==(const MapPoint&) const = default;
};

}  // namespace vuro
