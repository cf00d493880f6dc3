#pragma once

#include "ui/tips/BaseUI.h"

namespace vuro {

// Four panels that dim the window around a rectangle, whose y is its upper edge. Nothing in the client uses it.
class GuideMask final : public BaseUI {
public:
    GuideMask() : BaseUI("GuideMask") {}
    static Ref<GuideMask> create(const Rect& rect);  // null when the layout can't be read
};

}  // namespace vuro
