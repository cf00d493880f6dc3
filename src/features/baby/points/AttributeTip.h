#pragma once

#include "engine/widget/Widget.h"

// A small panel beside an attribute's label that says what the attribute does.
namespace vuro::AttributeTip {

void install(Widget& tip);  // the next touch to end, wherever, hides it
void explain(Widget& tip, Widget& label, std::string_view key);

}  // namespace vuro::AttributeTip
