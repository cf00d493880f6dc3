#pragma once

namespace vuro {

// Margins of the screen that windows keep clear of, in design units.
struct SafeArea {
    int g_LEFT_EMPTY_WIDTH = 0;
    int g_RIGHT_EMPTY_WIDTH = 0;
    int g_TOP_EMPTY_HEIGHT = 0;
    int g_BOTTOM_EMPTY_HEIGHT = 0;
};

inline SafeArea& safeArea() {
    static SafeArea state;
    return state;
}

}  // namespace vuro
