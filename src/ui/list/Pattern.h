#pragma once

#include "engine/widget/Widget.h"

// A layout holds one hidden row or cell, the pattern, of which a list shows copies.
namespace vuro {

inline Ref<Widget> shownCopy(const Widget& pattern) {
    const auto copy = pattern.cloneAs<Widget>();
    copy->setVisible(true);
    return copy;
}

// Makes the items of InitGrid. It has a copy of its own, so the pattern may go.
inline auto copiesOf(const Widget& pattern) {
    return [kept = shownCopy(pattern)] { return kept->cloneAs<Widget>(); };
}

}  // namespace vuro
