#pragma once

#include "engine/widget/Widget.h"
#include "ui/page/PageSounds.h"

namespace vuro {

// With the click sound; for widgets that a page's `button` can't find by name, such as those of a list's rows.
inline void onTap(Widget& widget, std::function<void()> handler) {
    widget.onClick([handler = std::move(handler)] {
        PlayDefSound();
        handler();
    });
}

}  // namespace vuro
