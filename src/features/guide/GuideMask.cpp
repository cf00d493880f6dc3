/*
 * Lays four panels of the layout around a rectangle, which leaves that part of the window
 * uncovered.
 */
#include "features/guide/GuideMask.h"

#include "engine/Director.h"

namespace vuro {

Ref<GuideMask> GuideMask::create(const Rect& rect) {
    auto mask = make<GuideMask>();
    if (!mask->init()) return nullptr;
    const Size window = Director::windowSize();
    // In a window of 1000 by 600, a rectangle {300, 400, 100, 50} gives 1000 by 200 above, 300 by
    // 400 left, 600 by 400 right and 100 by 350 below.
    const Rect panels[] = {{0, rect.y, window.width, window.height - rect.y},
                           {0, 0, rect.x, rect.y},
                           {rect.right(), 0, window.width - rect.right(), rect.y},
                           {rect.x, 0, rect.width, rect.y - rect.height}};
    for (int number = 0; const Rect& box : panels) {
        Widget& panel = mask->get(valueToString("img", ++number));
        panel.setSize(box.size());
        panel.setPosition(box.origin());
    }
    return mask;
}

}  // namespace vuro
