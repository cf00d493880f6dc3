#pragma once

#include "engine/Tap.h"
#include "engine/widget/Widget.h"

namespace vuro {

// For a widget that does no more than to close a window or to turn a page: it hears quick taps, one after another.
inline void putsAway(Widget& widget) {
    widget.onTouch([](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Began && widgetPress) widgetPress->putsAway = true;
    });
}

}  // namespace vuro
