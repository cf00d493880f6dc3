#pragma once

#include <string>

#include "base/Geometry.h"

namespace vuro {

// A phone's Back key is Escape.
enum class Key { None, Escape, Enter, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, Paste, Other };

// What the window reports, and what scripts and tests play in its place.
struct InputEvent {
    enum class Kind {
        TouchBegan,
        TouchMoved,
        TouchEnded,
        TouchCancelled,
        Wheel,
        KeyPressed,  // repeats while the key is held
        KeyReleased,
        Text,
        Composition,  // the unfinished text of an input method; empty when there is none any more
        Paused,
        Resumed,
        CloseButton,  // of the window
        Quit,
    };

    Kind kind = Kind::Quit;
    // From the lower left. The display gives fractions of the picture; from the Director on it is in design units.
    Vec2 point;
    int finger = 0;
    float wheel = 0;  // notches, positive away from the user
    Key key = Key::None;
    std::string text;
};

}  // namespace vuro
