/*
 * Gives a cell its look, cloned from a base unit or left empty, and keeps that child stretched
 * over the cell's box. The constructors pass the look to adopt, whose call of setSize starts the
 * cell at the natural size, with scale 1.
 */
#include "ui/cells/Cell.h"

#include "engine/widget/Layout.h"
#include "engine/widget/ScrollView.h"
#include "ui/kit/SmallHelpers.h"

namespace vuro {

Cell::Cell(std::string_view baseUnit) {
    const Widget* unit = getBaseUnit(baseUnit);
    if (!unit) throwMissing(baseUnit);
    adopt(unit->clone());
}

Cell::Cell(Size natural) {
    const auto look = make<Widget>();
    look->setSize(natural);
    adopt(look);
}

void Cell::adopt(const Ref<Node>& look) {
    setAnchor({0.5, 0.5});
    // The name must be set here, as setSize finds the look by it.
    add(look, 0, kLook)->setAnchor({0.5, 0.5});
    Cell::setSize(look->size());
}

void Cell::setSize(Size size) {
    Widget::setSize(size);
    if (Node* look = child(kLook)) {
        look->setScale(size.width / look->width(), size.height / look->height());
        look->setPosition(size.center());
    }
}

// In a list the touch may be the start of a drag, so there the release counts instead.
bool Cell::opensTip(const Widget& touched, TouchPhase phase) {
    return phase == (isInsideList(touched) ? TouchPhase::Ended : TouchPhase::Began);
}

void Cell::throwMissing(std::string_view name) {
    throw LayoutError(valueToString("the cell has no widget '", name, "'"));
}

}  // namespace vuro
