#pragma once

namespace vuro {

// Values that several features read and write. Times are those of the monotonic clock, 0 for never.
struct GlobalValues {
    double lastPressKeyTime = 0;
    double enterGameTime = 0;  // when the game connection last came up
    bool closeAutoTask = false;
    bool hideMount = false;  // of other players
    bool bShowShake = true;
};

inline GlobalValues g_globalValues;

}  // namespace vuro
