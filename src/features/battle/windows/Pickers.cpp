#include "features/battle/windows/Pickers.h"

#include "features/battle/panel/CombatWidgets.h"
#include "ui/kit/Placement.h"
#include "ui/kit/Pointers.h"

namespace vuro {

void placePicker(BasePage& page, float fromRight) {
    if (!page.IsShow()) return;
    page.AddMask(true, 1);
    page.bg()->setScale(fightScale());
    placeCorner(*page.bg(), fromBottomRight({-fromRight, 120}));
}

void onCellTouch(Widget& cell, std::function<void()> chosen, PressStart pressed) {
    cell.onTouch([=, touch = std::make_shared<bool>()](Widget& touched, TouchPhase phase) {
        if (phase == TouchPhase::Moved) return;
        touched.setScale(phase == TouchPhase::Began ? 0.9f : 1);
        if (phase == TouchPhase::Began) {
            *touch = false;
            if (pressed) pressed(touched, [touch] { *touch = true; });
            return;
        }
        DelTouchProc(&touched);
        if (phase == TouchPhase::Ended && !*touch) chosen();
    });
}

}  // namespace vuro
