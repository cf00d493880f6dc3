/*
 * Works out sizes and positions for a tree of boxes and sets them on the widgets. resize() gives a
 * box its size and then lays out its children within it, which calls resize() for each of them in
 * turn. A box is placed after it has been sized, since alignment needs its extent. An axis of a
 * Room without a value is open: the box takes there what its content needs. A box may be sized
 * twice, first with an open axis to measure it and then with the final room.
 */
#include "engine/layout/LayoutBox.h"

#include <span>

#include "engine/widget/BitmapLabel.h"
#include "engine/widget/Label.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText2.h"

namespace vuro::layout {

namespace {

using Kind = Length::Kind;
using Extent = Pair<float>;
constexpr size_t kAxes[] = {0, 1};

void resize(Box& box, const Room& wanted);

// Texts take 0 for "as the text needs".
bool followsText(const Widget& widget) {
    return dynamic_cast<const Label*>(&widget) || dynamic_cast<const RichText2*>(&widget) ||
           dynamic_cast<const BitmapLabel*>(&widget);
}

Extent extentOf(const Box& box) {
    const Widget& widget = *box.widget;
    return {widget.width() * std::abs(widget.scale().x), widget.height() * std::abs(widget.scale().y)};
}

// In an open room a share or a fill has nothing to go by and stays open as well.
Room wantedIn(const Box& box, const Room& room) {
    Room wanted;
    for (size_t axis : kAxes) {
        const auto [kind, value] = box.length[axis];
        if (kind == Kind::Units) wanted[axis] = value;
        if (kind == Kind::Share && room[axis]) wanted[axis] = std::round(*room[axis] * value);
        if (kind == Kind::Fill) wanted[axis] = room[axis];
    }
    return wanted;
}

// A text that may grow later is anchored at the side to which it is aligned.
void place(Box& box, const Extent& corner, const Extent& room, Pair<float> align) {
    Widget& widget = *box.widget;
    align = box.at.value_or(align);
    if (box.anchor) {
        widget.setAnchor(*box.anchor);
    } else if (followsText(widget) && !box.position) {
        widget.setAnchor({align[0], align[1]});
    }
    // A fixed position takes no account of corner, padding or alignment.
    if (box.position) return widget.setPosition(*box.position + box.offset);
    const Extent own = extentOf(box);
    const auto along = [&](size_t axis, float anchor) {
        // The low corner is rounded, then moved to the anchor: corner 10, room 200, extent 50 and
        // alignment 0.5 give 85, and an anchor of 0.5 makes that 110.
        return std::round(corner[axis] + (room[axis] - own[axis]) * align[axis]) + own[axis] * anchor;
    };
    widget.setPosition(Vec2(along(0, widget.anchor().x), along(1, widget.anchor().y)) + box.offset);
}

size_t mainAxis(const Box& box) { return box.flow == Flow::Row ? 0 : 1; }

Extent largestOf(const std::vector<Box>& boxes) {
    Extent largest{};
    for (const Box& box : boxes) {
        for (size_t axis : kAxes) largest[axis] = std::max(largest[axis], extentOf(box)[axis]);
    }
    return largest;
}

// Children that fill along the line share what the others leave.
void resizeLine(Box& box, const Room& room) {
    const size_t axis = mainAxis(box);
    const auto fills = [&](const Box& child) { return room[axis] && child.length[axis].kind == Kind::Fill; };
    // There is one gap less than there are children. With a room of 300, a gap of 10, one child of
    // 80 and two that fill, `used` comes to 100 and each of the two gets 100.
    float used = -box.gap[axis];
    for (Box& child : box.children) {
        if (!fills(child)) resize(child, wantedIn(child, room));
        used += box.gap[axis] + (fills(child) ? 0 : extentOf(child)[axis]);
    }
    const auto filling = static_cast<float>(std::ranges::count_if(box.children, fills));
    for (Box& child : box.children) {
        if (!fills(child)) continue;
        Room share = room;
        share[axis] = std::floor(std::max(0.f, *room[axis] - used) / filling);
        resize(child, wantedIn(child, share));
    }
}

Extent gridCounts(const Box& box) {
    // Rows are rounded up: 7 children in 3 columns take (7 + 2) / 3 = 3.
    return {static_cast<float>(box.columns), static_cast<float>((box.children.size() + box.columns - 1) / box.columns)};
}

void resizeChildren(Box& box, Room room) {
    if (box.flow == Flow::Row || box.flow == Flow::Column) return resizeLine(box, room);
    for (size_t axis : kAxes) {
        if (box.flow != Flow::Grid || !room[axis]) continue;
        // A room of 320 with a gap of 10 and 3 columns gives cells of 330 / 3 - 10 = 100.
        room[axis] = std::floor((*room[axis] + box.gap[axis]) / gridCounts(box)[axis] - box.gap[axis]);
    }
    for (Box& child : box.children) resize(child, wantedIn(child, room));
}

// Of the sized children together, without the padding.
Extent contentExtent(const Box& box) {
    Extent extent = largestOf(box.children);
    if (box.flow == Flow::Grid) {
        for (size_t axis : kAxes) extent[axis] = (extent[axis] + box.gap[axis]) * gridCounts(box)[axis] - box.gap[axis];
    } else if (box.flow != Flow::Free) {
        const size_t axis = mainAxis(box);
        extent[axis] = -box.gap[axis];
        for (const Box& child : box.children) extent[axis] += extentOf(child)[axis] + box.gap[axis];
    }
    return extent;
}

void placeChildren(Box& box, const Extent& inner) {
    const Extent content = contentExtent(box), cell = largestOf(box.children);
    Extent start;
    for (size_t axis : kAxes) start[axis] = box.paddingLow[axis] + (inner[axis] - content[axis]) * box.align[axis];
    // Columns and grids are filled from the top down, while y grows upwards.
    float x = start[0], top = start[1] + content[1];
    size_t count = 0;
    for (Box& child : box.children) {
        const Extent own = extentOf(child);
        if (box.flow == Flow::Free) {
            place(child, box.paddingLow, inner, box.align);
        } else if (box.flow == Flow::Row) {
            // The room along the line is just the child's own, so alignment works only across it.
            // A child with a fixed position still takes up its stretch of the line.
            place(child, {x, box.paddingLow[1]}, {own[0], inner[1]}, box.align);
            x += own[0] + box.gap[0];
        } else if (box.flow == Flow::Column) {
            place(child, {box.paddingLow[0], top - own[1]}, {inner[0], own[1]}, box.align);
            top -= own[1] + box.gap[1];
        } else {
            // The fifth child in 3 columns has count 4 and so column 1, row 1, both counted from
            // 0. Without "at" it stands in the middle of its cell.
            const auto column = static_cast<float>(count % box.columns), row = static_cast<float>(count / box.columns);
            place(child, {x + column * (cell[0] + box.gap[0]), top - cell[1] - row * (cell[1] + box.gap[1])}, cell,
                  {0.5f, 0.5f});
        }
        ++count;
    }
}

float padding(const Box& box, size_t axis) { return box.paddingLow[axis] + box.paddingHigh[axis]; }

Room inside(const Box& box, Room outer) {
    for (size_t axis : kAxes) {
        if (outer[axis]) outer[axis] = std::max(0.f, *outer[axis] - padding(box, axis));
    }
    return outer;
}

// A panel without a size takes that of its children; all other widgets have one of their own.
void resizeWidget(Box& box, const Room& wanted) {
    Widget& widget = *box.widget;
    Extent natural = followsText(widget) ? Extent{} : Extent{widget.width(), widget.height()};
    if (dynamic_cast<Panel*>(&widget) && !box.children.empty() && !(wanted[0] && wanted[1])) {
        // A first pass with the open axes, only to measure. When the width is open, children that
        // fill across a column keep their natural width here and are widened to the panel's in
        // layOutChildren().
        resizeChildren(box, inside(box, wanted));
        for (size_t axis : kAxes) natural[axis] = contentExtent(box)[axis] + padding(box, axis);
    } else if (!wanted[0] && !wanted[1]) {
        return;
    }
    widget.setSize({wanted[0].value_or(natural[0]), wanted[1].value_or(natural[1])});
}

void layOutChildren(Box& box) {
    auto* scroll = dynamic_cast<ScrollView*>(box.widget.get());
    Room room = inside(box, {box.widget->width(), box.widget->height()});
    Extent inner{*room[0], *room[1]};
    const size_t axis = scroll && scroll->isVertical() ? 1 : 0;
    // Along the way it scrolls the content may be as long as it needs.
    if (scroll) room[axis].reset();
    resizeChildren(box, room);
    if (scroll) {
        // At least as large as the view, so that short content is still aligned in it.
        inner[axis] = std::max(inner[axis], contentExtent(box)[axis]);
        scroll->setInnerSize({inner[0] + padding(box, 0), inner[1] + padding(box, 1)});
    }
    placeChildren(box, inner);
    if (auto* list = dynamic_cast<ListView*>(scroll)) list->refresh();
    if (scroll) scroll->jumpToTop();
}

void placeFreely(std::span<Box> boxes, Size area, Pair<float> align) {
    for (Box& box : boxes) {
        resize(box, wantedIn(box, {area.width, area.height}));
        place(box, {}, {area.width, area.height}, align);
    }
}

void resize(Box& box, const Room& wanted) {
    // Saves the second pass when the room is the same; without this the work could double at each
    // level of nesting.
    if (box.sizedFor == wanted) return;
    box.sizedFor = wanted;
    resizeWidget(box, wanted);
    if (!box.children.empty()) layOutChildren(box);
    placeFreely(box.parts, box.widget->size(), {0.5f, 0.5f});
}

}  // namespace

void arrange(Box& root, Size area) {
    // Otherwise place() would move the anchor of a text that is the root to the side it is aligned
    // to.
    if (!root.anchor && followsText(*root.widget)) root.anchor = root.widget->anchor();
    placeFreely({&root, 1}, area, {});
}

}  // namespace vuro::layout
