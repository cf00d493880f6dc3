/*
 * Builds a scrolling list out of a panel's template row and shows a hint when the list is empty.
 * build() binds the data and the fill function, and update() redraws after the data has changed.
 * Until the first update() the hint stays hidden, so a list still waiting for its data does not
 * claim to be empty.
 */
#include "features/guild/frame/Rows.h"

#include <algorithm>

#include "ui/kit/FittedText.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

void Rows::build(Node& panel, ListData data, Fill fill, const Names& names) {
    template_ = panel.child(names.unit);
    emptyHint_ = panel.child(names.empty);
    // The template only serves for cloning and for its size; newUnit makes each clone visible
    // again.
    template_->setVisible(false);
    filled_ = false;
    const auto fillUnit = [fill = std::move(fill), row = names.row](Node& unit, int index) {
        unit.setName(valueToString("unit", index + 1));
        fill(*unit.find<Button>(row), index);
    };
    view_ = InitNodeGrid(
        panel, std::move(data), template_->size(), [this] { return newUnit(); }, fillUnit);
    setVisible(true);
}

Ref<Node> Rows::newUnit() const {
    Ref<Node> unit = template_->clone();
    unit->setVisible(true);
    return unit;
}

void Rows::update() {
    if (!view_) return;
    filled_ = true;
    view_->Update();
    // Keeps the view as it was, shown or hidden, and only works out the hint again for the new
    // count.
    setVisible(view_->isVisible());
}

// Callers count from 0, the grid from 1.
void Rows::scrollTo(int index) { SetMTVContentOffsetByIndex(view_, index + 1); }

void Rows::setVisible(bool visible) {
    if (!view_) return;
    view_->setVisible(visible);
    if (emptyHint_) emptyHint_->setVisible(visible && filled_ && view_->data.count() == 0);
}

void shadeRow(Button& row, int index) { row.setImage(index % 2 == 1 ? "godui/rank/button1_3.png" : "skin/row.png"); }

void setFitted(const Node& root, std::string_view label, const Value& text) {
    Widget& shown = *root.find<Widget>(label);
    constexpr float kGap = 12;  // to the next column's text
    setTextWithin(shown, text.toText(), shown.parent()->width() - kGap);
}

std::string fraction(int64_t part, int64_t whole) { return valueToString(part, "/", whole); }

// Only shrinks: a child 200 wide in a room of 100 is scaled to 0.5, one of 50 keeps its size. The
// minimum width of 1 avoids a division by zero; height is not considered.
void placeInMiddle(Node& child) {
    const Size room = child.parent()->size();
    child.setScale(std::min(1.f, room.width / std::max(1.f, child.width())));
    child.setAnchor({0.5, 0.5});
    child.setPosition(room.center());
}

}  // namespace vuro
