#pragma once

#include <string_view>

#include "base/Signal.h"
#include "engine/widget/RichText2.h"

namespace vuro {

struct NoticeTextStyle {
    int colorStyle = 4;  // of ChatColorChange
    float fontSize = 24, lineSpace = 0;
    bool faces = false, links = true;
};

inline Signal<const std::string&> noticeLinkTapped;  // with what the link holds

// The text of a notice, anchored at its lower left. A width of 0 makes one line.
Ref<RichText2> makeNoticeText(std::string_view text, float width, const NoticeTextStyle& style);

inline float writtenWidth(const RichText2& text) { return text.width() - text.getLeftSpaceWidth(); }

}  // namespace vuro
