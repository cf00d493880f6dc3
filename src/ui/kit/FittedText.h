#pragma once

#include <string_view>

#include "engine/widget/Label.h"

namespace vuro {

// Where only the code knows how much room there is; else the layout gives the label's `maxWidth`.
inline void setTextWithin(Widget& label, std::string_view text, float room) {
    dynamic_cast<Label&>(label).setMaxWidth(room);
    label.setText(text);
}

}  // namespace vuro
