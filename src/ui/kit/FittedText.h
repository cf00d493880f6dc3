#pragma once

#include <algorithm>
#include <string_view>

#include "engine/widget/Widget.h"

namespace vuro {

// Sets the text, and shrinks a label that would be wider than its room.
inline void setTextWithin(Widget& label, std::string_view text, float room) {
    label.setText(text);
    label.setScale(std::min(1.f, room / std::max(label.width(), 1.f)));
}

}  // namespace vuro
