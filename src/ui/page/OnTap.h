#pragma once

#include "engine/widget/Widget.h"
#include "ui/page/PageSounds.h"

namespace vuro {

// True for the second tap of a double tap; asking counts as a tap. By then the answer to the first may have changed
// what stands under the finger.
bool isDoubleTap();

// A double tap counts once. For buttons whose second tap would do something else, as where they switch over or the next
// row moves up; the same request isn't sent by a double tap anyway.
inline std::function<void()> singleTap(std::function<void()> handler) {
    return [handler = std::move(handler)] {
        if (!isDoubleTap()) handler();
    };
}

// With the click sound; for widgets that a page's `button` can't find by name, such as those of a list's rows.
inline void onTap(Widget& widget, std::function<void()> handler) {
    widget.onClick([handler = std::move(handler)] {
        PlayDefSound();
        handler();
    });
}

}  // namespace vuro
