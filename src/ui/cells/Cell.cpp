#include "ui/cells/Cell.h"

#include <map>

#include "engine/widget/Layout.h"
#include "engine/widget/ScrollView.h"

namespace vuro {

Widget* getBaseUnit(std::string_view name) {
    static auto& units = *new std::map<std::string, Ref<Widget>, std::less<>>;
    if (const auto cached = units.find(name); cached != units.end()) return cached->second.get();

    const Ref<Widget> layout = loadLayout("BaseUnit");
    Widget* unit = layout ? layout->find<Widget>(name) : nullptr;
    if (!unit) return nullptr;
    for (Node* child : unit->children()) child->setVisible(false);
    unit->setAnchor({0.5, 0.5});
    unit->setPosition(unit->size().center());
    units.emplace(name, std::static_pointer_cast<Widget>(unit->detach()));
    return unit;
}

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

bool Cell::opensTip(const Widget& touched, TouchPhase phase) {
    return phase == (isInsideList(touched) ? TouchPhase::Ended : TouchPhase::Began);
}

void Cell::throwMissing(std::string_view name) {
    throw LayoutError(valueToString("the cell has no widget '", name, "'"));
}

}  // namespace vuro
