#pragma once

#include "engine/widget/Widget.h"
#include "ui/page/BasePage.h"

// What the pickers of skills, items and pets share.
namespace vuro {

// Above the command buttons, that far from the right edge. The field stays bright, and a touch on it closes the page.
void placePicker(BasePage& page, float fromRight);

// A cell shrinks while it is pressed. `pressed` may start a long press, whose completion it reports by calling what it
// is given: the release then chooses nothing.
using PressStart = std::function<void(Widget& cell, std::function<void()> held)>;
void onCellTouch(Widget& cell, std::function<void()> chosen, PressStart pressed = {});

}  // namespace vuro
