/*
 * Builds a cell around a child called the look, either a clone of a base unit or an empty widget.
 * Both constructors end in adopt, which sizes the cell to the look; later size changes scale the
 * look and leave its own size alone.
 */
#include "ui/cells/BaseCell.h"

#include "engine/layout/Layout.h"
#include "engine/widget/ScrollView.h"
#include "ui/kit/SmallHelpers.h"

namespace vuro {

BaseCell::BaseCell(std::string_view baseUnit) {
    const Widget* unit = getBaseUnit(baseUnit);
    if (!unit) throwMissing(baseUnit);
    adopt(unit->clone());
}

BaseCell::BaseCell(Size natural) {
    const auto look = make<Widget>();
    look->setSize(natural);
    adopt(look);
}

void BaseCell::adopt(const Ref<Node>& look) {
    setAnchor({0.5, 0.5});
    add(look, 0, kLook)->setAnchor({0.5, 0.5});
    BaseCell::setSize(look->size());
}

void BaseCell::setSize(Size size) {
    Widget::setSize(size);
    // Before adopt has added the look, a new size changes just the box.
    if (Node* look = child(kLook)) {
        // A look of 100 by 50 in a box of 50 by 50 gets the scales 0.5 and 1, so proportions
        // aren't kept.
        look->setScale(size.width / look->width(), size.height / look->height());
        look->setPosition(size.center());
    }
}

bool BaseCell::opensTip(const Widget& touched, TouchPhase phase) {
    return phase == (isInsideList(touched) ? TouchPhase::Ended : TouchPhase::Began);
}

void BaseCell::throwMissing(std::string_view name) {
    throw LayoutError(valueToString("the cell has no widget '", name, "'"));
}

}  // namespace vuro
